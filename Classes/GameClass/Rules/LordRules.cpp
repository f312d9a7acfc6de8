#include "GameClass/Rules/LordRules.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/LordData/LocalLordData.h"
#include "GameClass/Rules/Values.h"

namespace LordRules {

namespace {

constexpr int kFreePointsPerLevel = 5;
/// From an attribute to the points given to it.
constexpr int kPointsOffset = Property::AttackPoints - Property::Attack;

struct SideEffect {
  int attribute;
  bool onCity;
  int property;
  float factor;
};
constexpr SideEffect kSideEffects[] = {
    {Property::Attack, false, Property::TroopCap, 4},
    {Property::Defence, true, Property::WallEnduranceBonus, 0.02f},
    {Property::Defence, true, Property::GarrisonLimit, 2},
    {Property::Intelligence, false, Property::IntelligenceBonus, 0.05f},
    {Property::Intelligence, true, Property::BuildSpeed, 0.4f},
    {Property::Intelligence, true, Property::WallDefenceSpeed, 0.05f},
    {Property::Stamina, false, Property::MarchSpeed, 0.2f},
};

int levelValue(int level, int property) {
  return localData<LocalLordData>()->GetSingleProperty({Property::LordTable, level}, property);
}

int talentValue(int camp, int attribute) {
  return camp == 0 ? 0 : localData<LocalLordData>()->GetSingleProperty({camp, 0}, attribute);
}

}  // namespace

void addAttribute(PropertyMap& lord, PropertyMap& city, int attribute, double amount) {
  if (std::ranges::find(kAttributes, attribute) == std::end(kAttributes)) return;
  addTo(lord, attribute, amount);
  for (const SideEffect& effect : kSideEffects)
    if (effect.attribute == attribute)
      addTo(effect.onCity ? city : lord, effect.property, effect.factor * amount);
}

float perPoint(int property) {
  const auto* effect = std::ranges::find(kSideEffects, property, &SideEffect::property);
  return effect == std::end(kSideEffects) ? 0 : effect->factor;
}

int gainLevels(PropertyMap& lord, PropertyMap& city) {
  const int before = wholeValue(&lord, Property::LordLevel);
  int level = before, experience = wholeValue(&lord, Property::Experience);
  for (int needed; (needed = levelValue(level, Property::NextLevelExperience)) > 0 && experience >= needed;
       ++level)
    experience -= needed;
  const int gained = level - before;
  if (gained == 0) return 0;

  lord[Property::LordLevel] = level;
  lord[Property::Experience] = experience;
  for (const int property : {Property::Command, Property::TroopCap})
    addTo(lord, property, levelValue(level, property) - levelValue(before, property));
  for (const int property : {Property::Marches, Property::ActionPointCap})
    lord[property] = levelValue(level, property);
  const int camp = wholeValue(&lord, Property::Camp);
  for (int attribute = Property::Attack; attribute <= Property::Stamina; ++attribute)
    addAttribute(lord, city, attribute, gained * talentValue(camp, attribute));
  addTo(lord, Property::FreePoints, kFreePointsPerLevel * gained);
  return gained;
}

double baseValue(const PropertyMap& lord, int attribute) {
  return wholeValue(&lord, Property::LordLevel) * talentValue(wholeValue(&lord, Property::Camp), attribute);
}

void changeCamp(PropertyMap& lord, PropertyMap& city, int camp) {
  const int level = wholeValue(&lord, Property::LordLevel), old = wholeValue(&lord, Property::Camp);
  for (int attribute = Property::Attack; attribute <= Property::Stamina; ++attribute) {
    const int difference = talentValue(camp, attribute) - talentValue(old, attribute);
    addAttribute(lord, city, attribute, level * difference);
  }
  lord[Property::Camp] = camp;
}

bool givePoints(PropertyMap& lord, PropertyMap& city, int pointProperty, int count) {
  const bool fits = pointProperty >= Property::AttackPoints && pointProperty <= Property::StaminaPoints;
  if (!fits || count <= 0 || wholeValue(&lord, Property::FreePoints) < count) return false;
  addTo(lord, Property::FreePoints, -count);
  addTo(lord, pointProperty, count);
  addAttribute(lord, city, pointProperty - kPointsOffset, count);
  return true;
}

int takePointsBack(PropertyMap& lord, PropertyMap& city, int pointProperty) {
  int freed = 0;
  for (int points = Property::AttackPoints; points <= Property::StaminaPoints; ++points) {
    if (pointProperty != points && pointProperty != Property::FreePoints) continue;
    const int given = wholeValue(&lord, points);
    lord[points] = 0;
    addAttribute(lord, city, points - kPointsOffset, -given);
    freed += given;
  }
  addTo(lord, Property::FreePoints, freed);
  return freed;
}

bool canWear(const PropertyMap& lord, int equipmentID) {
  const double needed = localData<LocalEquipData>()->GetSingleValue(equipmentID, Property::Requirement);
  return int(needed) <= wholeValue(&lord, Property::LordLevel);
}

void changeEquipment(PropertyMap& lord, PropertyMap& city, const Equipment* worn, const Equipment* replaced) {
  const auto value = [](const Equipment* piece, int attribute) {
    return piece ? piece->GetEquipProperty(attribute, true) : 0;
  };
  for (const int attribute : kAttributes)
    addAttribute(lord, city, attribute, value(worn, attribute) - value(replaced, attribute));
}

void updatePeerage(PropertyMap& lord) {
  const auto& peerage = localData<LocalLordData>()->GetPeerageDataList();
  if (peerage.empty()) return;
  const PeerageStr& top = peerage.rbegin()->second;
  const int points = wholeValue(&lord, Property::PeeragePoints);
  if (points > top.points) {
    lord[Property::PeeragePoints] = top.points;
    lord[Property::Peerage] = top.index;
    return;
  }
  for (const auto& [index, row] : peerage) {
    if (row.points <= points) continue;
    lord[Property::Peerage] = row.index;
    return;
  }
}

}  // namespace LordRules
