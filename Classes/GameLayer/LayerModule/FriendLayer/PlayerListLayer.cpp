#include "GameLayer/LayerModule/FriendLayer/PlayerListLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"

using namespace eng;

bool PlayerListLayer::init(PLAYER_LIST_TYPE type, const Grid& grid) {
  if (!PagedLayer::init(grid)) return false;
  type_ = type;
  none_ = LabelTTFAutoResize::create(
      type == Friends ? LocalizedString("当前没有好友!") : LocalizedString("返回玩家列表为空!"), "HYb1gj", 14,
      {grid.view.width * 0.75f, 0}, Align::Center, VerticalAlign::Top);
  none_->setColor(colors::black);
  none_->setPosition(grid.view.origin() + Vec2{grid.view.width, grid.view.height} * 0.5f);
  addChild(none_, 2);
  if (type == Neighbours) playerData<FriendInfoDataManage>()->InitNeighborsData();
  follow(this, &PlayerListLayer::read, &PlayerListLayer::showPlayers);
  return true;
}

PlayerListLayer::Shown PlayerListLayer::read() {
  auto* friends = playerData<FriendInfoDataManage>();
  if (type_ == Neighbours) {
    const bool hadSome = !players_.empty();
    players_ = friends->GetNeighborList();
    if (hadSome && players_.empty()) friends->InitNeighborsData();  // a new friend has cleared them
  }
  if (type_ == Friends) {
    players_.clear();
    for (const friendsort& entry : friends->GetFriendList(0, friends->GetFriendSize()))
      players_.push_back(entry.playerId);
  }
  FetchPlayers(players_, asked_);
  Shown shown{{}, deletes_, players_.empty() && (type_ != Players || isTold_)};
  for (const int player : players_) shown.tiles.push_back(PlayerTile::of(player));
  return shown;
}

void PlayerListLayer::showPlayers(const Shown& shown) {
  shown_ = shown;
  none_->setVisible(shown.isNone);
  reload(int(shown.tiles.size()));
}

void PlayerListLayer::setDeletes(bool deletes) {
  deletes_ = deletes;
  showPlayers(read());
}

Node* PlayerListLayer::makeCell(int index) {
  const PlayerTile& tile = shown_.tiles[size_t(index)];
  return SinglePlayerLayer::create(tile, shown_.deletes, call(this, [this, id = tile.player] { tap(id); }));
}

void PlayerListLayer::tap(int player) {
  playWAV("Sound/btn_click.wav");
  if (!deletes_) return handler_(player);
  const auto remove = [player] { playerData<FriendInfoDataManage>()->RemoveFriend(player); };
  CustomAlertLayer::GetsharedInstance()->AlertShow(LocalizedString("确定删除该玩家?"), kAlertAsks,
                                                   call(this, remove));
}
