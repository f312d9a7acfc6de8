#include "GameClass/SubModule/MilitaryModule/GeneralNetModule.h"

#include <algorithm>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/DefineModule/Screens.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/GoodsTexts.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/ChatModule/PlayerChatControl.h"
#include "GameClass/SubModule/MilitaryModule/ArmyMessage.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapDataManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

namespace {

void credit(const PrizeGoodStruct& prize) {
  controlModule<TaskDataProvideModule>()->Obtain(prize.id, prize.count);
}

/// Everybody hears of a rare piece that the player has taken.
void announce(int equipment, int loser) {
  int quality, slot;
  if (!SplitEquitmentID(equipment, quality, slot) || quality == 6) return;
  auto* players = playerData<GamePlayerInfoManage>();
  const PlayerInfo* own = players->GetPlayInfo(GeneralDataManage::sharedInstance()->GetPlayID());
  const PlayerInfo* other = players->GetPlayInfo(loser);
  const bool monster = localData<LocalMilitaryData>()->GetArmyDataFromID(loser);
  if (!own || (!monster && !other)) return;

  const auto name = [](int id, const char* dictionary) {
    return LocalDataManage::SharedIntance()->GetPropertyName(id, dictionary);
  };
  const auto [red, green, blue] = GetEquipNameColor(equipment);
  std::string text = ChatRules::field(own->nickname) + "," + std::to_string(own->playerId) + ",";
  text += monster ? name(loser, "Monster") : ChatRules::field(other->nickname) + "," + std::to_string(loser);
  text += "," + name(equipment, "EquipDescribe");
  for (const int number : {equipment, int(red), int(green), int(blue)}) text += "," + std::to_string(number);
  controlModule<PlayerChatControl>()->SendSystemMessage(text, monster ? NewsMonsterLoot : NewsPlayerLoot);
}

void addToCity(int property, int amount) {
  playerData<PlayerSceneData>()->SetModuleProperty(OperateAdd, property, amount);
}

void setInCity(int property, int value) {
  playerData<PlayerSceneData>()->SetModuleProperty(OperateSet, property, value);
}

}  // namespace

// Battles

void GeneralNetModule::STC_ReportBattleResultBack(CommandMessage* message) {
  const BattleReport report = readBattleReport(message);
  if (message->CheckError()) return;
  for (const CBattleResult& ally : report.allies) {
    ArmyRules::ByClass left;
    for (size_t i = 0; i < left.size(); ++i) left[i] = std::max(ally.counts[i] - ally.losses[i], 0);
    playerData<BattleDataManage>()->SetAllyGarrisonArmyCount(ally.playerID, left);
  }
  const bool own = report.attacker.playerID == GeneralDataManage::sharedInstance()->GetPlayID();
  own ? hasAttacked(report) : wasAttacked(report);
  showBattleReport(report);
}

void GeneralNetModule::hasAttacked(const BattleReport& report) {
  const CBattleResult& own = report.attacker;
  const GameDate begin(report.begin);
  if (!own.won) return playerData<BattleDataManage>()->DeleteBattle(report.target, begin);
  playerData<BattleDataManage>()->SetBattleBack(report.target, begin);
  for (const PrizeGoodStruct& prize : own.prizes) {
    credit(prize);
    if (prize.type == PrizeKind::Equipment) announce(prize.id, report.defender.playerID);
  }
  auto* ledger = controlModule<TaskDataProvideModule>();
  ledger->ObtainResource(Property::Experience, own.experience);
  ledger->ObtainResource(Property::Magicka, own.magicka);
  ledger->ObtainResource(Property::Gold, own.gold);
}

void GeneralNetModule::wasAttacked(const BattleReport& report) {
  const CBattleResult& own = report.defender;
  auto* army = playerData<MilitaryAffairsManager>();
  for (size_t i = 0; i < own.losses.size(); ++i) {
    const int soldier = Property::FirstSoldier + int(i);
    army->AddArmsPower(soldier, -own.losses[i], ArmsAtHome, OperateAdd);
    own.won ? army->AddArmsPower(soldier, -own.losses[i], ArmsOnWall, OperateAdd)
            : army->AddArmsPower(soldier, 0, ArmsOnWall, OperateSet);
  }
  if (own.won) {
    for (size_t i = 0; i < own.defencesLost.size(); ++i) {
      addToCity(Property::Traps + int(i), -own.defencesLost[i]);
      addToCity(Property::WallDefences, -own.defencesLost[i]);
    }
    if (!own.prizes.empty()) credit(own.prizes.front());
  } else {
    for (int defence = Property::WallDefences; defence <= Property::Cannons; ++defence) setInCity(defence, 0);
    addToCity(Property::DamagedGlory, own.gloryLost);
    addToCity(Property::Magicka, -own.magicka);
    addToCity(Property::Gold, -own.gold);
  }
  setInCity(Property::WallEndurance, own.wallAfter);

  // Who was challenged begins the war with his first strike.
  const int attacker = report.attacker.playerID;
  auto* relations = playerData<PlayMilitaryRelation>();
  if (relations->CheckPlayInBeginBattle(attacker)) {
    relations->DeleteFromBeginBattle(attacker);
    relations->AddBattle(attacker);
  }
}

