#include "GameLayer/LayerModule/WorldMapLayer/WorldMapRightLayer.h"

#include <algorithm>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMoveLayer.h"
#include "LocalizedString.h"
#include "engine/action/Action.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr float kHidden = 200;  // so far right of its place
static Weak<WorldMapRightLayer> rightLayer;

WorldMapRightLayer* WorldMapRightLayer::getInstance() {
  return rightLayer.get();
}

static int ownID() {
  return GeneralDataManage::sharedInstance()->GetPlayID();
}

bool WorldMapRightLayer::init() {
  if (!Layer::init()) return false;
  rightLayer = this;
  const Size window = Director::shared()->getWinSize();
  setContentSize({180, 320});
  setAnchorCountsForPosition(true);
  setAnchorPoint(1, 0.5f);
  setPosition(window.width + kHidden, window.height / 2);

  background_ = Sprite::createWithFile("WorldMap/WorldMap_ViewBg.png");
  background_->setPosition(115, 160);
  addChild(background_);
  parts::title(this, LocalizedString("玩家信息", "标题"), "font_chn_28.fnt", {115, 300});
  head_ = DownIcon::create(ownID(), 0);
  head_->setScale(0.78f);
  head_->setPosition(116, 257);
  addChild(head_, 1);
  parts::sprite(this, "main_head_new.png", {116, 257})->setZOrder(2);
  vip_ = parts::sprite(this, "vip_v1.png", {152, 240}, 0.8f);
  vip_->setZOrder(3);

  const char* const captions[RowCount] = {"ID", "坐标", "君主", "等级", "联盟", "状态", "主城", "文明度"};
  for (int row = 0; row < RowCount; ++row) {
    const float y = 222 - 21.4f * float(row);
    parts::text(this, LocalizedString(captions[row], "世界地图信息栏"), {85, y});
    values_[size_t(row)] = parts::text(this, "", {135, y});
  }
  textScale_ = values_[0]->getScaleX();

  Menu* menu = Menu::create();
  addChild(menu, 2);
  const auto relocate = [](int) { FastShop::createWithGoodIDVec({Item::RandomMove, Item::Move})->open(); };
  addButton(menu, War, "宣战", {90, 50}, DeclareWarOn);
  addButton(menu, Friend, "好友", {140, 50}, AskAsFriend);
  addButton(menu, Relocate, "迁城", {117, 27}, relocate);
  addButton(menu, Bookmark, "收藏", {90, 27}, BookmarkPlayer);
  addButton(menu, Scout, "侦察", {140, 27}, ScoutPlayer);
  parts::button(menu, "btn_small_close", {162, 305}, call(this, &WorldMapRightLayer::closeButtonCallBack))
      ->setScale(0.8f);

  follow(this, &WorldMapRightLayer::RefreshView);
  return true;
}

void WorldMapRightLayer::addButton(Menu* menu, Action action, const char* title, Vec2 place,
                                   void (*press)(int)) {
  const auto click = [this, press] {
    playWAV("Sound/btn_click.wav");
    press(getPlayerID());
  };
  MenuItemButton* button =
      parts::button(menu, "btn_green", place, call(this, click), LocalizedString(title, "世界地图信息栏"));
  button->setScale(0.7f);
  buttons_[action] = button;
}

int WorldMapRightLayer::getPlayerID() const {
  return WorldMapDataManage::isCell(x_, y_) ? controlModule<WorldMapControl>()->GetGridPlayerID(x_, y_)
                                            : ownID();
}

void WorldMapRightLayer::PlayerInfoUpdate(int x, int y) {
  x_ = x;
  y_ = y;
  if (WorldMoveLayer* find = WorldMoveLayer::getInstance()) find->setCurrentCell(x, y);
  const int id = getPlayerID();
  AllianceInfoDataManage::GetIntance()->UpdateAllianceOf(unsigned(id));
  appear();
  RefreshView();
  if (id == 0) return;
  // Since his record came he may have moved, lost his protection or declared war.
  netModule<PlayerInfoModule>()->CTS_PlayersInfo({id});
  netModule<BarbackNetModule>()->CTS_RequestAllBattleRelationList(2);
}

void WorldMapRightLayer::RefreshView() {
  const int id = getPlayerID();
  const auto block = WorldMapControl::GridToBlock(x_, y_);
  const bool other = id != 0 && id != ownID();
  const bool empty =
      id == 0 && controlModule<WorldMapControl>()->IsBlockRequested(int(block.x), int(block.y));
  for (const Action action : {War, Friend, Bookmark, Scout}) buttons_[action]->setVisible(other);
  buttons_[Relocate]->setVisible(empty);

  const Texts texts = showPlayer(id);
  for (size_t row = 0; row < texts.size(); ++row) {
    constexpr float kWidest = 68;  // a longer name gets smaller
    values_[row]->setString(texts[row]);
    values_[row]->setScale(std::min(textScale_, kWidest / values_[row]->getContentSize().width));
  }
}

WorldMapRightLayer::Texts WorldMapRightLayer::showPlayer(int id) {
  const bool known = playerData<GamePlayerInfoManage>()->IsKnown(id);
  const PlayerInfo info = known ? *playerData<GamePlayerInfoManage>()->GetPlayInfo(id) : PlayerInfo();
  if (icon_ != info.iconId || iconOwner_ != id) head_->setUserID_iconID(id, info.iconId);
  icon_ = info.iconId;
  iconOwner_ = id;
  ShowVipBadge(vip_, id);
  const PlayerStanding standing = StandingOf(id);
  buttons_[War]->setEnabled(known && standing.attackable);
  buttons_[Bookmark]->setEnabled(!playerData<PlayMilitaryRelation>()->checkPlayInCollection(id));

  Texts texts;
  texts.fill("--");
  if (WorldMapDataManage::isCell(x_, y_)) texts[Place] = std::to_string(x_) + "," + std::to_string(y_);
  if (id != 0) texts[Id] = std::to_string(id);
  if (!known) return texts;

  int level = info.lordLevel, cityLevel = info.cityLevel, civilisation = info.civilization;
  if (id == ownID()) {
    level = lordValue(Property::LordLevel);
    cityLevel = cityValue(Property::CityLevel);
    civilisation = CityRules::soundGlory(playerData<PlayerSceneData>()->GetModuleDoubleProList());
  }
  texts[Lord] = ShortName(info.nickname.empty() ? std::to_string(id) : info.nickname);
  texts[Level] = std::to_string(level);
  texts[Alliance] = AllianceNameOf(id);
  texts[State] = standing.text;
  texts[City] = "Lv" + std::to_string(cityLevel);
  texts[Civilisation] = std::to_string(std::max(civilisation, 1));
  return texts;
}

void WorldMapRightLayer::appear() {
  const Size window = Director::shared()->getWinSize();
  if (getPositionX() != window.width + kHidden) return;
  stopAllActions();
  runAction(easeExponentialOut(moveTo(0.6f, {window.width, window.height / 2})));
  shown_ = true;
}

void WorldMapRightLayer::closeButtonCallBack() {
  playWAV("Sound/btn_click.wav");
  const Size window = Director::shared()->getWinSize();
  stopAllActions();
  runAction(easeExponentialOut(moveTo(0.6f, {window.width + kHidden, window.height / 2})));
  shown_ = false;
}
