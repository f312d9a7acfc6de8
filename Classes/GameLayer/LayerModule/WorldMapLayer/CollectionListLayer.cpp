#include "GameLayer/LayerModule/WorldMapLayer/CollectionListLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMoveLayer.h"
#include "LocalizedString.h"

using namespace eng;

static constexpr float kNameColumn = 89, kPlaceColumn = 148;
static constexpr Size kRowSize{290, 29};

bool CollectionListLayer::init() {
  if (!WindowLayer::init(LocalizedString("收藏列表", "标题"), {330, 221})) return false;
  parts::text(this, "ID", {43, 166});
  parts::text(this, LocalizedString("君主"), {18 + kNameColumn, 166});
  parts::text(this, LocalizedString("坐标"), {18 + kPlaceColumn, 166});
  list_ = ScrollView::create(Size{kRowSize.width, 4 * kRowSize.height});
  list_->setPosition(18, 42);
  addChild(list_);
  limit_ = parts::text(this, "", {25, 30}, 12, parts::kLeft);
  if (WorldMoveLayer* find = WorldMoveLayer::getInstance()) find->setVisible(false);
  follow(this, &CollectionListLayer::findEntries, &CollectionListLayer::RefreshView);
  return true;
}

void CollectionListLayer::onExit() {
  WindowLayer::onExit();
  if (WorldMoveLayer* find = WorldMoveLayer::getInstance()) find->setVisible(true);
}

std::vector<CollectionListLayer::Entry> CollectionListLayer::findEntries() {
  const auto* relations = playerData<PlayMilitaryRelation>();
  std::vector<Entry> entries;
  std::vector<int> players;
  for (int i = 0; i < relations->GetCollectionPlayerCount(); ++i) {
    const int player = relations->GetCollectionPlayID(i);
    const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player);
    entries.push_back({player});
    players.push_back(player);
    if (!info) continue;
    entries.back().name = ShortName(info->nickname);
    entries.back().place = std::to_string(info->cellX) + "," + std::to_string(info->cellY);
  }
  FetchPlayers(players, asked_);
  return entries;
}

void CollectionListLayer::RefreshView(const std::vector<Entry>& entries) {
  limit_->setString(
      LocalizedFormat("上限:   %d/%d", "收藏列表", {entries.size(), PlayMilitaryRelation::kMostBookmarks}));
  std::vector<Node*> rows;
  for (const Entry& entry : entries) rows.push_back(createRow(entry));
  SetListCells(list_, rows);
}

Node* CollectionListLayer::createRow(const Entry& entry) {
  Node* row = Node::create();
  row->setContentSize(kRowSize);
  Sprite* line = parts::sprite(row, "dividing_line.png", {kRowSize.width / 2, 1});
  line->setScaleX(kRowSize.width / line->getContentSize().width);
  parts::text(row, std::to_string(entry.player), {2, 15}, 12, parts::kLeft);
  parts::text(row, entry.name, {kNameColumn, 15});
  parts::text(row, entry.place, {kPlaceColumn, 15});

  Menu* menu = Menu::create();
  row->addChild(menu);
  const auto goTo = [player = entry.player] {
    playWAV("Sound/btn_click.wav");
    netModule<WorldMapNetModule>()->TransCameraByPlayerID(player);  // who has moved is found too
  };
  const auto ask = [player = entry.player] {
    playWAV("Sound/btn_click.wav");
    auto* military = netModule<BarbackNetModule>();  // this row may be made anew before the answer
    const auto remove = [military, player] { military->CTS_DelPlayerFromListPlayerID(1, player); };
    CustomAlertLayer::GetsharedInstance()->AlertShow(LocalizedString("确定删除该玩家?"), kAlertAsks,
                                                     call(military, remove));
  };
  parts::button(menu, "btn_green", {201, 15}, call(row, goTo), LocalizedString("确定"))->setScale(0.85f);
  parts::button(menu, "btn_green", {261, 15}, call(row, ask), LocalizedString("删除"))->setScale(0.85f);
  return row;
}
