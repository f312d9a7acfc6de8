#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The form in which account passwords travel to the game server: enciphered with the key that it shares, as
/// upper-case hex text.
class RC4Encrypt {
 public:
  /// Nothing when no key is configured.
  static std::optional<std::string> Encrypt(std::string_view text);
  /// Nothing for what isn't upper-case hex text.
  static std::optional<std::string> Decrypt(std::string_view hexText);

  /// Enciphers or deciphers; the key must not be empty.
  static std::string RC4(std::string_view data, std::string_view key);
  static std::string ByteToHex(std::string_view bytes);
  static std::optional<std::string> HexToByte(std::string_view text);
};
