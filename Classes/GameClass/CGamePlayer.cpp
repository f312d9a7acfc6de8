#include "GameClass/CGamePlayer.h"

#include "GameClass/CAutoLoginModule.h"
#include "GameClass/CGameManageModule.h"
#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/DefineModule/ToPlayer.h"
#include "GameClass/LoginModule/CGeneralDataInit_Control.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "LocalizedString.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/scene/Director.h"

CGamePlayer::CGamePlayer() {
  setGameTime(GameDate());  // until the server tells it
}

CGamePlayer::~CGamePlayer() {
  SocketModule::DestoryIntance();
  ControlModuleManage::DestoryIntance();
}

void CGamePlayer::InitModule() {
  GeneralDataManage::sharedInstance()->InitModule();
  ControlModuleManage::SharedIntance()->InitModule();
  AllianceInfoDataManage::GetIntance()->InitData();
}

void CGamePlayer::Update(float dt) {
  ControlModuleManage::SharedIntance()->Update(dt);
  GeneralDataManage::sharedInstance()->Update(dt);
  HandleNetConnect();
}

void CGamePlayer::HandleNetConnect() {
  if (netConnectState_ != kNetConnected) return;
  const int state = NetCenter::sharedNetCenter()->getState();
  // Stored first: the reconnection opens a connection at once, whose success arms the watch again.
  netConnectState_ = state;
  if (state != kNetDisconnected && state != kNetDisconnecting) return;
  CGameManageModule::SharedIntance()->StopMainLoop();
  stopWaiting();  // its answer won't come any more
  if (CAutoLoginModule::GetInstance()->StartAutoLogin()) return;
  CGameManageModule::SharedIntance()->GetLoginControl()->LoginFailed(
      LocalizedString("连接多次中断，您的账号可能正在其他设备上使用", "两台设备轮流把对方踢下线"));
}

void CGamePlayer::UpdateAutoLogin() {
  if (!CAutoLoginModule::GetInstance()->Update()) return;
  CGameManageModule::SharedIntance()->GetLoginControl()->LoginFailed(
      LocalizedString("连接网络断开,请检查你的网络状况", "游戏过程网络断开"));
}

void CGamePlayer::SetCurGameTime(const std::string& text) {
  setGameTime(GameDate(text));
  synchronised_ = gameSeconds();
}

void CGamePlayer::RequestPlayData(int scene) {
  loader_ = new CGeneralDataInit_Control();
  SocketModule::SharedIntance()->InitGeneralInitNet();
  SocketModule::SharedIntance()->InitModule();
  loader_->BeginRequestData(scene);
}

void CGamePlayer::RequestDataBack() {
  CGameManageModule::SharedIntance()->RequestDataBack();
}

bool CGamePlayer::CheckNewPlayer() const {
  const auto* lord = GeneralDataManage::sharedInstance()->getManager<BaseDataProperty>(ModuleID::Lord);
  const auto is = [&](int property, int value) { return int(lord->GetModuleProperty(property)) == value; };
  return lord && lord->GetModuleStringProperty(Property::Name).empty() && is(Property::LordLevel, 1) &&
         is(Property::Experience, 0) && is(Property::MapX, -1) && is(Property::MapY, -1);
}

void CGamePlayer::exitGame() {
  eng::Director::shared()->end();
}

int CGamePlayer::GetIsHighIphone() const {
  return eng::Director::shared()->getContentScaleFactor() == 2;
}
