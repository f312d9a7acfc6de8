/*
 * Chooses by id where a name or description is looked up, and which colour an equipment's name
 * gets. Gems have their own texts; the other ids go to the dictionary that dictionaryOf picks.
 */
#include "GameClass/LocalDataModule/GoodsTexts.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameFunction.h"

/// The dictionary that holds an id's texts.
static const char* dictionaryOf(int id) {
  // This range is tested first, so its ids are not split into quality and slot.
  if (id >= 1000 && id <= 5998) return "GameIDName";
  int quality, slot;
  SplitEquitmentID(id, quality, slot);
  return quality >= 6 ? "EquipDescribe" : "Tools";
}

std::string GetGoodsName(int id) {
  auto* texts = LocalDataManage::SharedIntance();
  return GoodsRules::isGem(id) ? texts->GetGemName(id) : texts->GetPropertyName(id, dictionaryOf(id));
}

std::string GetGoodsDescribe(int id) {
  auto* texts = LocalDataManage::SharedIntance();
  return GoodsRules::isGem(id) ? texts->GetGemDescribe(id) : texts->GetPropertyDescribe(id, dictionaryOf(id));
}

eng::Color GetEquipNameColor(int equipmentID) {
  int quality, slot;
  SplitEquitmentID(equipmentID, quality, slot);
  // Quality 6 already uses the equipment dictionary but still gets the default green.
  switch (quality) {
    case 7:
      return {73, 140, 232};
    case 8:
      return {212, 40, 249};
    case 9:
      return {240, 124, 0};
    default:
      return {0, 200, 0};
  }
}
