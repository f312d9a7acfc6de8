/*
 * Shows what a building's next level gives, needs and costs, and sends the order for it. Two
 * things are followed from onEnter() on: level, time and needs rebuild the whole window, while the
 * second follow only recolours the price as the stocks change. refreshLayer() stores the type,
 * levels and price, and the other methods work from these stored values. An order is sent only if
 * the building still has the level that was shown, and the window then closes without reopening
 * the menu itself.
 */
#include "GameLayer/LayerModule/DetailsLayer/CommonBuildingUpgradeLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "GameLayer/LayerModule/TechnicLayer/UnlockSoldierCell.h"
#include "LocalizedString.h"

using namespace eng;

CommonBuildingUpgradeLayer* CommonBuildingUpgradeLayer::createWithBuilding(int serial) {
  auto* window = readScene<CommonBuildingUpgradeLayer>("CommonBuildingUpgradeLayer");
  // Set only after the scene is read, which is why following starts in onEnter() and not while
  // loading.
  window->serial_ = serial;
  return window;
}

const SceneBinding<CommonBuildingUpgradeLayer>& CommonBuildingUpgradeLayer::sceneBinding() {
  using This = CommonBuildingUpgradeLayer;
  static const SceneBinding<This> binding = {
      member("m_pNextLevelTitle", &This::m_pNextLevelTitle),
      member("m_pNextLevelBuildingSprite", &This::m_pNextLevelBuildingSprite),
      member("m_pNextLevelBuildingName", &This::m_pNextLevelBuildingName),
      member("m_pNeedUpgradeTime", &This::m_pNeedUpgradeTime),
      member("m_pProperties", &This::m_pProperties),
      member("m_pUnlocked", &This::m_pUnlocked),
      member("m_pNeeds", &This::m_pNeeds),
      member("m_pNeedsLabel", &This::m_pNeedsLabel),
      member("m_pButtonUpgrade", &This::m_pButtonUpgrade),
      clicks({{2, &This::UpgradeBuilding}}),
  };
  return binding;
}

void CommonBuildingUpgradeLayer::onEnter() {
  WindowLayer::onEnter();
  const auto read = [this] {
    const BuildStruct* building = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial_);
    // Without a building the key is empty and the level below is 0; refreshLayer() then closes the
    // window.
    const BuildKey next = building ? nextLevel(*building) : BuildKey{};
    PlayerSceneData::Unmet unmet;
    playerData<PlayerSceneData>()->BuildLevelEnable(next, unmet);
    // A change in any of the three calls for a refresh, for example when a speed bonus shortens
    // the time though the level stays the same.
    return std::tuple(building ? building->level : 0, GetBuildSeconds(next), unmet);
  };
  follow(this, read, &CommonBuildingUpgradeLayer::refreshLayer);
  follow(this, &CommonBuildingUpgradeLayer::updateButtonUpdate);
}

/// The highest level has no next one.
BuildKey CommonBuildingUpgradeLayer::nextLevel(const BuildStruct& building) {
  const int highest =
      localData<LocalBuildData>()->GetBuildLimitProperty(building.type, Property::HighestLevel);
  // Capped at the highest level: with a highest level of 10, level 9 gives 10 and level 10 gives
  // 10 again.
  return {building.type, std::min(building.level + 1, highest)};
}

void CommonBuildingUpgradeLayer::refreshLayer() {
  const BuildStruct* building = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial_);
  // The base class's close is called on purpose: the window's own would bring back the menu of a
  // building that is gone.
  if (!building) return WindowLayer::close();
  // These fields must be set before showNeeds() and showUnlockedSoldiers(), which read them.
  // level_ also records which level the shown price belongs to.
  type_ = building->type;
  level_ = building->level;
  const BuildKey next = nextLevel(*building);
  nextLevel_ = next.level;

  m_pNextLevelTitle->setString(LocalizedFormat("下一等级 %d", "建筑升级-下一等级", {nextLevel_}));
  m_pNextLevelBuildingName->setString(LocalDataManage::SharedIntance()->GetPropertyName(type_, "GameIDName"));
  ShowBuildingPicture(m_pNextLevelBuildingSprite, type_, nextLevel_, {110, 96});
  m_pNeedUpgradeTime->setString(LocalizedFormat("升级时间", "CommonBuildingUpgradeLayer-升级花费时间",
                                                {converSecondsToString(GetBuildSeconds(next))}));
  m_pProperties->removeAllChildren();
  m_pProperties->addChild(CreateBuildingValues(type_, level_, nextLevel_));
  showNeeds();
  if (type_ == BuildingType::Academy) showUnlockedSoldiers();

  price_ = GetBuildPrice(next);
  SetControlButtonTitle(m_pButtonUpgrade, std::to_string(price_.amount));
  // The button outlives each refresh, so the icon of the last one is taken off by its tag before
  // the new one is added; the currency may have changed.
  m_pButtonUpgrade->removeChildByTag(1);
  parts::sprite(m_pButtonUpgrade,
                price_.money == Property::Magicka ? "resource_magicka.png" : "resource_gold.png", {98, 20},
                0.7f)
      ->setTag(1);
}

