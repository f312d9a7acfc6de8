#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"

#include "FormatText.h"
#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/PlayerKillData/LocalPlayerKillData.h"
#include "GameClass/Rules/MarchRules.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/ArmyMessage.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"

using ArmyRules::Troops;

namespace {

constexpr int kArmyGroup = 0x100e;

/// A request to an ally begins with the player's alliance.
std::tuple<i32, i32> allied(int ally) {
  AllianceInfo alliance;
  AllianceInfoDataManage::GetIntance()->GetAInfo(alliance);
  return {i32(alliance.id), ally};
}

List<u8, std::tuple<u16, i32>> fieldsOf(const Troops& troops) {
  return {troops.begin(), troops.end()};
}

Troops readArmy(CommandMessage* message) {
  Troops troops;
  for (const auto& [soldier, count] : message->ReadList(message->ReadByte(), [message] {
         const int soldier = message->ReadUShort();
         return std::pair(soldier, message->ReadCount());
       }))
    if (soldier >= Property::FirstSoldier && soldier <= Property::LastSoldier) troops[soldier] = count;
  return troops;
}

struct War {
  int player;
  GameDate begin;
};
std::vector<War> readWars(CommandMessage* message, int count) {
  return message->ReadList(count, [message] {
    const int player = message->ReadInt();
    return War{player, readDate(message)};
  });
}

std::vector<int> readPlayers(CommandMessage* message, int count) {
  return message->ReadList(count, [message] { return message->ReadInt(); });
}

void replaceDeclared(const std::vector<War>& wars) {
  auto* relations = playerData<PlayMilitaryRelation>();
  relations->ClearBeginBattleList();
  for (const auto& [player, begin] : wars)
    relations->InitBeginBattleTimeFromDB(player, {begin, CBattleTimeClass::kDeclaration});
}

void replaceWars(const std::vector<War>& wars) {
  auto* relations = playerData<PlayMilitaryRelation>();
  relations->ClearBattleList();
  for (const auto& [player, begin] : wars)
    relations->InitBattleTimeFromDB(player, {begin, CBattleTimeClass::kWar});
}

}  // namespace

// Soldiers

void BarbackNetModule::PromoteArmslevelcount(const Troops& trained) {
  ask(kArmyGroup, 1, fieldsOf(trained));
}

void BarbackNetModule::PromoteArmsBack(CommandMessage* message) {
  const bool trained = message->ReadByte() == 1;
  const int magicka = message->ReadCount();
  message->ReadInt();
  const Troops added = readArmy(message);
  const int recruits = message->ReadCount();
  if (trained && !message->CheckError()) {
    auto* army = playerData<MilitaryAffairsManager>();
    for (const auto& [soldier, count] : added) army->AddArmsPower(soldier, count, ArmsAtHome, OperateAdd);
    army->ComsumeStuff(magicka);
    playerData<PlayerSceneData>()->SetModuleProperty(OperateAdd, Property::Recruits, -recruits);
    playWAV("Sound/train_sound.wav");
  } else {
    tell("士兵进阶失败");
  }
  post("MAKE_SOLDER_PROMOTE_ARMS_BACK");
}

void BarbackNetModule::Garrison(const Troops& onWall) {
  ask(kArmyGroup, 3, fieldsOf(onWall));
}

void BarbackNetModule::GarrisonBack(CommandMessage* message) {
  const bool done = message->ReadByte() == 1;
  const Troops onWall = readArmy(message);
  if (!done || message->CheckError()) return tell("驻军失败");
  for (const auto& [soldier, count] : onWall)
    playerData<MilitaryAffairsManager>()->AddArmsPower(soldier, count, ArmsOnWall, OperateSet);
  tell("驻军成功");
}

// Wars and bookmarks

void BarbackNetModule::CTS_ReqPlayerList(int kind) {
  ask(kArmyGroup, 5, u8(kind));
}

void BarbackNetModule::STC_ReqPlayerListBack(CommandMessage* message) {
  const int kind = message->ReadByte(), count = message->ReadInt();
  auto* relations = playerData<PlayMilitaryRelation>();
  if (kind == 0) {
    const auto enemies = message->ReadList(count, [message] {
      const int player = message->ReadInt();
      return std::pair(player, message->ReadCount());
    });
    if (message->CheckError()) return;
    relations->ClearEnemyList();
    for (const auto& [player, value] : enemies) relations->AddEnemyPlayer(player, value);
  } else if (kind == 2 || kind == 3) {
    const std::vector<War> wars = readWars(message, count);
    if (message->CheckError()) return;
    kind == 2 ? replaceDeclared(wars) : replaceWars(wars);
  } else {
    const std::vector<int> players = readPlayers(message, count);
    if (message->CheckError()) return;
    relations->ClearCollectionList();
    for (const int player : players) relations->AddCollectionPlayer(player);
  }
}

