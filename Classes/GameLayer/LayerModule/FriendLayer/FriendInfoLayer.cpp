#include "GameLayer/LayerModule/FriendLayer/FriendInfoLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"

using namespace eng;

static constexpr int kFirstPlayer = 1000001;

void FriendInfoLayer::show(int player) {
  FriendInfoLayer* card = instance_;
  if (!card) {
    card = create();
    card->open(10, 67);
  }
  card->SetPlayerID(player);
}

bool FriendInfoLayer::init() {
  if (!WindowLayer::init(LocalizedString("君主", "玩家信息"), {330, 221})) return false;
  instance_ = this;

  addValue("ID", 127, 75, 237, 140, 170);
  addValue("君主", 127, 75, 237, 140, 150);
  addValue("联盟", 127, 75, 237, 140, 130);
  addValue("等级", 57, 62, 127, 74, 110);
  addValue("文明度", 202, 72, 273, 66, 110);
  addValue("状态", 57, 62, 127, 74, 90);
  addValue("主城等级", 202, 72, 273, 66, 90);
  addValue("坐标", 57, 62, 135, 90, 70);
  addValue("行程:", 208, 52, 270, 72, 70);

  constexpr Vec2 kIconPlace{57, 150};
  icon_ = DownIcon::create(0, 0);
  icon_->setPosition(kIconPlace);
  icon_->setScale(0.78f);
  addChild(icon_, 1);
  parts::sprite(this, "main_head_new.png", kIconPlace)->setZOrder(2);
  vip_ = parts::sprite(this, "vip_v6.png", {47, 131});
  camp_ = parts::sprite(this, "old_tanlent_balance.png", {76, 133}, 0.5f);
  for (Sprite* sign : {vip_.get(), camp_.get()}) {
    sign->setZOrder(2);
    sign->setVisible(false);
  }

  const auto addButton = [this](const char* title, float x, void (*press)(int)) {
    const auto pressed = [this, press] {
      playWAV("Sound/btn_click.wav");
      press(player_);
    };
    MenuItem* button =
        parts::button(getMenu(), "btn_small_null", {x, 41}, call(this, pressed), LocalizedString(title));
    button->setEnabled(false);
    return button;
  };
  war_ = addButton("宣战", 95, DeclareWarOn);
  collect_ = addButton("收藏", 235, BookmarkPlayer);
  follow(this, &FriendInfoLayer::setData);
  netModule<BarbackNetModule>()->CTS_RequestAllBattleRelationList(2);
  return true;
}

void FriendInfoLayer::addValue(const char* caption, float captionX, float captionWidth, float x, float width,
                               float y) {
  const auto add = [&](const std::string& text, float middle, float room) {
    NineSlice* frame = NineSlice::createWithFrameName("shurukuang.png", {3, 3, 1, 1});
    frame->setPreferredSize({room, 19});
    frame->setPosition(middle, y);
    addChild(frame, 1);
    Label* label = parts::text(this, text, {middle, y});
    label->setZOrder(2);
    return label;
  };
  add(LocalizedString(caption, "玩家信息"), captionX, captionWidth);
  values_[caption] = add("", x, width);
}

void FriendInfoLayer::SetPlayerID(int player) {
  if (player != player_) {
    for (auto& [caption, value] : values_) value->setString("");
    for (MenuItem* button : {war_.get(), collect_.get()}) button->setEnabled(false);
  }
  player_ = player;
  AllianceInfoDataManage::GetIntance()->UpdateAllianceOf(unsigned(player));
  setData();
  if (player >= kFirstPlayer) FetchPlayers({player}, asked_);
}

void FriendInfoLayer::setData() {
  if (player_ == 0) return;
  const auto set = [this](const char* caption, const std::string& value) {
    values_[caption]->setString(value);
  };
  set("联盟", AllianceNameOf(player_));

  auto* players = playerData<GamePlayerInfoManage>();
  const PlayerInfo* info = players->GetPlayInfo(player_);
  if (!info || info->camp <= 0) {
    if (player_ < kFirstPlayer) return;
    set("ID", "player" + std::to_string(player_));
    return;
  }
  set("ID", std::to_string(player_));
  set("君主", info->nickname);
  set("等级", std::to_string(info->lordLevel));
  set("文明度", std::to_string(info->civilization));
  set("主城等级", std::to_string(info->cityLevel));
  set("坐标", "X:" + std::to_string(info->cellX) + "  Y:" + std::to_string(info->cellY));
  if (const PlayerInfo* own = players->GetOwnInfo())
    set("行程:", ConvertSecondToTime(GeneralDataManage::sharedInstance()->GetConsumeTime(
                     float(own->cellX), float(own->cellY), float(info->cellX), float(info->cellY))));

  const bool isOwn = player_ == GeneralDataManage::sharedInstance()->GetPlayID();
  const PlayerStanding standing = StandingOf(player_);
  set("状态", isOwn ? LocalizedString("自己", "玩家状态") : standing.text);
  war_->setEnabled(standing.attackable);
  collect_->setEnabled(!isOwn && !playerData<PlayMilitaryRelation>()->checkPlayInCollection(player_));

  constexpr const char* kCamps[] = {"attack", "defend", "intelligence", "balance"};
  if (info->camp <= int(std::size(kCamps)))
    camp_->setDisplayFrame(std::string("old_tanlent_") + kCamps[info->camp - 1] + ".png");
  camp_->setVisible(true);
  ShowVipBadge(vip_, player_);
  const std::pair icon(player_, info->iconId);
  if (std::exchange(shownIcon_, icon) != icon) icon_->setUserID_iconID(player_, info->iconId);
}
