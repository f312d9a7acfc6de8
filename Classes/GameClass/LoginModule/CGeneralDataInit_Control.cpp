#include "GameClass/LoginModule/CGeneralDataInit_Control.h"

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

void CGeneralDataInit_Control::BeginRequestData(int scene) {
  GeneralDataManage* data = GeneralDataManage::sharedInstance();
  data->ResetData();
  if (scene != 1) return;
  CommandMessage request(0x1008);
  request.PutAction(1).SetTargetID(data->GetPlayID());
  NetCenter::sharedNetCenter()->sendCmd(request, true);
}

void CGeneralDataInit_Control::STC_MainCityBack(CommandMessage* message) {
  message->ReadByte();
  const std::string gameTime = message->ReadString(), remoteTime = message->ReadString();
  if (message->CheckError()) return;
  CGamePlayer::SharedIntance()->SetCurGameTime(gameTime);
  CGamePlayer::SharedIntance()->SetRemoteTime(remoteTime);
  CGamePlayer::SharedIntance()->RequestDataBack();
}
