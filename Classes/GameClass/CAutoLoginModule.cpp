#include "GameClass/CAutoLoginModule.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "engine/base/Log.h"

static constexpr int kSecondsBetween = 6;
/// A server that takes the connection and then says nothing doesn't hold the player longer than this.
static constexpr int kSecondsForLast = 20;
/// From one answer to the next, the city's data among them.
static constexpr int kSecondsForAnswer = 30;
static constexpr int kSoon = 30, kMostThrownOut = 3;

bool CAutoLoginModule::StartAutoLogin() {
  const bool soon = cameBack_ && netSeconds() - *cameBack_ <= kSoon;
  thrownOut_ = soon ? thrownOut_ + 1 : 0;
  if (thrownOut_ == kMostThrownOut) {
    cameBack_.reset();
    return false;
  }
  eng::log("开始自动连接");
  attempts_ = 0;
  SendLoginConnect();
  return true;
}

void CAutoLoginModule::SendLoginConnect() {
  ++attempts_;
  answered_ = false;
  lastSign_ = netSeconds();
  CGameManageModule::SharedIntance()->GetLoginControl()->StartLogin();
  eng::log("开始第%d次自动连接", attempts_);
}

bool CAutoLoginModule::Update() {
  if (!isAutoLogin()) return false;
  const int64_t passed = netSeconds() - lastSign_;
  const int state = NetCenter::sharedNetCenter()->getState();
  const bool open = state == kNetConnecting || state == kNetConnected;
  const int patience = answered_ ? kSecondsForAnswer : goesOn() ? kSecondsBetween : kSecondsForLast;
  if (open && passed <= patience) return false;
  if (goesOn()) {
    if (passed > kSecondsBetween) SendLoginConnect();
    return false;
  }
  stopAutoLogin();
  return true;
}

void CAutoLoginModule::answered() {
  answered_ = true;
  lastSign_ = netSeconds();
}

void CAutoLoginModule::succeed() {
  if (!isAutoLogin()) return;
  cameBack_ = netSeconds();
  stopAutoLogin();
}

void CAutoLoginModule::stopAutoLogin() {
  eng::log("关闭自动连接");
  attempts_ = 0;
}
