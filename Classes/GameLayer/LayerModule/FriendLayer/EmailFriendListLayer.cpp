#include "GameLayer/LayerModule/FriendLayer/EmailFriendListLayer.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerListLayer.h"
#include "LocalizedString.h"

using namespace eng;

bool EmailFriendListLayer::init(Callback<int> choose) {
  if (!WindowLayer::init(LocalizedString("好友", "好友"))) return false;
  auto* grid = PlayerListLayer::create(PlayerListLayer::Friends, PlayerListLayer::usualGrid());
  grid->setPosition(21, 58);
  grid->addPageLabel({198, -25}, 12);
  grid->onChoose(call(this, [this, choose = std::move(choose)](int player) {
    choose(player);
    close();
  }));
  addChild(grid, 1);
  const auto cancel = [this] {
    playWAV("Sound/btn_click.wav");
    close();
  };
  parts::button(getMenu(), "btn_small_null", {368, 33}, call(this, cancel), LocalizedString("取消", "好友"));
  return true;
}
