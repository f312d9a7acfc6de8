/*
 * Shows a button over each gold mine and magicka valve that has enough to collect, and carries out
 * the collecting. Buttons are created hidden and tagged with the building's serial;
 * refreshChargeUI() then decides from the city's growth records which ones show, where and with
 * what picture. A press goes through pressButton() to chargeResource(), which sends the request,
 * plays the effects and then updates the city's record. The building's menu calls chargeResource()
 * directly.
 */
#include "GameLayer/LayerModule/MainMapLayer/ResourceCollecting.h"

#include <algorithm>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/ParticleAnimate.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "engine/action/Action.h"

using namespace eng;

void ResourceCollecting::addButtonToChargeMenu(const MapBuilding& building) {
  const bool isGold = building.type == BuildingType::GoldMine;
  if (!isGold && building.type != BuildingType::MagickaValve) return;
  // The menu is made with the first button, so a city without such buildings has none and the
  // other methods have to cope with null.
  if (!menu_) {
    menu_ = MenuExt::createWithArray({});
    menu_->setTouchPriority(-1);
    // Touches on these buttons also go on to the map, so that it can still be dragged from there.
    // The handler below makes up for that by telling the map to skip the end of the same touch;
    // otherwise one tap would count twice.
    menu_->setTouchSwallows(false);
    map_.getMainMap()->addChild(menu_, 998);
  }
  auto* button =
      MenuItemButton::itemFromFrame("can_charge_bg.png", nullptr, nullptr, call(&map_, [this](Node* it) {
                                      map_.touch().skipTouchEnd();
                                      pressButton(it->getTag());
                                    }));
  Sprite* icon = Sprite::createWithFrameName(isGold ? "resource_gold.png" : "resource_magicka.png");
  const Size size = button->getContentSize();
  icon->setPosition(Vec2{size.width / 2, size.height / 2} + (isGold ? Vec2{-1, 2} : Vec2{}));
  button->addChild(icon, 1);
  // It has no place yet. refreshChargeUI() positions it and decides whether it shows.
  button->setVisible(false);
  menu_->addChild(button, 0, building.serial);
}

void ResourceCollecting::removeButton(int serial) {
  if (menu_) menu_->removeChildByTag(serial);
}

MenuItemButton* ResourceCollecting::getButton(int serial) const {
  return menu_ ? menu_->getChildByTag<MenuItemButton>(serial) : nullptr;
}

// Walks the growth records and not the buttons; a record whose building or button isn't on the map
// is skipped.
void ResourceCollecting::refreshChargeUI() {
  for (const auto& [serial, grow] : playerData<PlayerSceneData>()->getAllBuildGrow()) {
    const MapBuilding* building = map_.getOgeLayer()->getDicFromObjects(serial);
    MenuItemButton* button = getButton(serial);
    if (!building || !button) continue;
    const int amount = int(grow.stored);
    // The button appears from 10 whole units: 9.9 stored is cut to 9 and stays hidden. It also
    // hides over the selected building and while work on the building runs.
    button->setVisible(amount >= 10 && building != map_.touch().getSelected() &&
                       !BuildingTimers::isBuildBuilding(serial));
    button->setNormalSpriteImage(belowLimit(building->type, amount) ? "can_charge_bg.png"
                                                                    : "can_not_charge_bg.png");
    // Set on every refresh, because the building may have been moved or have a picture of another
    // height since.
    button->setPosition(map_.getPositionForAnchorPoint(*building, building->info.anchorHeight));
    // Told even when the floating button is hidden, so the open menu also shows amounts below 10.
    map_.popMenu().refreshCollectButton(serial, amount);
  }
}

// The same cap applies to gold and to magicka, each counted by itself. With 900 in store and a cap
// of 1000, an amount of 100 still fits and 101 doesn't. The result just picks the button's
// picture; it doesn't stop the collecting.
bool ResourceCollecting::belowLimit(int buildType, int amount) {
  const int property = buildType == BuildingType::GoldMine ? Property::Gold : Property::Magicka;
  return cityValue(property) + amount <= cityValue(Property::StorageCap);
}

