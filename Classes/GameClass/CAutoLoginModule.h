#pragma once

#include "SingleInstance.h"

/// Logs in again when the connection drops during play.
class CAutoLoginModule {
 public:
  static CAutoLoginModule* GetInstance() { return SingleInstance<CAutoLoginModule>::get(); }

  void StartAutoLogin() { attempts_ = 1; }
  void stopAutoLogin() { attempts_ = 0; }
  bool isAutoLogin() const { return attempts_ > 0; }
  /// True when the last attempt has just failed.
  bool Update() { return false; }

 private:
  int attempts_ = 0;
};
