#include "GameClass/SubModule/LordModule/LordDataManage.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/Rules/LordRules.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "engine/base/NotificationCenter.h"

/// The city's values; without a city, nobody's.
static std::map<int, double>& cityValues() {
  static std::map<int, double> none;
  auto* data = GeneralDataManage::sharedInstance()->getManager<BaseDataProperty>(ModuleID::CityScene);
  return data ? data->GetModuleDoubleProList() : none;
}

void LordDataManage::AddToProperty(int attribute, int amount) {
  LordRules::addAttribute(GetModuleDoubleProList(), cityValues(), attribute, amount);
}

bool LordDataManage::AddEquipInfo(const Equipment& piece, const Equipment* replaced) {
  if (!LordRules::canWear(GetModuleDoubleProList(), piece.id)) return false;
  LordRules::changeEquipment(GetModuleDoubleProList(), cityValues(), &piece, replaced);
  return true;
}

void LordDataManage::RemoveEquipInfo(const Equipment& piece) {
  LordRules::changeEquipment(GetModuleDoubleProList(), cityValues(), nullptr, &piece);
}

void LordDataManage::AssignPropertyCount(int pointProperty, int count) {
  LordRules::givePoints(GetModuleDoubleProList(), cityValues(), pointProperty, count);
}

void LordDataManage::ResetPropertyCount(int pointProperty) {
  LordRules::takePointsBack(GetModuleDoubleProList(), cityValues(), pointProperty);
}

void LordDataManage::CreateCamp(int camp) {
  LordRules::changeCamp(GetModuleDoubleProList(), cityValues(), camp);
}

void LordDataManage::ResetPeerageData() {
  LordRules::updatePeerage(GetModuleDoubleProList());
}

double LordDataManage::GetBaseValue(int attribute) {
  return LordRules::baseValue(GetModuleDoubleProList(), attribute);
}

int LordDataManage::GetActivityTime() const {
  const double points = GetModuleProperty(Property::ActionPoints);
  if (points >= GetModuleProperty(Property::ActionPointCap)) return 0;
  return int((1 - (points - int(points))) * 3600);
}

void LordDataManage::Update(float) {
  const bool risen = LordRules::gainLevels(GetModuleDoubleProList(), cityValues()) > 0;
  if (GetModuleProperty(Property::LordLevel) >= LordRules::kTruceEndsAtLevel)
    playerData<PropertyTimerData>()->EndSoon(Item::FirstTruce);
  if (risen) eng::NotificationCenter::shared()->post("USER_LEVELUP_ANIMATE");
}

int lordValue(int property) {
  return wholeValue(&playerData<LordDataManage>()->GetModuleDoubleProList(), property);
}
