#pragma once

#include <optional>

#include "GameClass/LoginModule/LoginMessage.h"
#include "GameClass/Rules/NameRules.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandFields.h"
#include "engine/base/Text.h"

// A handler lists the fields that it takes as its parameters and those it answers with as arguments:
// `call.answer(u8(1), i32(serial), player.name)`.

namespace server {

/// A piece of equipment's gems, with their sockets.
using Gems = List<u8, std::tuple<u8, i16>>;

/// Whether it is UTF-8; other texts are taken from nobody.
inline bool isText(const std::string& text) {
  return eng::encodeUtf8(eng::decodeUtf8(text)) == text;
}

/// Of a player, an account or an alliance.
inline bool isName(const std::string& text) {
  return text.size() <= 64 && isText(text) && NameRules::isReadable(text);
}

/// The sender's own id. A command with another's is refused.
struct Own {};

/// Reads a body for a player. Once something was missing or wrong it is no longer `valid`.
class Reader {
 public:
  Reader(CommandMessage& message, int player) : message_(message), player_(player) {}

  template <class Field>
  Field read() {
    Field field{};
    take(field);
    return field;
  }
  /// Whether the fields were the whole body.
  bool valid() const { return valid_ && message_.CheckError() == 0 && message_.BytesLeft() == 0; }

 private:
  void take(u8& value) { value = message_.ReadUByte(); }
  void take(u16& value) { value = message_.ReadUShort(); }
  void take(u32& value) { value = message_.ReadUInt(); }
  void take(i16& value) { value = message_.ReadShort(); }
  void take(i32& value) { value = message_.ReadInt(); }
  void take(f32& value) { value = message_.ReadFloat(); }
  void take(std::string& text) {
    text = message_.ReadString();
    valid_ &= isText(text);
  }
  void take(Login& login) { valid_ &= ReadLogin(message_, login); }
  void take(Own&) { valid_ &= message_.ReadInt() == player_; }
  template <class Field>
  void take(std::optional<Field>& field) {
    if (message_.BytesLeft() > 0) field = read<Field>();
  }
  template <class... Fields>
  void take(std::tuple<Fields...>& fields) {
    std::apply([this](Fields&... field) { (take(field), ...); }, fields);
  }
  template <class Count, class Entry>
  void take(List<Count, Entry>& list) {
    const int64_t count = read<Count>();
    static_cast<std::vector<Entry>&>(list) = message_.ReadList(count, [this] { return read<Entry>(); });
  }

  CommandMessage& message_;
  const int player_;
  bool valid_ = true;
};

}  // namespace server
