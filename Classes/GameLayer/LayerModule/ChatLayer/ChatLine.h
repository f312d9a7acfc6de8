#pragma once

#include <string>
#include <vector>

#include "engine/scene/Node.h"

/// A part of a chat line. A name stands in square brackets; that of goods or a player can be tapped.
struct ChatPiece {
  std::string text;
  bool isName = false;
  eng::Color color = eng::colors::white;
  int goods = 0, player = 0;
  int vipLevel = 0;  ///< shown behind the text

  bool operator==(const ChatPiece&) const = default;
};

/// Goods and channels stand in a text as "[name=…,id=…,color=red-green-blue]", players as "<name=…,id=…>".
/// What stands in round brackets isn't shown.
std::vector<ChatPiece> parseChatText(std::string_view text);

/// A line of the chat, in as many rows as it needs.
class ChatLine : public eng::Node {
 public:
  static constexpr float kRowHeight = 11;
  ENG_CREATE(ChatLine)
  bool init(const std::vector<ChatPiece>& pieces, float width);
};
