#pragma once

#include <cstdint>
#include <limits>
#include <utility>

#include "SingleInstance.h"
#include "engine/base/Object.h"

class LoginControl;

/// The top of the game: starts every manager, runs the timed loops, changes the scenes, and leads from a
/// login to the main city.
class CGameManageModule : public eng::Object {
 public:
  static CGameManageModule* SharedIntance() { return SingleInstance<CGameManageModule>::get(); }
  /// Ends all managers with it.
  static void DestoryIntance() { SingleInstance<CGameManageModule>::destroy(); }

  CGameManageModule();
  ~CGameManageModule() override;

  void InitModule();
  /// Opens the login scene.
  void StartGame();
  /// The way on for a player who has lost the server.
  void BackToLogin();
  /// Changes to a `SceneType`. A new player gets the role creation instead of the city.
  void GotoScene(int scene);
  int getCurrentScene() const { return currentScene_; }
  /// True once, for the first city since the game's start.
  bool isFirstCity() { return std::exchange(firstCity_, false); }
  /// Made on first use; it stays for the life of the game.
  LoginControl* GetLoginControl();

  /// All loops but the main loop.
  void StartInitLoop();
  /// The view loop and the network's.
  void StartOtherTimeLoop();
  /// The login control's tick, once a second, also during play: it carries reconnections.
  void StartLoginLoop();
  void StopLoginLoop();
  void LoginLoop();
  /// The player's tick, one for each second, as long as the connection lasts. After a pause it catches up.
  void StartMainLoop();
  void StopMainLoop();

  // After a login, in this order
  void ResetAllData();
  /// New static tables, and new modules of the player. False without the tables.
  bool InitDataBaseAndPlist();
  void LoginSuccess(int playerID);
  void RequestSceneData(int scene);
  /// The player's data has arrived: opens the scene it was asked for.
  void RequestDataBack();

 private:
  bool CheckOpenCreateLayer();
  void mainLoop();
  bool runs() const { return ticked_ != kStopped; }
  bool isLeftAlone() const;

  int currentScene_ = -1;
  bool firstCity_ = true;
  static constexpr int64_t kStopped = std::numeric_limits<int64_t>::max();
  int64_t ticked_ = kStopped;  ///< up to here, in `gameSeconds`
  eng::Ref<LoginControl> loginControl_;
};
