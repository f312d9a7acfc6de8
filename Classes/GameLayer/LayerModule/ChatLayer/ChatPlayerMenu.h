#pragma once

#include "GameClass/SubModule/ChatModule/ChatData.h"
#include "engine/scene/Layer.h"

/// What can be done with a player whose name was tapped: ask him to be a friend, see his card, and a third
/// thing. A touch beside it closes it and goes on to what lies below.
class ChatPlayerMenu : public eng::Layer {
 public:
  static constexpr int kTag = 176;

  /// Beside the name. As it is, the third button begins a private talk in the chat.
  static void show(const eng::Node* node, const ChatPartner& player, const char* thirdTitle = "私聊",
                   eng::Callback<int> third = {});

  ENG_CREATE(ChatPlayerMenu)
  bool init(const ChatPartner& player, const char* thirdTitle, eng::Callback<int> third);
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
};