void BarbackNetModule::CTS_DelPlayerFromListPlayerID(int kind, int player) {
  ask(kArmyGroup, 7, u8(kind), i32(player));
}

void BarbackNetModule::STC_DelPlayerFromListBack(CommandMessage* message) {
  const bool deleted = message->ReadByte() == 1;
  const int kind = message->ReadByte(), player = message->ReadInt();
  if (!deleted || message->CheckError()) return tell("删除玩家失败");
  if (kind == 0) playerData<PlayMilitaryRelation>()->DeleteEnemyInfo(player);
  if (kind == 1) playerData<PlayMilitaryRelation>()->DeleteCollection(player);
}

void BarbackNetModule::CTS_StoragePlayer(int player) {
  ask(kArmyGroup, 9, i32(player));
}

void BarbackNetModule::STC_StoragePlayerBack(CommandMessage* message) {
  if (message->ReadByte() != 1)
    return tell(message->ReadByte() == 1 ? "收藏失败，已达到最大限制。" : "收藏某一玩家指令返回失败。");
  const int player = message->ReadInt();
  if (message->CheckError()) return;
  playerData<PlayMilitaryRelation>()->AddCollectionPlayer(player);
  tell("收藏玩家成功。");
}

void BarbackNetModule::CTS_DeclareWar(int player) {
  ask(kArmyGroup, 11, i32(player));
}

void BarbackNetModule::STC_DeclareWarBack(CommandMessage* message) {
  const bool declared = message->ReadByte() == 1;
  const int player = message->ReadInt();
  if (!declared || message->CheckError()) return tell("对方玩家可能使用免战牌或者还在新手保护期间,宣战失败");
  playerData<PlayMilitaryRelation>()->AddBeginBattle(player);
  tell("宣战成功,宣战计时结束后可以攻打该玩家");
}

void BarbackNetModule::CTS_RequestAllBattleRelationList(int kind) {
  send(kArmyGroup, 42, u8(kind));
}

void BarbackNetModule::STC_RequestAllBattleRelationList(CommandMessage* message) {
  const int kind = message->ReadByte();
  std::vector<War> declared;
  if (kind != 1) declared = readWars(message, message->ReadShort());
  const std::vector<War> wars = readWars(message, message->ReadShort());
  std::vector<int> passive;
  if (kind != 0) passive = readPlayers(message, message->ReadShort());
  if (message->CheckError()) return;
  auto* relations = playerData<PlayMilitaryRelation>();
  if (kind != 1) replaceDeclared(declared);
  replaceWars(wars);
  if (kind != 0) {
    relations->ClearAllPassivityBattle();
    for (const int player : passive) relations->AddPassivityBattle(player);
  }
}

// Marches

void BarbackNetModule::CTS_Campaign_BPlayerID_Army_LeftTime(int type, int target, const Troops& troops,
                                                            int seconds) {
  int minutes;
  playerData<VIPManager>()->GetVipBonusData(VIP_March, minutes);
  if (type == BattleMonster) seconds = MarchRules::withVip(seconds, minutes);
  marching_ = ArmyRules::byClass(troops);
  ask(kArmyGroup, 13, u8(type), i32(target), fieldsOf(troops), i32(seconds));
}

void BarbackNetModule::setOut(int type, int other, int seconds, const GameDate& begin) {
  BattleInfo march(type, other, seconds, begin, BattleGoing);
  march.SetArmy({{}, marching_});
  if (type == BattleSupport) march.SetDistanceTime(seconds);
  playerData<BattleDataManage>()->AddNewBattleFromDB(march);
  playerData<MilitaryAffairsManager>()->SendOut(marching_);
  controlModule<TaskDataProvideModule>()->UseResource(Property::ActionPoints, 1);
  playWAV("Sound/expedition.wav");
}

void BarbackNetModule::STC_CampaignBack(CommandMessage* message) {
  const bool marches = message->ReadByte() == 1;
  const int target = message->ReadInt(), type = message->ReadByte();
  const GameDate begin = readDate(message);
  const int seconds = message->ReadCount();
  if (!marches || message->CheckError()) return tellInPassing("出征失败！");
  setOut(type, target, seconds, begin);
  tellInPassing("部队已经出发前往目的地!");
  post("EXPEDITION_SUCCESS");
}

