#include "GameClass/LoginModule/GeneralInit_Net.h"

#include "GameClass/CGamePlayer.h"
#include "GameClass/LoginModule/CGeneralDataInit_Control.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

void GeneralInit_Net::cmdHandle(CommandMessage* message) {
  const eng::Ref<CGeneralDataInit_Control> loader = CGamePlayer::SharedIntance()->GetGeneralDataControl();
  if (loader && message->Cmd() == 0x1008 && message->Action() == 2) loader->STC_MainCityBack(message);
}
