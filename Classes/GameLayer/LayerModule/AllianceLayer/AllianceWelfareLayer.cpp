#include "GameLayer/LayerModule/AllianceLayer/AllianceWelfareLayer.h"

#include "FormatText.h"
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/Days.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "LocalizedString.h"

using namespace eng;

bool AllianceWelfareLayer::init() {
  parts::panel(this, {89, 132}, {150, 226});
  parts::panel(this, {289.5f, 132}, {251, 226});
  parts::text(this, LocalizedString("联盟加成:"), {25, 215}, 12, parts::kLeft);
  parts::sprite(this, "resource_gold.png", {40, 175});
  parts::sprite(this, "resource_magicka.png", {40, 135});
  goldBonus_ = parts::text(this, "", {62, 175}, 12, parts::kLeft);
  magickaBonus_ = parts::text(this, "", {62, 135}, 12, parts::kLeft);

  Menu* menu = Menu::create();
  button_ = parts::button(menu, "btn_small_null", {213, 217}, call(this, &AllianceWelfareLayer::take),
                          LocalizedString("领取"));
  addChild(menu);
  caption_ = parts::text(this, LocalizedString("离下次领取:"), {340, 217}, 12, parts::kRight);
  time_ = parts::text(this, "", {345, 217}, 12, parts::kLeft);
  points_ = parts::text(this, "", {176, 190}, 11, parts::kLeft);
  gifts_ = Node::create();
  addChild(gifts_);

  const auto readLevel = [] {
    AllianceInfo own;
    return alliances()->GetAInfo(own) == 0 ? own.level : 0;
  };
  follow(this, readLevel, &AllianceWelfareLayer::showLevel);
  follow(this, &AllianceWelfareLayer::show);
  return true;
}

void AllianceWelfareLayer::showLevel(int level) {
  constexpr int kGoldPicture = 20105;
  level_ = localData<LocalAllianceData>()->getALevelDataOne(level);
  goldBonus_->setString(LocalizedFormat("黄金产量+%d%%", "", {level_.productionBonus}));
  magickaBonus_->setString(LocalizedFormat("魔能产量+%d%%", "", {level_.productionBonus}));

  gifts_->removeAllChildren();
  const auto add = [this](int picture, const std::string& text, float y) {
    parts::sprite(gifts_, "tab1_image_bg.png", {200, y});
    Sprite* sprite = GetSpriteById(picture);
    sprite->setPosition(200, y);
    gifts_->addChild(sprite);
    auto* label = LabelTTFAutoResize::create(text, "HYb1gj", 12, {175, 0}, Align::Left, VerticalAlign::Top);
    label->setColor(colors::black);
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(232, y);
    gifts_->addChild(label);
  };
  if (level_.welfareGoods == 0) return;
  auto* names = LocalDataManage::SharedIntance();
  add(level_.welfareGoods, GetGoodsName(level_.welfareGoods) + "\n" + GetGoodsDescribe(level_.welfareGoods),
      144);
  add(kGoldPicture,
      names->GetPropertyName(Property::Gold, "GameIDName") + " +" + std::to_string(level_.welfareGold) +
          "\n" + names->GetPropertyDescribe(Property::Gold, "GameIDName"),
      72);
}

void AllianceWelfareLayer::show() {
  const bool known = alliances()->GetAMState(state_) == 0;
  const bool collected = state_.daily == AMemberState::kCollected;
  button_->setEnabled(known && !collected);
  caption_->setVisible(collected);
  time_->setVisible(collected);
  const time_t now = CGamePlayer::SharedIntance()->GetRemoteTime().time();
  time_->setString(ConvertSecondToTime(nextDay(now) - now));
  points_->setString(LocalizedFormat("当前贡献/领取联盟福利所需贡献:%d/%d", "",
                                     {state_.points, level_.welfareContribution}));
}

void AllianceWelfareLayer::take() {
  playWAV("Sound/btn_click.wav");
  if (state_.points < level_.welfareContribution)
    return AlertTell(LocalizedString("当前联盟贡献不足,须要贡献更多的资源."));
  const auto taken = [this] {
    AlertTell(LocalizedString("成功领取联盟福利!"));
    show();
  };
  whenDone(alliances()->ReceiveWelfare(), call(this, taken), "领取联盟福利失败!");
}
