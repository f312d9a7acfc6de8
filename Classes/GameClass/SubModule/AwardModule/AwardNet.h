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
  /// The answer opens the draw, unless the day has begun while the player plays.
  void CTS_RequestContinueLoginDays();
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
};