void BarbackNetModule::CTS_ReqCampaignList() {
  ask(kArmyGroup, 16);
}

void BarbackNetModule::STC_ReqCampaignListBack(CommandMessage* message) {
  const auto marches = message->ReadList(message->ReadShort(), [message] {
    const int target = message->ReadInt(), type = message->ReadByte(), state = message->ReadByte();
    const GameDate begin = readDate(message);
    BattleInfo march(type, target, message->ReadCount(), begin, state);
    march.SetDistanceTime(message->ReadCount());
    return march;
  });
  if (message->CheckError()) return;
  playerData<BattleDataManage>()->ClearBattleList();
  for (const BattleInfo& march : marches) playerData<BattleDataManage>()->AddNewBattleFromDB(march);
  post("REQUEST_CAMPAIGN_LIST_BACK");
}

void BarbackNetModule::CTS_ReqBeCampaignList() {
  ask(kArmyGroup, 18);
}

void BarbackNetModule::STC_ReqBeCampaignListBack(CommandMessage* message) {
  const auto attacks = message->ReadList(message->ReadShort(), [message] {
    const int attacker = message->ReadInt(), type = message->ReadByte(), state = message->ReadByte();
    const GameDate begin = readDate(message);
    return BattleInfo(type, attacker, message->ReadCount(), begin, state);
  });
  if (message->CheckError()) return;
  playerData<BattleDataManage>()->ClearPassiveList();
  for (const BattleInfo& attack : attacks) playerData<BattleDataManage>()->AddNewPassiveBattleFromDB(attack);
}

void BarbackNetModule::CTS_ReCallCampainer_attackID(const std::string& begin, int target) {
  ask(kArmyGroup, 21, begin, i32(target));
}

void BarbackNetModule::STC_ReCallCampaignerBack(CommandMessage* message) {
  const bool returns = message->ReadByte() == 1;
  const GameDate begin = readDate(message);
  const int target = message->ReadInt();
  if (!returns || message->CheckError()) return tell("召回出征部队失败！");
  playerData<BattleDataManage>()->RecallCaipaigner(target, begin);
  post("REQUEST_BE_CAMPAIGNER_BACK");
}

// Support

void BarbackNetModule::CTS_SendDispatch_LeftTime_Army(int ally, int seconds, const Troops& troops) {
  marching_ = ArmyRules::byClass(troops);
  List<u8, std::tuple<i32, u8, i32, i32, i32>> soldiers;
  const auto* army = playerData<MilitaryAffairsManager>();
  for (size_t i = 0; i < marching_.size(); ++i) {
    const int soldier = Property::FirstSoldier + int(i);
    const auto value = [&](int property) { return i32(army->AllPowerTogether(property, soldier)); };
    soldiers.emplace_back(marching_[i], u8(army->GetCurArmClassLevel(soldier)), value(Property::Attack),
                          value(Property::Defence), value(Property::Life));
  }
  ask(kArmyGroup, 26, allied(ally), soldiers, i32(seconds));
}

void BarbackNetModule::STC_SenderDispatchBack(CommandMessage* message) {
  const bool marches = message->ReadByte() == 1;
  const int ally = message->ReadInt(), seconds = message->ReadCount();
  const GameDate begin = readDate(message);
  if (!marches || message->CheckError()) return tell("派遣支援部队失败！");
  setOut(BattleSupport, ally, seconds, begin);
  AlertTell(LocalizedFormat("支援成功,%s后到达该玩家", "", {ConvertSecondToTime(seconds)}));
  post("SEND_DISPATCH_BACK");
}

void BarbackNetModule::CTS_CallBackDispatch(int ally) {
  ask(kArmyGroup, 28, allied(ally));
}

void BarbackNetModule::STC_CallBackDispatchBack(CommandMessage* message) {
  const bool returns = message->ReadByte() == 1;
  BattleInfo* march = playerData<BattleDataManage>()->GetAllySupportBattle(message->ReadInt());
  if (!returns || message->CheckError() || !march) return tell("召回支援部队失败！");
  march->TurnBack();
  post("CALL_BACK_DISPATCH_BACK");
}

void BarbackNetModule::CTS_RemoveFriendDispatch(int owner) {
  ask(kArmyGroup, 30, allied(owner));
}

