#pragma once

#include <cstdint>
#include <optional>

#include "SingleInstance.h"

/// Logs in again when the connection drops during play: at once, then up to three times more. It lasts until
/// the city is back.
class CAutoLoginModule {
 public:
  static CAutoLoginModule* GetInstance() { return SingleInstance<CAutoLoginModule>::get(); }
  static void DestoryIntance() { SingleInstance<CAutoLoginModule>::destroy(); }

  /// False, and nothing is tried, for who was thrown out three times in a row soon after he came back:
  /// somebody plays with his account elsewhere, and both would throw each other out for ever.
  bool StartAutoLogin();
  /// The server has answered the attempt, which gets the time that a login takes.
  void answered();
  /// The city is back.
  void succeed();
  /// It makes no sense any more.
  void stopAutoLogin();
  bool isAutoLogin() const { return attempts_ > 0; }
  /// Whether another attempt follows when this one fails.
  bool goesOn() const { return isAutoLogin() && attempts_ < kAttempts; }
  /// To be called once a second. True when the last attempt has just failed.
  bool Update();

 private:
  void SendLoginConnect();

  static constexpr int kAttempts = 4;

  int attempts_ = 0;
  bool answered_ = false;
  int64_t lastSign_ = 0;  // the attempt or its last answer
  std::optional<int64_t> cameBack_;
  int thrownOut_ = 0;  // in a row, each time soon after he came back
};
