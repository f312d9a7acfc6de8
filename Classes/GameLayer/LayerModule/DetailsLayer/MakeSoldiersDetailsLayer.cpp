#include "GameLayer/LayerModule/DetailsLayer/MakeSoldiersDetailsLayer.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"

using namespace eng;

namespace {

// The file's nodes without a name
enum { kTimeIcon = 2, kTime, kNeeds, kResearch, kNeedsIcon };

struct SoldierValue {
  int property;
  const char *text, *comment;
  const char *textWithGain, *gainComment;
  bool alwaysGrows = true;  // else only with the first level
};
constexpr SoldierValue kSoldierValues[] = {
    {Property::Life, "生命：%d", "兵种详情-生命", "生命：%d + %d", "兵种详情-生命"},
    {Property::Attack, "攻击：%d", "兵种详情-攻击", "攻击：%d + %d", "兵种详情-攻击"},
    {Property::Defence, "防御：%d", "兵种详情-防御", "防御：%d + %d", "兵种详情-防御"},
    {Property::Stamina, "速度：%d", "兵种详情-速度", "速度：%d + %d", "兵种详情-速度+", false},
    {Property::RecruitsPerSoldier, "所需兵数：%d", "兵种详情-所需兵数", "所需兵数：%d + %d",
     "兵种详情-所需兵数+", false},
};

}  // namespace

MakeSoldiersDetailsLayer* MakeSoldiersDetailsLayer::createWithSoldier(int soldier, bool forResearch) {
  auto* window = readScene<MakeSoldiersDetailsLayer>("MakeSoldiersDetailsLayer");
  window->soldier_ = soldier;
  window->forResearch_ = forResearch;
  if (forResearch) window->addResearch();
  const auto read = [soldier] {
    const int level = playerData<MilitaryAffairsManager>()->GetCurArmClassLevel(soldier);
    const PrimaryKey next{soldier, ArmyRules::kSoldierResearch, level + 1};
    auto* city = playerData<PlayerSceneData>();
    PlayerSceneData::Unmet unmet;
    if (level < ArmyRules::kHighestLevel) city->technicLevelEnable(next, unmet);
    return std::tuple(level, unmet, CityRules::researchSeconds(city->GetModuleDoubleProList(), next));
  };
  follow(window, read, &MakeSoldiersDetailsLayer::refresh);
  if (forResearch) follow(window, &MakeSoldiersDetailsLayer::updateButtonTechnic);
  return window;
}

void MakeSoldiersDetailsLayer::refresh() {
  level_ = playerData<MilitaryAffairsManager>()->GetCurArmClassLevel(soldier_);
  fillValues();
  if (forResearch_) fillResearch();
}

const SceneBinding<MakeSoldiersDetailsLayer>& MakeSoldiersDetailsLayer::sceneBinding() {
  using This = MakeSoldiersDetailsLayer;
  static const SceneBinding<This> binding = {
      member("m_pSoldierTitle", &This::m_pSoldierTitle),
      member("m_pSoldierName", &This::m_pSoldierName),
      member("m_pSoldierSprite", &This::m_pSoldierSprite),
      member("m_pDescription", &This::m_pDescription),
      clicks({{kResearch, &This::research}}),
  };
  return binding;
}

void MakeSoldiersDetailsLayer::fillValues() {
  const int highest = ArmyRules::kHighestLevel, next = std::min(level_ + 1, highest);
  const bool showsNext = forResearch_ && level_ < highest;
  const std::string name = GetGoodsName(soldier_);
  m_pSoldierTitle->setString(
      showsNext ? LocalizedFormat("下一等级 %d", "MakeSoldiersDetailsLayer-下一等级label", {next})
      : level_ < highest
          ? LocalizedFormat("%s 等级%d", "MakeSoldiersDetailsLayer-兵种名称等级", {name, level_})
          : LocalizedFormat("%s 等级Max", "MakeSoldiersDetailsLayer-最高等级label", {name}));
  m_pSoldierName->setString(name);
  m_pSoldierSprite->setDisplayFrame(GetSoldierFrame(soldier_));
  std::string description = GetGoodsDescribe(soldier_);
  m_pDescription->setString(ConvertNewline(description));

  const auto* army = playerData<MilitaryAffairsManager>();
  for (size_t i = 0; i < std::size(kSoldierValues); ++i) {
    const SoldierValue& value = kSoldierValues[i];
    const auto at = [&](int level) {
      return level ? army->GetBaseArmsPowerByLevel(soldier_, level, value.property) : 0;
    };
    const std::string row = "m_pProperty" + std::to_string(i + 1);
    const int now = at(level_), gain = at(next) - now, top = at(highest);
    const auto* back = childNamed<NineSlice>(this, row + "BarBg");
    SetProgressBarLength(childNamed<NineSlice>(this, row + "Bar"), GetFraction(now, top), back);
    auto* upgradeBar = childNamed<NineSlice>(this, row + "UpgradeBar");
    upgradeBar->setVisible(showsNext);
    if (showsNext) SetProgressBarLength(upgradeBar, GetFraction(now + gain, top), back);
    const bool grows = showsNext && (value.alwaysGrows || level_ == 0);
    childNamed<BitmapLabel>(this, row + "Label")
        ->setString(grows ? LocalizedFormat(value.textWithGain, value.gainComment, {now, gain})
                          : LocalizedFormat(value.text, value.comment, {now}));
  }
}

void MakeSoldiersDetailsLayer::addResearch() {
  auto* button = getChildByTag<ControlButton>(kResearch);
  UseBMFontForControlButton(button, "font_chn_28.fnt");
  parts::sprite(button, "resource_magicka.png", {106, 27}, 0.7f);
  scheduleOnce(
      call(this, [button] { GuideRegister::sharedInstance()->offer(GuideStep::BeginResearch, button); }),
      0.5f);
}

void MakeSoldiersDetailsLayer::fillResearch() {
  const bool canRise = level_ < ArmyRules::kHighestLevel;
  for (const int tag : {kTimeIcon, kTime, kNeeds, kResearch, kNeedsIcon})
    getChildByTag(tag)->setVisible(canRise);
  if (!canRise) return;
  const PrimaryKey key{soldier_, ArmyRules::kSoldierResearch, level_ + 1};
  auto* city = playerData<PlayerSceneData>();
  getChildByTag<BitmapLabel>(kTime)->setString(
      converSecondsToString(CityRules::researchSeconds(city->GetModuleDoubleProList(), key)));

  PlayerSceneData::Unmet unmet;
  const bool allowed = city->technicLevelEnable(key, unmet);
  getChildByTag(kNeedsIcon)->setVisible(!allowed);
  getChildByTag<Label>(kNeeds)->setString(GetNeedsText(unmet));

  auto* button = getChildByTag<ControlButton>(kResearch);
  cost_ = localData<LocalTechnicData>()->GetGraduateSingleProperty(key, Property::Magicka);
  SetControlButtonTitle(button, std::to_string(cost_));
  button->setEnabled(allowed);
}

void MakeSoldiersDetailsLayer::updateButtonTechnic() {
  SetControlButtonTitleColor(getChildByTag<ControlButton>(kResearch), canPay() ? colors::white : colors::red);
}

bool MakeSoldiersDetailsLayer::canPay() const {
  return playerData<PlayerSceneData>()->GetModuleProperty(Property::Magicka) >= cost_;
}

void MakeSoldiersDetailsLayer::research() {
  if (!canPay()) {
    OfferResource(Property::Magicka);
    return;
  }
  netModule<CityBuildingNetModule>()->StudyTechnic({soldier_, ArmyRules::kSoldierResearch});
  close();
}
