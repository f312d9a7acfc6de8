#include "GameLayer/LayerModule/ExpeditionLayer/Targets.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/AllianceData/LocalAllianceData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/Rules/MarchRules.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"

int TimeWithBonuses(int distance) {
  int minutes;
  playerData<VIPManager>()->GetVipBonusData(VIP_March, minutes);
  return MarchRules::withStamina(playerData<LordDataManage>()->GetModuleDoubleProList(),
                                 MarchRules::withVip(distance, minutes));
}

TravelTime TimeToMonster(int monster) {
  const int distance = localData<LocalMilitaryData>()->GetArmyDataFromID(monster)->GetArmyTime();
  return {distance, TimeWithBonuses(distance)};
}

TravelTime TimeToPlayer(int id) {
  auto* players = playerData<GamePlayerInfoManage>();
  const PlayerInfo *own = players->GetOwnInfo(), *player = players->GetPlayInfo(id);
  if (!own || !player) return {};
  const eng::Vec2 from(own->cellX, own->cellY), to(player->cellX, player->cellY);
  const auto& lord = playerData<LordDataManage>()->GetModuleDoubleProList();
  return {ConsumeTimeBetweenTwoPoints(from, to),
          MarchRules::withStamina(lord, MarchRules::seconds(lord, from, to))};
}

std::string TargetName(int id) {
  if (localData<LocalMilitaryData>()->GetArmyDataFromID(id))
    return LocalDataManage::SharedIntance()->GetPropertyName(id, "Monster");
  const PlayerInfo* player = playerData<GamePlayerInfoManage>()->GetPlayInfo(id);
  return player && !player->placeOnly ? player->nickname : "m" + std::to_string(id);
}

const char* StateRefusal(int state, const std::array<const char*, 3>& texts) {
  if (state == 0) return nullptr;
  return state >= 1 && state <= 3 ? texts[size_t(state - 1)] : "";
}

int HelpLimit() {
  AllianceInfo own;
  AllianceInfoDataManage::GetIntance()->GetAInfo(own);
  return localData<LocalAllianceData>()->getALevelDataOne(own.level).helpLimit;
}
