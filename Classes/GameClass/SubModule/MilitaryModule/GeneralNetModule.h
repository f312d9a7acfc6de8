#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/Rules/BattleReport.h"

/// What the server tells unasked about battles, marches, support and exile.
class GeneralNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::GeneralPush;
  GeneralNetModule() : CmdHandleDelegate(kModuleID) {}

  /// The player has a place again.
  void CTS_ResetCityStatus();
  /// Ends an exile: the city gets a random new place.
  void movecitysure();

  void cmdHandle(CommandMessage* message) override;

 private:
  void STC_ReportBattleResultBack(CommandMessage* message);
  void STC_ArmyReachHomeBack(CommandMessage* message);
  void STC_AllianceFriendCallBackDispatch(CommandMessage* message);
  void STC_AllianceFriendDemobPlayerDispatch(CommandMessage* message);
  void STC_AllianceRemovePlayer(CommandMessage* message);
  void STC_AllianceFriendDispatchReach(CommandMessage* message);
  void STC_AllianceFriendSendDispatch(CommandMessage* message);
  void STC_RemovePlayerBattleRelation(CommandMessage* message);
  void STC_PlayerIntoRoveStatus(CommandMessage* message);
  void STC_ResetPlayerCityStatusBack(CommandMessage* message);

  void hasAttacked(const BattleReport& report);
  void wasAttacked(const BattleReport& report);
};
