#include "RC4Encrypt.h"

#include <cstdint>
#include <numeric>

#include "GameConfig.h"

namespace {

constexpr std::string_view kDigits = "0123456789ABCDEF";

}

std::optional<std::string> RC4Encrypt::Encrypt(std::string_view text) {
  const std::string key = GameConfig::shared().cipherKey();
  if (key.empty()) return std::nullopt;
  return ByteToHex(RC4(text, key));
}

std::optional<std::string> RC4Encrypt::Decrypt(std::string_view hexText) {
  const std::string key = GameConfig::shared().cipherKey();
  const auto bytes = HexToByte(hexText);
  if (key.empty() || !bytes) return std::nullopt;
  return RC4(*bytes, key);
}

std::string RC4Encrypt::RC4(std::string_view data, std::string_view key) {
  uint8_t state[256], i = 0, j = 0;
  std::iota(state, state + 256, 0);
  for (int n = 0; n < 256; ++n) {
    j += state[n] + key[n % key.size()];
    std::swap(state[n], state[j]);
  }
  j = 0;
  std::string result(data);
  for (char& byte : result) {
    j += state[++i];
    std::swap(state[i], state[j]);
    byte ^= state[uint8_t(state[i] + state[j])];
  }
  return result;
}

std::string RC4Encrypt::ByteToHex(std::string_view bytes) {
  std::string text;
  for (const uint8_t byte : bytes) {
    text += kDigits[byte >> 4];
    text += kDigits[byte & 15];
  }
  return text;
}

std::optional<std::string> RC4Encrypt::HexToByte(std::string_view text) {
  if (text.size() % 2 || text.find_first_not_of(kDigits) != text.npos) return std::nullopt;
  std::string bytes;
  for (size_t i = 0; i < text.size(); i += 2) {
    bytes += char(kDigits.find(text[i]) << 4 | kDigits.find(text[i + 1]));
  }
  return bytes;
}
