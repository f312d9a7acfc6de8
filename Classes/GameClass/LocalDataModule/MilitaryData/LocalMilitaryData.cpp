/*
 * Picks out monsters by type and adds rows to the two property tables, checking that each key is
 * new.
 */
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"

#include "engine/base/Log.h"

// The pointers lead into `monsters_`, so they can't be used after DeleteArmyData. What the vector
// already holds stays.
void LocalMilitaryData::GetArmyListFromType(int type, std::vector<const ArmyDataClass*>& monsters) const {
  for (const auto& [id, monster] : monsters_)
    if (monster.GetArmyType() == type) monsters.push_back(&monster);
}

void LocalMilitaryData::AddProperty(const BuildKey& key, PropertyMap values) {
  ENG_CHECK(values_.try_emplace(key, std::move(values)).second, "Key重复了!!!mMap_BuildList 插入失败");
}

void LocalMilitaryData::addConteraction(const BuildKey& key, PropertyMap factors) {
  ENG_CHECK(factors_.try_emplace(key, std::move(factors)).second,
            "Key重复了!!! mMap_ConteractionList 插入失败");
}
