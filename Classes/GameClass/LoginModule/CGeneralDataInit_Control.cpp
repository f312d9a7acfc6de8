#include "GameClass/LoginModule/CGeneralDataInit_Control.h"

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameLayer/CSceneManage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"

void CGeneralDataInit_Control::BeginRequestData(int scene) {
  GeneralDataManage::sharedInstance()->ResetData();
  if (scene != kSceneMainCity) return;
  CommandMessage message = request(0x1008, 1);
  NetCenter::sharedNetCenter()->sendCmd(message, true);
}

void CGeneralDataInit_Control::STC_MainCityBack(CommandMessage* message) {
  message->ReadByte();
  const std::string gameTime = message->ReadString(), remoteTime = message->ReadString();
  if (message->CheckError()) return;
  CGamePlayer::SharedIntance()->SetCurGameTime(gameTime);
  CGamePlayer::SharedIntance()->SetRemoteTime(remoteTime);
  CGamePlayer::SharedIntance()->RequestDataBack();
}
