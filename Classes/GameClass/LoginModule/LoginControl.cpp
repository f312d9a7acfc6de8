#include "GameClass/LoginModule/LoginControl.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/CAutoLoginModule.h"
#include "GameClass/CGameManageModule.h"
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/DefineModule/ToPlayer.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginMessage.h"
#include "GameFunction.h"
#include "GameResourceModule.h"
#include "JavaBridge.h"
#include "LocalizedString.h"
#include "MarketAPI.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "RC4Encrypt.h"
#include "engine/base/Scheduler.h"

using namespace eng;

/// For each answer of the login, and for the player's data.
static constexpr int kAnswerSeconds = 30;

void LoginControl::InitModule() {
  const CGameRecordModule* settings = CGameRecordModule::SharedIntance();
  SetLoginType(settings->GetGameSetIntValue("LoginType"));
  SetLoginInfoName(settings->GetGameSetStringValue("UserName"), settings->GetGameSetStringValue("Password"));
  SetRememberPassword(settings->GetGameSetIntValue("RememberPassword"));
  SetServerID(settings->GetGameSetIntValue("LoginServer"));
}

void LoginControl::UpdateModule(float) {
  watchAnswer();
  showDownload();
  std::string userID, userName;
  if (takeStoreAccount(userID, userName)) MarketAPI::GetSharedInstance()->setUserInfo(userID, userName);
}

void LoginControl::watchConnection() {
  const int connection = NetCenter::sharedNetCenter()->getState();
  if (connection == kNetConnecting) return;
  Scheduler::shared()->unschedule(call(this, &LoginControl::watchConnection));
  connection == kNetConnected ? ConnectSocketSuccess() : ConnectSocketFailed();
}

/// Nobody stays behind the loading screen of a server that has gone or says nothing.
void LoginControl::watchAnswer() {
  if (answerSeconds_ == 0 || !loadingScreen()) return;
  // What it said before it went is still heard.
  if (NetCenter::sharedNetCenter()->getState() != kNetConnected) answerSeconds_ = std::min(answerSeconds_, 2);
  if (--answerSeconds_ == 0) ConnectSocketFailed();
}

void LoginControl::showDownload() {
  if (!bIsUpdating || shownPercent_ == iDownloadPercent) return;
  shownPercent_ = iDownloadPercent;
  showProgress(iDownloadPercent, LocalizedFormat("下载更新包%d/%d(%d%%)", "下载更新包进度提示",
                                                 {iDownloadCurrent, iDownloadFileCount, iDownloadPercent}));
}

void LoginControl::SetLoginInfoName(const std::string& userName, const std::string& password) {
  userName_ = userName;
  password_ = loginType_ == kEMail ? password : userName;
}

void LoginControl::StartLogin() {
  answerSeconds_ = 0;
  if (CAutoLoginModule::GetInstance()->isAutoLogin()) return connect();
  WhenLoginAllowed(call(this, &LoginControl::connect));
}

void LoginControl::connect() {
  showConnecting();
  ConnectSocket();
}

void LoginControl::ConnectSocket() {
  if (LOGIN_HOSTNAME.empty() || LOGIN_PORT == 0) {
    ConnectSocketFailed();
    return;
  }
  NetCenter* center = NetCenter::sharedNetCenter();
  center->close();
  center->connectHost(LOGIN_HOSTNAME.c_str(), LOGIN_PORT);
  state_ = kConnecting;
  Scheduler::shared()->schedule(call(this, &LoginControl::watchConnection));
}

void LoginControl::ConnectSocketSuccess() {
  CGamePlayer::SharedIntance()->SetNetConnectState(kNetConnected);
  answerSeconds_ = kAnswerSeconds;
  NetCenter::sharedNetCenter()->startNetCenter(0);  // until the player's data is there
  showProgress(10, registers_ ? LocalizedString("账号注册中...", "登录流程--注册")
                              : LocalizedString("登录中...", "登录流程--登录"));
  registers_ ? SendRegisteInfo() : SendLoginInfo();
}

