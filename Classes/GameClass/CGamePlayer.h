#pragma once

#include <string>

#include "GameClass/Rules/GameTime.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "SingleInstance.h"
#include "engine/base/Object.h"

class CGeneralDataInit_Control;

/// The logged-in player's game: the server's clock, the tick of the feature modules, the watch over the
/// connection and the load of the player's data.
class CGamePlayer {
 public:
  static CGamePlayer* SharedIntance() { return SingleInstance<CGamePlayer>::get(); }
  static void DestoryIntance() { SingleInstance<CGamePlayer>::destroy(); }

  CGamePlayer();
  ~CGamePlayer();
  CGamePlayer(const CGamePlayer&) = delete;

  /// After each login: new data modules and controls.
  void InitModule();
  /// The main loop, once a second.
  void Update(float dt);
  /// Goes on with a reconnection and tells the player when it was given up. The login loop calls it, since
  /// the main loop stands still meanwhile.
  void UpdateAutoLogin();

  /// `kNetConnected` arms the watch over the connection.
  void SetNetConnectState(int state) { netConnectState_ = state; }
  void HandleNetConnect();

  /// The server's time now; local time before the first login.
  GameDate GetCurGameTime() const { return gameTime(); }
  GameDate GetRemoteTime() const { return remoteTime_ + sinceSynchronisation(); }
  /// Both take "2013-05-01 12:00:00"; this one is the moment of synchronisation for both clocks.
  void SetCurGameTime(const std::string& text);
  void SetRemoteTime(const std::string& text) { remoteTime_.str_to_datetime(text.c_str()); }

  /// Asks the server for all that the scene (a `SceneType`) shows of the player.
  void RequestPlayData(int scene);
  CGeneralDataInit_Control* GetGeneralDataControl() const { return loader_; }
  void RequestDataBack();

  /// The player has no role yet.
  bool CheckNewPlayer() const;
  void exitGame();
  /// 1 when a point is two pixels wide.
  int GetIsHighIphone() const;

 private:
  /// By a clock that setting the device's time doesn't move.
  GameDate sinceSynchronisation() const { return GameDate(gameSeconds() - synchronised_); }

  int64_t synchronised_ = gameSeconds();
  GameDate remoteTime_;
  eng::Ref<CGeneralDataInit_Control> loader_;
  int netConnectState_ = 0;
};
