#pragma once

#include <cstdint>
#include <string>
#include <tuple>
#include <vector>

#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

// The fields of a command's body, named as docs/protocol.md names them, and how they are written. What is
// written says its type at the call, `i16(gem)`: a field of another width spoils all that follows.

using u8 = uint8_t;
using u16 = uint16_t;
using u32 = uint32_t;
using i16 = int16_t;
using i32 = int32_t;
using f32 = float;

/// n×{…} with the count before it.
template <class Count, class Entry>
struct List : std::vector<Entry> {
  using std::vector<Entry>::vector;
};

inline void write(CommandMessage& message, u8 value) {
  message.WriteUByte(value);
}
inline void write(CommandMessage& message, u16 value) {
  message.WriteUShort(value);
}
inline void write(CommandMessage& message, u32 value) {
  message.WriteUInt(value);
}
inline void write(CommandMessage& message, i16 value) {
  message.WriteShort(value);
}
inline void write(CommandMessage& message, i32 value) {
  message.WriteInt(value);
}
inline void write(CommandMessage& message, f32 value) {
  message.WriteFloat(value);
}
inline void write(CommandMessage& message, const std::string& text) {
  message.WriteString(text);
}
inline void write(CommandMessage& message, const char* text) {
  message.WriteString(text);
}
void write(CommandMessage&, bool) = delete;
void write(CommandMessage&, double) = delete;

template <class... Fields>
void write(CommandMessage& message, const std::tuple<Fields...>& fields) {
  std::apply([&](const Fields&... field) { (write(message, field), ...); }, fields);
}
template <class Count, class Entry>
void write(CommandMessage& message, const List<Count, Entry>& list) {
  write(message, static_cast<Count>(list.size()));
  for (const Entry& entry : list) write(message, entry);
}
