#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// The player's place on the world map.
class WorldMapNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::WorldMap;
  WorldMapNetModule() : CmdHandleDelegate(kModuleID) {}

  /// Moves the city to a random free cell, for one item 24102.
  void CTS_ReqRandomSetPlayerPos();

  void cmdHandle(CommandMessage* message) override;

 private:
  void STC_ReqRandomSetPlayerPosBack(CommandMessage* message);
};