void LoginControl::ConnectSocketFailed() {
  // A reconnection goes on, behind the same loading screen.
  if (CAutoLoginModule::GetInstance()->isAutoLogin()) return NetCenter::sharedNetCenter()->close();
  doubtServers();
  LoginFailed(LocalizedString("连接网络失败,请检查你的网络状况", "登录流程--连接失败"));
}

void LoginControl::LoginFailed(const char* message, bool passes) {
  NetCenter::sharedNetCenter()->close();
  Scheduler::shared()->unschedule(call(this, &LoginControl::watchConnection));
  state_ = kIdle;
  if (passes && CAutoLoginModule::GetInstance()->goesOn()) return;
  CAutoLoginModule::GetInstance()->stopAutoLogin();
  stopWaiting();
  stopLoading();
  AlertTell(message, call(CGameManageModule::SharedIntance(), &CGameManageModule::BackToLogin));
}

static Login loginOf(int loginType, const std::string& userName, const std::string& password) {
  Login login;
  login.set_logintype(loginType);
  login.set_username(userName);
  login.set_strpassword(RC4Encrypt::Encrypt(password.c_str()).value_or(""));
  return login;
}

void LoginControl::SendLoginInfo() {
  registers_ = false;
  playerID_ = CGameRecordModule::SharedIntance()->GetLastLoginPlayerID(loginType_, serverID_, userName_);
  Login login = loginOf(loginType_, userName_, password_);
  login.set_playerid(playerID_);
  send(request(0x1001, 1, playerID_), login);
  state_ = kLoginSent;
}

void LoginControl::SendRegisteInfo() {
  send(request(0x1002, 1, 0), loginOf(loginType_, userName_, password_));
}

void LoginControl::SendCheckInfo(int playerID, int key) {
  CAutoLoginModule::GetInstance()->answered();
  answerSeconds_ = kAnswerSeconds;
  playerID_ = playerID;
  send(request(0x1004, 1, 0), i32(playerID), i32(key));
  state_ = kCheckSent;
}

void LoginControl::SendDeviceToken(const std::string& token) {
  Login login;
  login.set_devicetoken(token);
  send(request(0x1001, 3, playerID_), login);
}

void LoginControl::LoginSuccess() {
  state_ = kIdle;
  answerSeconds_ = 0;
  if (CAutoLoginModule::GetInstance()->isAutoLogin()) {
    CAutoLoginModule::GetInstance()->answered();
    UpdateResourceComplete();
    return;
  }
  CGameRecordModule* records = CGameRecordModule::SharedIntance();
  const Ref<Dictionary> choice = new Dictionary();
  CGameRecordModule::DictAddIntObject("LoginType", loginType_, choice);
  CGameRecordModule::DictAddIntObject("LoginServer", serverID_, choice);
  if (loginType_ == kEMail) {
    CGameRecordModule::DictAddStringObject("UserName", userName_, choice);
    CGameRecordModule::DictAddStringObject("Password", password_, choice);
    records->SetGameSetIntValue("RememberPassword", rememberPassword_);
  }
  records->SaveGameSettingInfo(choice);
  const bool kept = records->SaveLoginInfoSetInfo(loginType_, serverID_, userName_, playerID_);
  if (!kept && loginType_ == kGuest) return endWithoutRoom();  // only this leads him back to his city
  shownPercent_ = -1;
  PackageUpdateManager::SharedInstance()->SetDelegate(this);
  PackageUpdateManager::SharedInstance()->RequestUpdateResource();
}

/// The player's files or the game's tables can't be written.
void LoginControl::endWithoutRoom() {
  LoginFailed(LocalizedString("存储空间不足,请清理后重新登录", "无法保存登录信息或数据表"));
}

void LoginControl::UpdateResourceComplete() {
  CGameManageModule::SharedIntance()->ResetAllData();
  if (!CGameManageModule::SharedIntance()->InitDataBaseAndPlist()) return endWithoutRoom();
  GameResourceModule::SharedIntance()->InitAfterLogin();
}

void LoginControl::StartRequestGameData() {
  answerSeconds_ = kAnswerSeconds;
  CGameManageModule::SharedIntance()->LoginSuccess(playerID_);
}