void GeneralNetModule::STC_ArmyReachHomeBack(CommandMessage* message) {
  const int target = message->ReadInt();
  const GameDate begin = readDate(message);
  ArmyRules::ByClass survivors;
  for (int& count : survivors) count = message->ReadCount();
  if (message->CheckError()) return;
  for (size_t i = 0; i < survivors.size(); ++i)
    playerData<MilitaryAffairsManager>()->AddArmsPower(Property::FirstSoldier + int(i), survivors[i],
                                                       ArmsAtHome, OperateAdd);
  playerData<BattleDataManage>()->DeleteBattle(target, begin);
  post("ARMY_REACH_HOME_BACK");
}

// Support

void GeneralNetModule::STC_AllianceFriendCallBackDispatch(CommandMessage* message) {
  const int ally = message->ReadInt();
  if (!message->CheckError()) playerData<BattleDataManage>()->RemoveAllyDispatch(ally);
}

void GeneralNetModule::STC_AllianceFriendDemobPlayerDispatch(CommandMessage* message) {
  const int host = message->ReadInt();
  const GameDate time = readDate(message);
  BattleInfo* march = playerData<BattleDataManage>()->GetAllySupportBattle(host);
  if (message->CheckError() || !march) return;
  march->SetBeginTime(BattleReturning, time);
  march->ResetLeftTime();
}

void GeneralNetModule::STC_AllianceFriendDispatchReach(CommandMessage* message) {
  const int host = message->ReadInt();
  const GameDate time = readDate(message);
  BattleInfo* march = playerData<BattleDataManage>()->GetAllySupportBattle(host);
  if (!message->CheckError() && march) march->SetBeginTime(BattleStationed, time);
}

void GeneralNetModule::STC_AllianceRemovePlayer(CommandMessage*) {
  auto* battles = playerData<BattleDataManage>();
  for (int i = 0; BattleInfo* march = battles->GetBattleInfo(i); ++i)
    if (march->GetAttackType() == BattleSupport) march->TurnBack();
  battles->ClearAllyDispatchList();
}

void GeneralNetModule::STC_AllianceFriendSendDispatch(CommandMessage* message) {
  const int ally = message->ReadInt();
  const GameDate begin = readDate(message);
  const int seconds = message->ReadCount();
  BattleInfo army(BattleSupport, ally, seconds, begin, BattleGoing);
  army.SetDistanceTime(seconds);
  army.SetArmy(readPlayerArmy(message));
  if (!message->CheckError()) playerData<BattleDataManage>()->AddAllyDispatchFromDB(army);
}

// Wars and exile

void GeneralNetModule::STC_RemovePlayerBattleRelation(CommandMessage* message) {
  const int player = message->ReadInt();
  if (message->CheckError()) return;
  auto* relations = playerData<PlayMilitaryRelation>();
  relations->DeleteFromBeginBattle(player);
  relations->DeleteFromBattle(player);
  relations->DeletePassivityBattle(player);
}

void GeneralNetModule::STC_PlayerIntoRoveStatus(CommandMessage*) {
  setInCity(Property::CityState, CityRules::Exiled);
  playerData<WorldMapDataManage>()->ResetPlayerPosition(-1, -1);
  AlertAsk(LocalizedString("您的城池已被攻破，是否迁城？"), call(this, &GeneralNetModule::movecitysure));
}

void GeneralNetModule::movecitysure() {
  netModule<WorldMapNetModule>()->CTS_ReqRandomSetPlayerPos();
  CTS_ResetCityStatus();
}

void GeneralNetModule::CTS_ResetCityStatus() {
  send(request(0x100e, 50));
}

void GeneralNetModule::STC_ResetPlayerCityStatusBack(CommandMessage*) {
  setInCity(Property::CityState, CityRules::Unprotected);
}

void GeneralNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<GeneralNetModule> kReplies[] = {
      {0x100e, 20, &GeneralNetModule::STC_ReportBattleResultBack},
      {0x100e, 25, &GeneralNetModule::STC_ArmyReachHomeBack},
      {0x100e, 37, &GeneralNetModule::STC_AllianceFriendCallBackDispatch},
      {0x100e, 38, &GeneralNetModule::STC_AllianceFriendDemobPlayerDispatch},
      {0x100e, 39, &GeneralNetModule::STC_AllianceRemovePlayer},
      {0x100e, 40, &GeneralNetModule::STC_AllianceFriendDispatchReach},
      {0x100e, 41, &GeneralNetModule::STC_AllianceFriendSendDispatch},
      {0x100e, 48, &GeneralNetModule::STC_RemovePlayerBattleRelation},
      {0x100e, 49, &GeneralNetModule::STC_PlayerIntoRoveStatus},
      {0x100e, 51, &GeneralNetModule::STC_ResetPlayerCityStatusBack},
  };
  parseReply(this, kReplies, message);
}
