/*
 * Fills the lord module from three tables and hands the relations of a fourth to LocalDataManage.
 * Talents and levels share one map: the former stand under {id, 0}, the latter under {LordTable,
 * level}, so column 0 is the id in one table and the level in the other.
 */
#include "GameClass/LocalDataModule/LordData/LocalLordDBOperator.h"

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/LordData/LocalLordData.h"

using namespace Property;

namespace {

/// A list text's longest part that fits.
std::string cutAtComma(std::string text, size_t bytes) {
  if (text.size() > bytes) {
    // A comma right at `bytes` still counts, as the part before it just fits. With 8 bytes
    // "2,5251,5202" becomes "2,5251"; its count stays 2, which countedItems tolerates.
    const size_t comma = text.rfind(',', bytes);
    text.resize(comma == text.npos ? bytes : comma);
  }
  return text;
}

}  // namespace

void LocalLordDBOperator::InitModule() {
  data_ = localData<LocalLordData>();
  InitCountryClass();
  InitPeopleInitData();
  InitPeerageData();
  initGameIDProperty();
}

void LocalLordDBOperator::InitCountryClass() {
  readTable(
      {"L_CountryClass", 1, {{1, Attack}, {2, Defence}, {3, Intelligence}, {4, Stamina}, {5, FreePoints}}},
      [this](const TableRow& row) {
        data_->AddProperty({row.number(0), 0}, row.values());
      });
}

void LocalLordDBOperator::InitPeopleInitData() {
  readTable({"L_PeopleInitData",
             1,
             {{1, NextLevelExperience}, {2, Command}, {3, Marches}, {4, TroopCap}, {5, ActionPointCap}}},
            [this](const TableRow& row) {
              data_->AddProperty({LordTable, row.number(0)}, row.values());
            });
}

void LocalLordDBOperator::InitPeerageData() {
  // No columns are declared, as those serve only values() and limits(); the cells are read
  // directly.
  readTable({"L_PeerageInfo", 1}, [this](const TableRow& row) {
    data_->AddPeerageDataNode({row.number(0), row.number(1)});
  });
}

void LocalLordDBOperator::initGameIDProperty() {
  constexpr size_t kLongest = 31;
  // Column 0 is a list text, yet it passes as a key because only its beginning has to be a number.
  readTable({"L_GameIDProperty", 1}, [](const TableRow& row) {
    LocalDataManage::SharedIntance()->InitGameIDRelate(
        {cutAtComma(row.text(0), kLongest), cutAtComma(row.text(1), kLongest)});
  });
}
