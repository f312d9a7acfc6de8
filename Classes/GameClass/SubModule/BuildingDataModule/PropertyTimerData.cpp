#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"

#include <algorithm>
#include <limits>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/ItemIds.h"

void PropertyTimerData::updateModule(float) {
  for (auto effect = effects_.begin(); effect != effects_.end();) {
    if (--effect->seconds > 0) {
      ++effect;
      continue;
    }
    for (const int property : effect->properties) ResetProValue(effect->target, property, effect->afterwards);
    effect = effects_.erase(effect);
  }
}

void PropertyTimerData::AddTimerList(PropertyTimeStruct effect) {
  GameDate counted;
  counted.str_to_datetime(effect.time.c_str());
  const time_t passed = (CGamePlayer::SharedIntance()->GetCurGameTime() - counted).time();
  effect.seconds = int(std::clamp<time_t>(effect.seconds - passed, 0, std::numeric_limits<int>::max()));
  LastPropertyEffect(effect);
  effects_.push_back(std::move(effect));
}

void PropertyTimerData::LastPropertyEffect(const PropertyTimeStruct& effect) {
  for (const int property : effect.properties) ResetProValue(effect.target, property, effect.during);
}

void PropertyTimerData::ResetProValue(int target, int property, int value) {
  if (target != PropertyTimeStruct::City && target != PropertyTimeStruct::Army) return;
  const int module = target == PropertyTimeStruct::City ? ModuleID::CityScene : ModuleID::MilitaryAffairs;
  if (auto* values = GeneralDataManage::sharedInstance()->getManager<BaseDataProperty>(module))
    values->SetModuleProperty(OperateSet, property, value);
}

void PropertyTimerData::RemoveTimerStruct(int goodsID) {
  const auto found = std::find_if(effects_.begin(), effects_.end(), [&](const PropertyTimeStruct& effect) {
    return effect.goodsID == goodsID;
  });
  if (found != effects_.end()) effects_.erase(found);
}

void PropertyTimerData::EndSoon(int goodsID) {
  for (PropertyTimeStruct& effect : effects_)
    if (effect.goodsID == goodsID) effect.seconds = 0;
}

bool PropertyTimerData::PropertyInUse(int goodsID, int& runningGoodsID) const {
  runningGoodsID = 0;
  if (GetTimerStruct(goodsID)) {
    runningGoodsID = goodsID;
    return true;
  }
  for (const std::string& property :
       localData<LocalGoodsData>()->GetLimitProperty({goodsID, 0}, Property::Attribute))
    if (isEffectIDInUse(StringToInteger(property), runningGoodsID)) return true;
  return false;
}

bool PropertyTimerData::isEffectIDInUse(int property, int& goodsID) const {
  for (const PropertyTimeStruct& effect : effects_) {
    if (std::find(effect.properties.begin(), effect.properties.end(), property) == effect.properties.end())
      continue;
    goodsID = effect.goodsID;
    return true;
  }
  return false;
}

bool PropertyTimerData::isUnableBattle(int& goodsID) const {
  const auto truce = std::find_if(effects_.begin(), effects_.end(), [](const PropertyTimeStruct& effect) {
    return effect.goodsID >= Item::FirstTruce && effect.goodsID <= Item::LastTruce;
  });
  goodsID = truce == effects_.end() ? 0 : truce->goodsID;
  return goodsID != 0;
}

const PropertyTimeStruct* PropertyTimerData::GetTimerStruct(int goodsID) const {
  for (const PropertyTimeStruct& effect : effects_)
    if (effect.goodsID == goodsID) return &effect;
  return nullptr;
}

const PropertyTimeStruct* PropertyTimerData::GetTimerStructBy(int index) const {
  return index >= 0 && index < GetTimeCount() ? &*std::next(effects_.begin(), index) : nullptr;
}
