#pragma once

#include <cstdint>

#include "SingleInstance.h"

/// Logs in again when the connection drops during play: at once, then up to three times more.
class CAutoLoginModule {
 public:
  static CAutoLoginModule* GetInstance() { return SingleInstance<CAutoLoginModule>::get(); }
  static void DestoryIntance() { SingleInstance<CAutoLoginModule>::destroy(); }

  void StartAutoLogin();
  /// The login succeeded, or makes no sense any more.
  void stopAutoLogin();
  bool isAutoLogin() const { return attempts_ > 0; }
  /// To be called once a second. True when the last attempt has just failed.
  bool Update();

 private:
  void SendLoginConnect();

  int attempts_ = 0;
  int64_t lastAttempt_ = 0;
};
