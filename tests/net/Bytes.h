#pragma once

#include <cstdint>
#include <string>

/// "20 00 0a" as the bytes themselves; a word in quotes is taken as text.
inline std::string bytes(const std::string& text) {
  std::string result;
  for (size_t i = 0; i < text.size();) {
    if (text[i] == ' ') {
      ++i;
    } else if (text[i] == '\'') {
      const size_t end = text.find('\'', i + 1);
      result += text.substr(i + 1, end - i - 1);
      i = end + 1;
    } else {
      result += static_cast<char>(std::stoi(text.substr(i, 2), nullptr, 16));
      i += 2;
    }
  }
  return result;
}

inline std::string zeros(size_t count) {
  return std::string(count, '\0');
}

/// A number as the wire has it.
inline std::string wireNumber(uint32_t value) {
  return std::string(reinterpret_cast<const char*>(&value), 4);
}

/// A command as a peer sends it, with any body length it claims.
inline std::string wireCommand(uint16_t cmd, uint16_t action, const std::string& body, uint32_t claimed) {
  return wireNumber(cmd | uint32_t{action} << 16) + zeros(16) + wireNumber(claimed) + body;
}
inline std::string wireCommand(uint16_t cmd, uint16_t action, const std::string& body = "") {
  return wireCommand(cmd, action, body, static_cast<uint32_t>(body.size()));
}

inline std::string wirePacket(uint32_t count, const std::string& commands) {
  return wireNumber(static_cast<uint32_t>(commands.size() + 8)) + wireNumber(count) + commands;
}
