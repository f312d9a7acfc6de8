#include "GameClass/CAutoLoginModule.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "engine/base/Log.h"

static constexpr int kAttempts = 4;
static constexpr int kSecondsBetween = 6;
/// A server that takes the connection and then says nothing doesn't hold the player longer than this.
static constexpr int kSecondsForLast = 20;

void CAutoLoginModule::StartAutoLogin() {
  eng::log("开始自动连接");
  attempts_ = 0;
  SendLoginConnect();
}

void CAutoLoginModule::SendLoginConnect() {
  ++attempts_;
  lastAttempt_ = netSeconds();
  CGameManageModule::SharedIntance()->GetLoginControl()->StartLogin();
  eng::log("开始第%d次自动连接", attempts_);
}

bool CAutoLoginModule::Update() {
  if (!isAutoLogin()) return false;
  const int64_t passed = netSeconds() - lastAttempt_;
  if (attempts_ < kAttempts) {
    if (passed > kSecondsBetween) SendLoginConnect();
    return false;
  }
  const int state = NetCenter::sharedNetCenter()->getState();
  if ((state == kNetConnecting || state == kNetConnected) && passed <= kSecondsForLast) return false;
  stopAutoLogin();
  return true;
}

void CAutoLoginModule::stopAutoLogin() {
  eng::log("关闭自动连接");
  attempts_ = 0;
}
