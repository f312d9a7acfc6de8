#include "GameClass/CGameManageModule.h"

#include "CSoundSystem.h"
#include "GameClass/CAutoLoginModule.h"
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Screens.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/DefineModule/ToPlayer.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LocalDataModule/CLocalDataBaseOperator.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/PlistData/CLocalPlistOperator.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameClass/SubModule/ChatModule/PlayerChatDataManager.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameResourceModule.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"

using namespace eng;

static constexpr float kViewLoopSeconds = 0.5f;

CGameManageModule::CGameManageModule() = default;

CGameManageModule::~CGameManageModule() {
  CGamePlayer::DestoryIntance();
  CGameRecordModule::DestoryIntance();
  CSoundSystem::DestoryIntance();
  endScreens();
  LocalDataManage::DestoryIntance();
  NetCenter::releaseNetCenter();
  PlayerChatDataManager::forget();
  PlayerMailData::forget();
  GeneralDataManage::destroyInstance();
}

void CGameManageModule::InitModule() {
  GameResourceModule::SharedIntance()->InitModule();
  Director::shared()->setStatisticsShown(false);
  CSoundSystem::SharedIntance()->InitModule();
  CGameRecordModule::SharedIntance()->InitModule();
  LocalDataManage::SharedIntance()->InitModule();
  StartInitLoop();
  SocketModule::SharedIntance()->InitModule();
}

void CGameManageModule::StartGame() {
  GotoScene(kSceneLogin);
}

void CGameManageModule::BackToLogin() {
  if (currentScene_ != kSceneLogin) StartGame();
}

void CGameManageModule::GotoScene(int scene) {
  currentScene_ = scene;
  if (scene == kSceneMainCity) {
    StartMainLoop();
    if (CheckOpenCreateLayer()) return;
  }
  if (scene == kSceneLogin) {
    StopMainLoop();
    GetLoginControl();
  }
  showScene(scene);
}

bool CGameManageModule::CheckOpenCreateLayer() {
  if (!CGamePlayer::SharedIntance()->CheckNewPlayer()) return false;
  showRoleCreation();
  stopLoading();
  return true;
}

LoginControl* CGameManageModule::GetLoginControl() {
  if (!loginControl_) {
    loginControl_ = new LoginControl();
    loginControl_->InitModule();
    SocketModule::SharedIntance()->InitLoginNet();
  }
  return loginControl_;
}

void CGameManageModule::StartInitLoop() {
  StartLoginLoop();
  StartOtherTimeLoop();
}

void CGameManageModule::StartOtherTimeLoop() {
  startScreens(kViewLoopSeconds);
  NetCenter::sharedNetCenter()->setCommandHandler(
      [](NetCmdStr* record) { SocketModule::SharedIntance()->ManageNetCmdHandle(record); });
  NetCenter::sharedNetCenter()->startNetCenter();
}

void CGameManageModule::StartLoginLoop() {
  Scheduler::shared()->schedule(call(this, &CGameManageModule::LoginLoop), 1);
}

void CGameManageModule::StopLoginLoop() {
  Scheduler::shared()->unschedule(call(this, &CGameManageModule::LoginLoop));
}

void CGameManageModule::LoginLoop() {
  if (loginControl_) loginControl_->UpdateModule(1);
  CGamePlayer::SharedIntance()->UpdateAutoLogin();
  if (isLeftAlone()) BackToLogin();
}

/// In a city without a connection, and the alert that leads on has given way to another one.
bool CGameManageModule::isLeftAlone() const {
  return currentScene_ > kSceneLogin && !runs() && !CAutoLoginModule::GetInstance()->isAutoLogin() &&
         !loadingScreen() && !isAlertShown();
}

void CGameManageModule::StartMainLoop() {
  ticked_ = gameSeconds();
  Scheduler::shared()->schedule(call(this, &CGameManageModule::mainLoop));
}

void CGameManageModule::StopMainLoop() {
  ticked_ = kStopped;
  Scheduler::shared()->unschedule(call(this, &CGameManageModule::mainLoop));
}

void CGameManageModule::mainLoop() {
  while (ticked_ < gameSeconds()) {
    ++ticked_;  // first: the tick may end the loop
    CGamePlayer::SharedIntance()->Update(1);
  }
}

void CGameManageModule::ResetAllData() {
  LocalDataManage::SharedIntance()->ResetData();
  ControlModuleManage::DestoryIntance();
}

bool CGameManageModule::InitDataBaseAndPlist() {
  const bool hasTables = CLocalDataBaseOperator().InitModule();
  CLocalPlistOperator().InitModule();
  CGamePlayer::SharedIntance()->InitModule();
  SocketModule::SharedIntance()->InitAfterLogin();
  return hasTables;
}

void CGameManageModule::LoginSuccess(int playerID) {
  GeneralDataManage::sharedInstance()->SetPlayerID(playerID);
  RequestSceneData(kSceneMainCity);
}

void CGameManageModule::RequestSceneData(int scene) {
  currentScene_ = scene;
  CGamePlayer::SharedIntance()->RequestPlayData(scene);
}

void CGameManageModule::RequestDataBack() {
  CAutoLoginModule::GetInstance()->succeed();
  NetCenter::sharedNetCenter()->startNetCenter();
  GotoScene(currentScene_);
}
