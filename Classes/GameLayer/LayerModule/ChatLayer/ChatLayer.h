#pragma once

#include <deque>

#include "GameClass/SubModule/ChatModule/ChatData.h"
#include "GameLayer/LayerModule/ChatLayer/ChatLine.h"
#include "engine/ui/ScrollView.h"

/// The latest lines of a channel; new ones join them below.
class ChatLayer : public eng::Node {
 public:
  ENG_CREATE(ChatLayer)
  bool init(int type, eng::Size size);
  void setChatType(int type);
  /// Something that only this player reads, until the next choice of a channel.
  void showNotice(const char* text);

 private:
  void ShowNewMessage(eng::Object* line);
  void add(const std::vector<ChatPiece>& pieces);
  void arrange();

  int type_ = ChatAll;
  std::deque<eng::Ref<ChatLine>> lines_;
  eng::Ref<eng::ScrollView> view_;
};
