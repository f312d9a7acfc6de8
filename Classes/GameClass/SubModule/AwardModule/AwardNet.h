#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Claims the gifts for lord levels and recharged diamonds, and draws the daily prizes. What the player gets
/// is credited here.
class AwardNet : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Award;
  AwardNet() : CmdHandleDelegate(kModuleID) {}

  void CTS_RequestAwardInfo();
  void CTS_GainLevelReward(int index);
  void CTS_GainRechargeReward(int index);
  /// For a city that has just loaded: the answer opens the draw.
  void CTS_RequestContinueLoginDays();
  /// The same for a day that begins while the player plays; nothing opens.
  void CTS_RequestNewDay();
  /// "EVERYDAY_AWARD" tells that the answer is there.
  void CTS_RequestEverydayAward();
  void cmdHandle(CommandMessage* message) override;

 private:
  void STC_RequestAwardInfoBack(CommandMessage* message);
  void STC_GainLevelRewardBack(CommandMessage* message);
  void STC_GainRechargeRewardBack(CommandMessage* message);
  void STC_RequestContinueLoginDaysBack(CommandMessage* message);
  void STC_RequestEverydayAwardBack(CommandMessage* message);
  void STC_Recharged(CommandMessage* message);

  bool opensDraw_ = false;
};
