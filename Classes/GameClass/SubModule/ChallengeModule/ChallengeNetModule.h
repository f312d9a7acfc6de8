#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Keeps the tower in step with the server.
class ChallengeNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Challenge;
  ChallengeNetModule() : CmdHandleDelegate(kModuleID) {}

  void CTS_EnterChallenge();
  /// As the data module has it.
  void CTS_SetAutoChallenge();
  void CTS_GiveupCurChallenge();
  /// With the armies that are deployed.
  void CTS_BeginChallenge();
  void CTS_ChooseLevel();

  void cmdHandle(CommandMessage* message) override;

 private:
  void STC_EnterChallengeBack(CommandMessage* message);
  void STC_SetAutoChallengeBack(CommandMessage* message);
  void STC_GiveupCurChallengeBack(CommandMessage* message);
  void STC_BeginChallengeBack(CommandMessage* message);
  void STC_ChallengeResultBack(CommandMessage* message);
};