bool ResourceCollecting::pressButton(int serial) {
  MenuItemButton* button = getButton(serial);
  if (!button || !button->isVisible()) return false;
  // Hidden at once, so a second press before the next refresh returns false.
  button->setVisible(false);
  chargeResource(serial);
  return true;
}

// Needs the building on the map, its city record and at least one stored unit; if one of them is
// missing, nothing is sent and nothing changes.
void ResourceCollecting::chargeResource(int serial) {
  auto* city = playerData<PlayerSceneData>();
  const MapBuilding* shown = map_.getOgeLayer()->getDicFromObjects(serial);
  const BuildStruct* building = city->GetCityBuildInfo(0, serial);
  const auto grow = city->getAllBuildGrow().find(serial);
  if (!shown || !building || grow == city->getAllBuildGrow().end() || grow->second.stored < 1) return;
  // When the request isn't made, the store stays as it is and no effect plays.
  if (!netModule<CityBuildingNetModule>()->PickUpResource(*building)) return;
  const Vec2 top = map_.getPositionForAnchorPoint(*shown, shown->info.anchorHeight);
  createLabelGoUp(top, int(grow->second.stored));
  createParticleFly(top - Vec2{0, 20}, GetFraction(grow->second.stored, grow->second.capacity),
                    building->type == BuildingType::GoldMine);
  // Comes last, because the label and the shower above still read the stored amount from the same
  // record.
  city->pickupResource(*building);
}

void ResourceCollecting::createLabelGoUp(Vec2 place, int amount) {
  BitmapLabel* label = BitmapLabel::create(std::to_string(amount), "font_number.fnt");
  label->setPosition(place);
  map_.getMainMap()->addChild(label, 993);
  // The label rises 30 points while it fades for a second, then removes itself, so nobody has to
  // keep track of it.
  label->runAction(sequence(together(moveBy(1, {0, 30}), fadeOut(1)), removeSelf()));
}

// The coins turn while they fly: six pictures, each shown for a tenth of a second.
static ParticleSystem* createCoins() {
  std::vector<Ref<SpriteFrame>> frames;
  for (int i = 0; i <= 5; ++i)
    frames.push_back(
        SpriteFrame::create(TextureCache::shared()->add("flygold" + std::to_string(i) + ".png")));
  auto* coins = ParticleAnimate::create(50);
  coins->setDisplayFrame(frames[0]);
  coins->setAnimationSpriteFrames(frames);
  coins->runAnimationSpriteFrames(0.1f, 0);
  return coins;
}

void ResourceCollecting::createParticleFly(Vec2 place, float fullness, bool isGold) {
  // A nearly empty store still gives a visible shower: 0.05 is raised to 0.2, which makes 10
  // particles, while a half full one makes 25 and a full one 50.
  fullness = std::max(fullness, 0.2f);
  ParticleSystem* shower = isGold ? createCoins() : ParticleSystem::createFireworks();
  if (!isGold) shower->setDisplayFrame(SpriteFrameCache::shared()->find("fly_magicka.png"));
  shower->setTotalParticles(int(50 * fullness));
  shower->emissionRate = 50 * fullness;
  shower->duration = isGold ? 1 : 0.6f;
  shower->life = {isGold ? 1.5f : 1.046f, 0};
  // With the speed below, straight up, a particle climbs for about 302 / 478 = 0.63 seconds and
  // some 95 points, then falls. Coins live 1.5 seconds and drop past their starting point; magicka
  // ends at about 1.05 seconds, still above it.
  shower->gravity = {0, -478};
  shower->speed = {302, 30};
  shower->angle = {90, 10};
  shower->startSize = {10, 5};
  shower->endSize = isGold ? Varying<float>{30, 5} : Varying<float>{15, 10};
  shower->startColor = {{}, {0, 0, 0, 0}};
  shower->endColor = {{1, 1, 1, 0}, {0, 0, 0, 0}};
  shower->positionType = ParticleSystem::PositionType::Relative;
  // No pointer to the shower is kept, so it has to take itself off the map.
  shower->removeWhenFinished = true;
  shower->setPosition(place);
  map_.getMainMap()->addChild(shower, 995);
}
