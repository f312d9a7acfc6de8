#pragma once

#include <algorithm>
#include <string>

#include "GameFunction.h"

/// Where a chat line is said. `ChatAll` is no place: it lists all lines but the system's.
enum ChatType { ChatWorld = 0, ChatCountry, ChatAlliance, ChatPrivate, ChatSystem, ChatAll };

/// What a system line tells: the key of its template in "Chat.plist".
enum ChatNews { NewsMonsterLoot = 102, NewsPlayerLoot = 103, NewsCombinedGem = 111 };

namespace ChatRules {

constexpr size_t kLongestLine = 512, kLongestName = 63;  // bytes

/// What a player says, without anything that the chat would read as markup or as a new line.
inline std::string plainText(std::string text) {
  removeInvalidChar(text);
  std::erase_if(text, [](char c) { return uint8_t(c) < ' '; });
  return text;
}

/// A name as a field of a system line, where commas separate the fields.
inline std::string field(const std::string& name) {
  std::string text = plainText(name);
  std::erase_if(text, [](char c) { return c == ',' || c == '='; });
  return text;
}

}  // namespace ChatRules
