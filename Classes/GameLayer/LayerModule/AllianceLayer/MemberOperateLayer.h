#pragma once

#include "GameLayer/GeneralLayer/SelectedButton.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// What the player may do with another member of his alliance.
class MemberOperateLayer : public WindowLayer {
 public:
  ENG_CREATE(MemberOperateLayer)
  bool init(unsigned player);

 private:
  using Act = void (MemberOperateLayer::*)();
  void addChoice(const char* title, Act act);
  void choose(size_t choice);
  void confirm();

  void handOver();
  void appoint();
  void demote();
  void expel();
  /// Tells of the success and closes.
  eng::Callback<> succeed(const char* text);

  struct Choice {
    eng::Ref<SelectedButton> button;
    Act act;
  };
  std::vector<Choice> choices_;
  size_t chosen_ = 0;
  unsigned player_ = 0;
};
