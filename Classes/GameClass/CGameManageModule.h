#pragma once

#include "SingleInstance.h"
#include "engine/base/Object.h"

/// The top of the game: starts every manager, runs the timed loops and changes the scenes.
class CGameManageModule : public eng::Object {
 public:
  static CGameManageModule* SharedIntance() { return SingleInstance<CGameManageModule>::get(); }
  static void DestoryIntance() { SingleInstance<CGameManageModule>::destroy(); }

  /// The player's tick, once a second.
  void StartMainLoop();
  void StopMainLoop();
  /// The player's data has arrived.
  void RequestDataBack() { StartMainLoop(); }

 private:
  void mainLoop();
};
