#pragma once

#include <string>

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/Rules/ArmyRules.h"

class GameDate;

/// The barracks (so "Barback") and all that soldiers do: training, garrison, wars, marches and support, the
/// requests and their answers. Each but the wars' relations covers the screen until its answer.
class BarbackNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Barrack;
  BarbackNetModule() : CmdHandleDelegate(kModuleID) {}

  /// Trains so many recruits to soldiers of each class; their levels are researched.
  void PromoteArmslevelcount(const ArmyRules::Troops& trained);
  /// How many of each class are to stand on the wall.
  void Garrison(const ArmyRules::Troops& onWall);

  /// Enemies, bookmarked players, declared wars, wars: 0 to 3.
  void CTS_ReqPlayerList(int kind);
  /// Enemies and bookmarked players only.
  void CTS_DelPlayerFromListPlayerID(int kind, int player);
  void CTS_StoragePlayer(int player);
  void CTS_DeclareWar(int player);
  /// 0 declared wars and wars, 1 wars and who has declared war on the player, 2 all three.
  void CTS_RequestAllBattleRelationList(int kind);

  /// `type` is a `BattleType`, but not support; `seconds` those of the way.
  void CTS_Campaign_BPlayerID_Army_LeftTime(int type, int target, const ArmyRules::Troops& troops,
                                            int seconds);
  void CTS_ReqCampaignList();
  void CTS_ReqBeCampaignList();
  void CTS_ReCallCampainer_attackID(const std::string& begin, int target);

  /// `seconds` are those of the way.
  void CTS_SendDispatch_LeftTime_Army(int ally, int seconds, const ArmyRules::Troops& troops);
  void CTS_CallBackDispatch(int ally);
  /// An ally's army leaves the player's city.
  void CTS_RemoveFriendDispatch(int owner);
  void CTS_RequestAllyDispatchInfo();

  // The arena's honour buys equipment. The offers are in `LocalPlayerKillData`.
  void CTS_ReqHonorList();
  void CTS_RechargeEquipment(int exchangeID);

  void cmdHandle(CommandMessage* message) override;

 private:
  void PromoteArmsBack(CommandMessage* message);
  void GarrisonBack(CommandMessage* message);
  void STC_ReqPlayerListBack(CommandMessage* message);
  void STC_DelPlayerFromListBack(CommandMessage* message);
  void STC_StoragePlayerBack(CommandMessage* message);
  void STC_DeclareWarBack(CommandMessage* message);
  void STC_RequestAllBattleRelationList(CommandMessage* message);
  void STC_CampaignBack(CommandMessage* message);
  void STC_ReqCampaignListBack(CommandMessage* message);
  void STC_ReqBeCampaignListBack(CommandMessage* message);
  void STC_ReCallCampaignerBack(CommandMessage* message);
  void STC_SenderDispatchBack(CommandMessage* message);
  void STC_CallBackDispatchBack(CommandMessage* message);
  void STC_RemoveFriendDispatchBack(CommandMessage* message);
  void STC_RequestAllyDispatchInfoBack(CommandMessage* message);
  void STC_ReqHonorListBack(CommandMessage* message);
  void STC_RechargeEquipmentBack(CommandMessage* message);

  /// The army asked for sets out: its soldiers leave the city, and the lord has spent an action point.
  void setOut(int type, int other, int seconds, const GameDate& begin);

  ArmyRules::ByClass marching_{};  // in the last request
};
