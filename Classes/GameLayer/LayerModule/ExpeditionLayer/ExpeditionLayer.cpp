#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/BattleInfo.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpAlliance.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpOnExpedition.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpOptionLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpTargetLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/PlayerList.h"
#include "GameLayer/LayerModule/ExpeditionLayer/Targets.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

static Weak<ExpeditionLayer> expeditionLayer;

ExpeditionLayer* ExpeditionLayer::Instance() {
  return expeditionLayer.get();
}

bool ExpeditionLayer::init() {
  if (!TabWindow::init(LocalizedString("出征"))) return false;
  expeditionLayer = this;
  getFrame()->leaveRoomForTabs();
  addTabs({{LocalizedString("配兵"), [] { return static_cast<Node*>(ExpOptionLayer::create()); }},
           {LocalizedString("已出征"), [] { return static_cast<Node*>(ExpOnExpedition::create()); }},
           {LocalizedString("交战中"),
            [] { return static_cast<Node*>(PlayerList::create(PlayerList::Battles)); }},
           {LocalizedString("军情"), [] { return static_cast<Node*>(ExpAlliance::create()); }}},
          {21, 250}, {0, 0});
  netModule<BarbackNetModule>()->CTS_ReqCampaignList();
  for (const char* name : {"EXPEDITION_SUCCESS", "SEND_DISPATCH_BACK"})
    NotificationCenter::shared()->observe(name, call(this, &ExpeditionLayer::setOut));
  for (const char* name : {"ARMY_REACH_HOME_BACK", "REQUEST_CAMPAIGN_LIST_BACK", "REQUEST_BE_CAMPAIGNER_BACK",
                           "CALL_BACK_DISPATCH_BACK"})
    NotificationCenter::shared()->observe(name, call(this, &ExpeditionLayer::refresh));
  const auto offer = [] {
    GuideRegister::sharedInstance()->startStep(GuideStep::SeeArmies);
    GuideRegister::sharedInstance()->checkStartStep();
  };
  scheduleOnce(call(this, offer), 0.5f);
  return true;
}

void ExpeditionLayer::setMonster(int monster) {
  const auto [distance, seconds] = TimeToMonster(monster);
  target_ = {monster, 0, TargetName(monster), distance, seconds};
  refresh();
}

void ExpeditionLayer::setEnemy(int player) {
  if (getTab() != 0) chooseTab(0);
  const auto [distance, seconds] = TimeToPlayer(player);
  target_ = purpose_ == Support ? Target{} : Target{0, player, TargetName(player), distance, seconds};
  refresh();
}

void ExpeditionLayer::setHelpPlayerID(int player) {
  const int distance = TimeToPlayer(player).seconds;  // the lord's bonus counts twice for allies
  purpose_ = Support;
  target_ = {0, player, TargetName(player), distance, TimeWithBonuses(distance)};
  chooseTab(0);
}

void ExpeditionLayer::setPurpose(Purpose purpose) {
  // Only players are destroyed, and only allies are supported.
  if (purpose != purpose_ && (target_.monster || purpose == Support || purpose_ == Support)) clearTarget();
  purpose_ = purpose;
  refresh();
}

void ExpeditionLayer::chooseTarget() {
  if (purpose_ == Support) return chooseTab(3);
  playWAV("Sound/btn_click.wav");
  ExpTargetLayer::create()->open();
  setVisible(false);
}

void ExpeditionLayer::expedition() {
  if (purpose_ == Support)
    return netModule<BarbackNetModule>()->CTS_SendDispatch_LeftTime_Army(target_.player, target_.seconds,
                                                                         troops_);
  const int type = target_.monster ? BattleMonster : purpose_ == Plunder ? BattlePlunder : BattleDestroy;
  netModule<BarbackNetModule>()->CTS_Campaign_BPlayerID_Army_LeftTime(
      type, target_.monster ? target_.monster : target_.player, troops_,
      target_.monster ? target_.distance : target_.seconds);
}

void ExpeditionLayer::setOut() {
  troops_.clear();
  refresh();
}

void ExpeditionLayer::refresh() {
  if (auto* page = dynamic_cast<ExpeditionPage*>(getPage())) page->refresh();
}
