#include "GameClass/GameRecordModule/PasswordProtection.h"

#include <sodium.h>

#include "RC4Encrypt.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace {

constexpr char kMark[] = "protected:";

unsigned char* bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}

/// Empty when there is none.
std::string readKey() {
  std::string key;
  eng::files::read(eng::files::writablePath() + "Password.key", key);
  return key.size() == crypto_secretbox_KEYBYTES ? key : "";
}

std::string makeKey() {
  std::string key(crypto_secretbox_KEYBYTES, '\0');
  randombytes_buf(key.data(), key.size());
  return eng::files::write(eng::files::writablePath() + "Password.key", key, true) ? key : "";
}

}  // namespace

std::string PasswordProtection::protect(const std::string& text) {
  if (text.empty() || sodium_init() < 0) return {};
  std::string key = readKey();
  if (key.empty()) key = makeKey();
  if (key.empty()) {
    eng::log("The password can't be protected and is not kept");
    return {};
  }
  std::string nonce(crypto_secretbox_NONCEBYTES, '\0'), box(text.size() + crypto_secretbox_MACBYTES, '\0');
  randombytes_buf(nonce.data(), nonce.size());
  crypto_secretbox_easy(bytes(box), reinterpret_cast<const unsigned char*>(text.data()), text.size(),
                        bytes(nonce), bytes(key));
  return kMark + RC4Encrypt::ByteToHex(nonce + box);
}

std::string PasswordProtection::reveal(const std::string& stored) {
  if (!stored.starts_with(kMark)) return stored;
  std::string box = RC4Encrypt::HexToByte(std::string_view(stored).substr(sizeof kMark - 1)).value_or(""),
              key = readKey();
  constexpr size_t kAround = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
  if (key.empty() || box.size() < kAround || sodium_init() < 0) return {};
  std::string text(box.size() - kAround, '\0');
  const bool opened =
      crypto_secretbox_open_easy(bytes(text), bytes(box) + crypto_secretbox_NONCEBYTES,
                                 box.size() - crypto_secretbox_NONCEBYTES, bytes(box), bytes(key)) == 0;
  return opened ? text : "";
}
