#include "GameLayer/LayerModule/FriendLayer/FriendLayer.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/FriendLayer/AddFriendLayer.h"
#include "GameLayer/LayerModule/FriendLayer/FriendInfoLayer.h"
#include "LocalizedString.h"

using namespace eng;

bool FriendLayer::init() {
  if (!TabWindow::init(LocalizedString("好友", "好友"))) return false;
  getFrame()->leaveRoomForTabs();
  grid_ = PlayerListLayer::create(PlayerListLayer::Friends, PlayerListLayer::usualGrid());
  grid_->onChoose(call(this, FriendInfoLayer::show));
  grid_->setNoneText(
      LocalizedString("当前没有好友!点击添加好友按钮,邀请好友.好友越多可以加快升级,提升游戏体验!"));
  grid_->addPageLabel({198, -15}, 12);
  addTabs({{LocalizedString("好友", "好友"), [grid = grid_] { return grid.get(); }}}, {21, 250}, {21, 45});

  edit_ = parts::button(getMenu(), "btn_small_null", {88, 30}, call(this, &FriendLayer::pressBTNEidt),
                        LocalizedString("编辑", "好友"));
  const auto add = [] {
    playWAV("Sound/btn_click.wav");
    AddFriendLayer::create()->open();
  };
  parts::button(getMenu(), "btn_small_null", {348, 30}, call(this, add), LocalizedString("添加好友", "好友"));
  return true;
}

void FriendLayer::pressBTNEidt() {
  playWAV("Sound/btn_click.wav");
  isEditing_ = !isEditing_;
  edit_->setTitleString(isEditing_ ? LocalizedString("返回", "好友") : LocalizedString("编辑", "好友"));
  grid_->setDeletes(isEditing_);
}
