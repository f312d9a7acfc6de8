#include "GameLayer/LayerModule/CampaignLayer/EverydayAwardLayer.h"

#include <algorithm>
#include <cmath>

#include "FormatText.h"
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/AwardModule/AwardNet.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/PrizeCell.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "engine/action/Action.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr int kAwardTag = 75;
static const Vec2 kRing{243, 115}, kRingMiddle = kRing + Vec2{0, 15};

void EverydayAwardLayer::open() {
  if (!Director::shared()->getRunningScene()->getChildByTag(kAwardTag))
    create()->WindowLayer::open(10, kAwardTag);
}

void EverydayAwardLayer::openByItself() {
  if (!CGamePlayer::SharedIntance()->CheckNewPlayer() && !GuideRegister::sharedInstance()->isLeading())
    open();
}

bool EverydayAwardLayer::init() {
  if (!WindowLayer::init(LocalizedString("每日奖励"), {350, 250})) return false;
  Sprite* background = Sprite::createWithFile("Everydayawardback.png");
  background->setPosition(174, 113);
  const NodeList decoration = getFrame()->getChildren();
  for (Node* leaf : decoration) leaf->setZOrder(dynamic_cast<Sprite*>(leaf) ? 1 : 0);
  getFrame()->addChild(background);  // below the leaves
  parts::sprite(this, "everydayawardbottom.png", kRing);
  parts::sprite(this, "guide_person.png", {80, 115});
  times_ = parts::text(this, "", {40, 25}, 10, parts::kLeft);
  count_ = parts::text(this, "", kRing + Vec2{0, -12}, 10);
  MenuItemButton* draw = MenuItemButton::itemFromFrameAndTitle(
      "btn_gainaward_normal.png", "btn_gainaward_select.png", LocalizedString("抽奖"), 12,
      call(this, &EverydayAwardLayer::gainAwardBtn));
  draw->setPosition(kRing + Vec2{0, -30});
  getMenu()->addChild(draw);
  parts::button(getMenu(), "award_circle_select", kRingMiddle, call(this, [this](Node* button) {
                  playWAV("Sound/btn_click.wav");
                  if (wonIcon_) ShowPrizeTip(won_.id, button);
                }));

  follow(this, &EverydayAwardLayer::showTimes);
  follow(
      this, [] { return playerData<AwardData>()->getEverydayAwardList(); }, &EverydayAwardLayer::showPrizes);
  NotificationCenter::shared()->observe("EVERYDAY_AWARD", call(this, &EverydayAwardLayer::refreshLayer));
  return true;
}

/// Clockwise from the top.
void EverydayAwardLayer::showPrizes(const std::vector<Award_Struct>& prizes) {
  unschedule(call(this, &EverydayAwardLayer::moveLight));
  getMenu()->setEnabled(true);
  for (MenuItemButton* place : places_) place->removeFromParent();
  if (icons_) icons_->removeFromParent();
  addChild(icons_ = Node::create(), 5);
  places_.clear();
  prizes_ = prizes;
  lit_ = 0;
  for (const auto& [id, count] : prizes) {
    const float angle = 2 * float(M_PI) * float(places_.size()) / float(prizes.size());
    const Vec2 at = kRing + Vec2{70 * std::sin(angle), 70 * std::cos(angle)};
    MenuItemButton* place = MenuItemButton::itemFromFrame("award_circle_normal.png", nullptr, nullptr,
                                                          call(this, [id](Node* pressed) {
                                                            playWAV("Sound/btn_click.wav");
                                                            ShowPrizeTip(id, pressed);
                                                          }));
    place->setPosition(at);
    getMenu()->addChild(place);
    places_.push_back(place);
    Sprite* icon = GetSpriteById(id);
    icon->setScale(0.6f);
    icon->setPosition(at);
    icons_->addChild(icon);
  }
}

void EverydayAwardLayer::showTimes() {
  const auto* awards = playerData<AwardData>();
  times_->setString(
      LocalizedFormat("连续登录%d天,今日剩余次数:%d", "", {awards->getLogindays(), awards->getLeftTimes()}));
}

void EverydayAwardLayer::gainAwardBtn() {
  playWAV("Sound/btn_click.wav");
  if (!playerData<AwardData>()->ishavelefttimes()) return tell("今日剩余次数已经用完");
  const auto fits = [](const Award_Struct& prize) {
    return playerData<StorageDataManage>()->hasRoomForEquip(prize.id, prize.count);
  };
  if (!std::ranges::all_of(prizes_, fits)) return tell("背包空间不足");
  netModule<AwardNet>()->CTS_RequestEverydayAward();
}

/// The light runs only for a prize that was just won. One that isn't on the ring is shown at once.
void EverydayAwardLayer::refreshLayer() {
  const Award_Struct won = playerData<AwardData>()->getTodayAward();
  if (won.id == 0) return;
  won_ = won;
  if (wonIcon_) wonIcon_->removeFromParent();
  wonIcon_ = nullptr;
  count_->setString("");
  startmachine();
}

void EverydayAwardLayer::startmachine() {
  getMenu()->setEnabled(false);
  elapsed_ = 0;
  if (std::ranges::count(prizes_, won_.id, &Award_Struct::id) == 0) return stopmachine();
  light(lit_, false);
  lit_ = 0;
  schedule(call(this, &EverydayAwardLayer::moveLight), 0.2f);
}

void EverydayAwardLayer::light(size_t place, bool lit) {
  places_[place]->setNormalSpriteImage(lit ? "award_circle_select.png" : "award_circle_normal.png");
}

void EverydayAwardLayer::moveLight(float dt) {
  constexpr float kSeconds = 3.2f;
  elapsed_ += dt;
  light(lit_, false);
  lit_ = (lit_ + 1) % places_.size();
  light(lit_, true);
  if (elapsed_ > kSeconds && prizes_[lit_].id == won_.id) stopmachine();
}

/// The prize flies into the middle.
void EverydayAwardLayer::stopmachine() {
  unschedule(call(this, &EverydayAwardLayer::moveLight));
  wonIcon_ = GetSpriteById(won_.id);
  wonIcon_->setScale(0.6f);
  wonIcon_->setPosition(places_.empty() ? kRingMiddle : places_[lit_]->getPosition());
  addChild(wonIcon_, 6);
  wonIcon_->runAction(sequence(moveTo(1, kRingMiddle), call(this, &EverydayAwardLayer::callBackAnim)));
}

void EverydayAwardLayer::callBackAnim() {
  count_->setString("x" + std::to_string(won_.count));
  playWAV("Sound/obtain_gold.wav");
  getMenu()->setEnabled(true);
}