void BarbackNetModule::STC_RemoveFriendDispatchBack(CommandMessage* message) {
  const int owner = message->ReadInt();
  if (message->CheckError()) return;
  playerData<BattleDataManage>()->RemoveAllyDispatch(owner);
}

void BarbackNetModule::CTS_RequestAllyDispatchInfo() {
  ask(kArmyGroup, 35);
}

void BarbackNetModule::STC_RequestAllyDispatchInfoBack(CommandMessage* message) {
  const auto armies = message->ReadList(message->ReadByte(), [message] {
    const int owner = message->ReadInt(), state = message->ReadByte();
    const GameDate begin = readDate(message);
    BattleInfo army(BattleSupport, owner, message->ReadCount(), begin, state);
    army.SetArmy(readPlayerArmy(message));
    return army;
  });
  if (message->CheckError()) return;
  playerData<BattleDataManage>()->ClearAllyDispatchList();
  for (const BattleInfo& army : armies) playerData<BattleDataManage>()->AddAllyDispatchFromDB(army);
}

// Honour exchange

void BarbackNetModule::CTS_ReqHonorList() {
  ask(kArmyGroup, 52);
}

void BarbackNetModule::STC_ReqHonorListBack(CommandMessage* message) {
  const auto offers = message->ReadList(message->ReadShort(), [message] {
    const int exchangeID = message->ReadShort(), honour = message->ReadCount();
    // Equipment ids are larger than a signed short.
    return HonorInfo{exchangeID, honour, message->ReadUShort()};
  });
  if (message->CheckError()) return;
  localData<LocalPlayerKillData>()->ClearHonorList();
  for (const HonorInfo& offer : offers) localData<LocalPlayerKillData>()->InitHonorList(offer);
}

void BarbackNetModule::CTS_RechargeEquipment(int exchangeID) {
  ask(kArmyGroup, 54, i16(exchangeID));
}

void BarbackNetModule::STC_RechargeEquipmentBack(CommandMessage* message) {
  const bool exchanged = message->ReadByte() == 1;
  const int exchangeID = message->ReadShort();
  if (!exchanged || message->CheckError()) return tell("兑换失败，你的荣誉值不够！");
  const HonorInfo* offer = localData<LocalPlayerKillData>()->GetHonorInfoByID(exchangeID);
  if (!offer) return;
  playerData<LordDataManage>()->SetModuleProperty(OperateAdd, Property::Honour, -offer->honor);
  playerData<StorageDataManage>()->AddEquipFromID(offer->equipID);
}

void BarbackNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<BarbackNetModule> kReplies[] = {
      {kArmyGroup, 2, &BarbackNetModule::PromoteArmsBack, kEndsWait},
      {kArmyGroup, 4, &BarbackNetModule::GarrisonBack, kEndsWait},
      {kArmyGroup, 6, &BarbackNetModule::STC_ReqPlayerListBack, kEndsWait},
      {kArmyGroup, 8, &BarbackNetModule::STC_DelPlayerFromListBack, kEndsWait},
      {kArmyGroup, 10, &BarbackNetModule::STC_StoragePlayerBack, kEndsWait},
      {kArmyGroup, 12, &BarbackNetModule::STC_DeclareWarBack, kEndsWait},
      {kArmyGroup, 14, &BarbackNetModule::STC_CampaignBack, kEndsWait},
      {kArmyGroup, 17, &BarbackNetModule::STC_ReqCampaignListBack, kEndsWait},
      {kArmyGroup, 19, &BarbackNetModule::STC_ReqBeCampaignListBack, kEndsWait},
      {kArmyGroup, 22, &BarbackNetModule::STC_ReCallCampaignerBack, kEndsWait},
      {kArmyGroup, 27, &BarbackNetModule::STC_SenderDispatchBack, kEndsWait},
      {kArmyGroup, 29, &BarbackNetModule::STC_CallBackDispatchBack, kEndsWait},
      {kArmyGroup, 32, &BarbackNetModule::STC_RemoveFriendDispatchBack, kEndsWait},
      {kArmyGroup, 36, &BarbackNetModule::STC_RequestAllyDispatchInfoBack, kEndsWait},
      {kArmyGroup, 43, &BarbackNetModule::STC_RequestAllBattleRelationList, kEndsWait},
      {kArmyGroup, 53, &BarbackNetModule::STC_ReqHonorListBack, kEndsWait},
      {kArmyGroup, 55, &BarbackNetModule::STC_RechargeEquipmentBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}
