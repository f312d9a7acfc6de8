#pragma once

#include <vector>

#include "GameClass/DefineModule/CmdHandleDelegate.h"

/// Who lives where on the world map, and the moves of the own city.
class WorldMapNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::WorldMap;
  WorldMapNetModule() : CmdHandleDelegate(kModuleID) {}

  // These cover the screen until the answer.

  /// Has the relocation dialog filled with a free cell.
  void CTS_RequestRandomPos();
  /// Moves the city to this cell, for one item 24103.
  void CTS_SetPlayerAtPos(int x, int y);
  /// Moves the city to a random free cell, for one item 24102.
  void CTS_ReqRandomSetPlayerPos();
  /// Moves the camera to the player's city.
  void TransCameraByPlayerID(int playerId);

  /// The players of one block, in the background.
  void CTS_RequestPlayersPos(int bx, int by);

  void cmdHandle(CommandMessage* message) override;

 private:
  void STC_ReqRandomPosBack(CommandMessage* message);
  void STC_SetPlayerAtPosBack(CommandMessage* message);
  void STC_ReqRandomSetPlayerPosBack(CommandMessage* message);
  void STC_ReqPlayersPosBack(CommandMessage* message);
  void TransCameraByPlayerIDBack(CommandMessage* message);
  /// Reads the answer to a relocation, which takes one of the item.
  void relocated(CommandMessage* message, int item, const char* done, const char* refused);

  int searchedPlayer_ = 0;
};
