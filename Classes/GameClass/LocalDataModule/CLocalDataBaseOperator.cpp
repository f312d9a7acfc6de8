#include "GameClass/LocalDataModule/CLocalDataBaseOperator.h"

#include <filesystem>

#include "GameClass/LocalDataModule/AllianceData/LocalAllianceDBOperator.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildDBOperator.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipDBOperator.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsDBOperator.h"
#include "GameClass/LocalDataModule/LordData/LocalLordDBOperator.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryDBOperator.h"
#include "GameClass/LocalDataModule/MoreMoneyData/LocalMoreMoneyDBOperator.h"
#include "GameClass/LocalDataModule/PlayerKillData/LocalPlayerKillDBOperator.h"
#include "GameClass/LocalDataModule/QuestData/LocalQuestDBOperator.h"
#include "GameClass/LocalDataModule/RewardData/LocalRewardDBOperator.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicDBOperator.h"
#include "GameClass/LocalDataModule/VipData/LocalVipDBOperator.h"
#include "GameConfig.h"
#include "PlayerFiles.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

using namespace eng;

namespace {

/// An archive in the writable folder that can't be unpacked gives way to the one that the game came with.
bool unpackTables() {
  const auto unpack = [](bool anew) {
    const std::string archive = files::copyFileToWriteablePath("csv.zip", anew);
    return files::extract(archive, GameConfig::shared().archivePassword(), kPlayerFiles);
  };
  return unpack(false) || unpack(true);
}

}  // namespace

bool CLocalDataBaseOperator::InitModule() {
  const bool unpacked = unpackTables();
  if (unpacked) {
    LocalLordDBOperator().InitModule();
    LocalEquipDBOperator().InitModule();
    LocalGoodsDBOperator().InitModule();
    LocalBuildDBOperator().queryCSV();
    LocalQuestDBOperator().InitModule();
    LocalTechnicDBOperator().queryCSV();
    LocalPlayerKillDBOperator().InitModule();
    LocalMoreMoneyDBOperator().InitModule();
    LocalVipDBOperator().InitModule();
    LocalMilitaryDBOperator().queryCSV();
    LocalAllianceDBOperator().queryCSV();
    LocalRewardDBOperator().InitModule();
  } else {
    log("解压csv失败");
  }
  removeCsv();
  return unpacked;
}

void CLocalDataBaseOperator::removeCsv() {
  std::error_code error;
  std::filesystem::directory_iterator folder(files::writablePath() + "csv", error);
  if (error) log("打开目录失败");
  for (const auto& entry : folder)
    if (!entry.is_directory(error)) std::filesystem::remove(entry.path(), error);
}