void CommonBuildingUpgradeLayer::showNeeds() {
  PlayerSceneData::Unmet unmet;
  // One call answers both questions: whether the level is allowed, which enables the button, and
  // what is still lacking, which fills the text.
  const bool reached = playerData<PlayerSceneData>()->BuildLevelEnable({type_, nextLevel_}, unmet);
  m_pNeedsLabel->setString(GetNeedsText(unmet));
  m_pNeeds->setVisible(!reached);
  m_pButtonUpgrade->setEnabled(reached);
}

void CommonBuildingUpgradeLayer::showUnlockedSoldiers() {
  const auto* table = localData<LocalTechnicData>();
  std::map<int, int> levels;  // the highest of each soldier class
  // Picks the research whose limit is exactly this building type at the next level, compared as
  // strings in that order. A later entry of the same soldier class overwrites the earlier one, so
  // levels 2 and then 3 leave one cell with 3.
  for (const auto& [research, limits] : table->getMapGraduateLimit())
    if (table->GetGraduateLimitProperty(research) ==
        std::vector{std::to_string(type_), std::to_string(nextLevel_)})
      levels[research.first] = research.third;
  m_pUnlocked->removeAllChildren();
  // The needs and the button move only when there are soldiers to make room for.
  if (levels.empty()) return;
  m_pNeeds->setPosition(248, 111);
  m_pButtonUpgrade->setPosition(350, 190);
  parts::title(m_pUnlocked, LocalizedString("升级后解锁：", "CommonBuildingUpgradeLayer-升级后解锁标签"),
               "font_brown_20.fnt", {0, 53}, parts::kLeft);
  // Cells are placed by their centres, 62 apart: 32, 94, 156 and so on.
  float x = 32;
  for (const auto& [soldier, level] : levels) {
    auto* cell = readScene<UnlockSoldierCell>("UnlockSoldierCell");
    cell->initWithSoldierIDAndLevel(soldier, level);
    cell->setAnchorPoint(0.5f, 0.5f);
    cell->setPosition(x, 0);
    cell->setScale(0.48f);
    m_pUnlocked->addChild(cell);
    x += 62;
  }
}

void CommonBuildingUpgradeLayer::updateButtonUpdate() {
  // Being short of money only turns the price red; the button still works, so that a tap can lead
  // to the offer in UpgradeBuilding().
  SetControlButtonTitleColor(m_pButtonUpgrade, price_.isAffordable() ? colors::white : colors::red);
}

void CommonBuildingUpgradeLayer::UpgradeBuilding() {
  auto* city = playerData<PlayerSceneData>();
  // The record is looked up again at the tap, because the building may have gone or changed its
  // level since the window was filled. Both cases end in refreshLayer(), which closes the window
  // or shows the new level.
  const BuildStruct* building = city->GetCityBuildInfo(0, serial_);
  // The price that is shown is the price that is paid.
  if (!building || building->level != level_) return refreshLayer();
  if (!price_.isAffordable()) return OfferResource(price_.money);
  // The window stays open if the order isn't accepted for sending.
  if (netModule<CityBuildingNetModule>()->UpgradeBuilding(*building)) WindowLayer::close();
}

void CommonBuildingUpgradeLayer::close() {
  // Reopens the menu before closing, while serial_ can still be read.
  ReopenBuildingMenu(serial_);
  WindowLayer::close();
}
