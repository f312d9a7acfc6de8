#pragma once

#include <map>
#include <set>
#include <string>

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/LayerModule/RoleLayer/DownIcon.h"
#include "engine/text/Label.h"

/// The card of a player: what everybody may know of him, and buttons to declare war on him and to bookmark
/// him.
///
///     FriendInfoLayer::show(player);
class FriendInfoLayer : public WindowLayer {
 public:
  /// On the open card, if there is one.
  static void show(int player);
  static FriendInfoLayer* getInstance() { return instance_; }

  ENG_CREATE(FriendInfoLayer)
  bool init() override;
  void SetPlayerID(int player);

 private:
  void addValue(const char* caption, float captionX, float captionWidth, float x, float width, float y);
  void setData();

  static inline eng::Weak<FriendInfoLayer> instance_;

  int player_ = 0;
  std::set<int> asked_;
  std::pair<int, int> shownIcon_;  // player and icon
  eng::Ref<DownIcon> icon_;
  std::map<std::string, eng::Ref<eng::Label>> values_;  // by their captions
  eng::Ref<eng::Sprite> vip_, camp_;
  eng::Ref<eng::MenuItem> war_, collect_;
};
