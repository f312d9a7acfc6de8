#include "GameLayer/LayerModule/ExpeditionLayer/ExpOptionLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/Rules/MarchRules.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"

using namespace eng;

bool ExpOptionLayer::init() {
  parts::panel(this, {218, 109}, {409, 182});
  parts::text(this, LocalizedString("目标:"), {18, 238}, 12, parts::kLeft);
  target_ = parts::text(this, "", {47, 238}, 12, parts::kLeft);
  command_ = parts::text(this, "", {18, 221}, 12, parts::kLeft);
  marches_ = parts::text(this, "", {160, 221}, 12, parts::kLeft);
  distance_ = parts::text(this, "", {18, 206}, 12, parts::kLeft);
  time_ = parts::text(this, "", {160, 206}, 12, parts::kLeft);
  parts::text(this, LocalizedString("行动力消耗:") + std::string("1"), {304, 214}, 12, parts::kLeft);
  addPurposes();
  Menu* menu = Menu::create();
  addChild(menu, 4);
  MenuItem* target = parts::button(menu, "btn_green", {333, 235}, call(this, &ExpOptionLayer::chooseTarget),
                                   LocalizedString("目标"));
  march_ = parts::button(menu, "btn_green", {395, 235}, call(this, &ExpOptionLayer::march),
                         LocalizedString("出征"));
  picker_ = TroopPicker::create({410, 168}, call(this, &ExpOptionLayer::troopsChanged));
  picker_->setPosition(19, 25);
  addChild(picker_);
  // An attack on the city leaves fewer soldiers to choose from.
  const auto read = [] {
    return std::tuple(playerData<MilitaryAffairsManager>()->getArmyList(), lordValue(Property::Command),
                      playerData<BattleDataManage>()->GetBattleCount(), lordValue(Property::Marches));
  };
  follow(this, read, &ExpOptionLayer::refresh);
  auto* guide = GuideRegister::sharedInstance();
  guide->offer(GuideStep::OpenTargets, target);
  guide->offer(GuideStep::AddTroops, picker_->getPlusButton(0));
  guide->offer(GuideStep::ChoosePurpose, purposes_[0]);
  guide->offer(GuideStep::March, march_);
  return true;
}

void ExpOptionLayer::addPurposes() {
  const char* const titles[] = {"掠夺", "摧毁", "支援"};
  for (int i = 0; i < 3; ++i) {
    const auto choose = [this, i] {
      playWAV("Sound/btn_click.wav");
      choosePurpose(i);
    };
    purposes_[i] = SelectedButton::buttonWithTitle({60, 20}, LocalizedString(titles[i]), 12,
                                                   call(this, choose), colors::black, "HYb1gj");
    purposes_[i]->setPosition(150 + 60 * float(i), 240);
    addChild(purposes_[i], 3);
  }
}

void ExpOptionLayer::choosePurpose(int purpose) {
  ExpeditionLayer::Instance()->setPurpose(ExpeditionLayer::Purpose(purpose));
  GuideRegister::sharedInstance()->checkStartStep();
}

void ExpOptionLayer::refresh() {
  const auto* window = ExpeditionLayer::Instance();
  for (int i = 0; i < 3; ++i)
    i == window->getPurpose() ? purposes_[i]->selected() : purposes_[i]->unselected();
  const ArmyRules::Troops chosen = window->getTroops();
  picker_->setTroops(playerData<MilitaryAffairsManager>()->getArmyList(), lordValue(Property::Command));
  picker_->choose(chosen);
  target_->setString(window->getTarget().name);
  distance_->setString(
      LocalizedFormat("路程时间:%s", "", {ConvertSecondToTime(window->getTarget().distance)}));
  marches_->setString(LocalizedString("军队上限:") +
                      std::to_string(playerData<BattleDataManage>()->GetBattleCount()) + "/" +
                      std::to_string(lordValue(Property::Marches)));
  troopsChanged();
}

void ExpOptionLayer::troopsChanged() {
  auto* window = ExpeditionLayer::Instance();
  const ArmyRules::Troops troops = picker_->getChosen();
  window->setTroops(troops);
  const int weight = ArmyRules::weight(troops), limit = lordValue(Property::Command);
  command_->setString(LocalizedString("统御兵数:") + std::to_string(weight) + "/" + std::to_string(limit));
  command_->setColor(weight >= limit ? colors::red : colors::black);
  std::map<int, int> levels;
  for (const auto& [soldier, count] : troops)
    levels[soldier] = playerData<MilitaryAffairsManager>()->GetCurArmClassLevel(soldier);
  const int seconds = MarchRules::withSoldiers(levels, troops, window->getTarget().seconds);
  time_->setString(LocalizedFormat("实际时间:%s", "", {ConvertSecondToTime(seconds)}));
}

void ExpOptionLayer::chooseTarget() {
  ExpeditionLayer::Instance()->chooseTarget();  // may end this page
}

void ExpOptionLayer::march() {
  playWAV("Sound/btn_click.wav");
  auto* window = ExpeditionLayer::Instance();
  const auto tell = [](const char* text) {
    AlertTell(LocalizedString(text, "ExpeditionView ---- 出征界面弹出警告"));
  };
  if (window->getTarget().name.empty()) return tell("请选择出征目标。");
  if (lordValue(Property::ActionPoints) < 1) {
    const char* question =
        LocalizedString("行动力不足,是否购买道具?", "ExpeditionView ---- 出征界面弹出警告");
    CustomAlertLayer::GetsharedInstance()->AlertShow(question, kAlertAsks, call(this, [] {
                                                       OpenQuickShop(Item::kActionPotions);
                                                     }));
    return;
  }
  if (playerData<BattleDataManage>()->GetBattleCount() >= lordValue(Property::Marches))
    return tell("已达到最大出兵数");
  if (ArmyRules::count(window->getTroops()) == 0) return tell("请配兵");
  window->expedition();
  GuideRegister::sharedInstance()->checkStartStep();
}
