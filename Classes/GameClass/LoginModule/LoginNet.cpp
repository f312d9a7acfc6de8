#include "GameClass/LoginModule/LoginNet.h"

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

void LoginNet::cmdHandle(CommandMessage* message) {
  if (message->Cmd() != 0x1001) return;
  switch (message->Action()) {
    case 6:
    case 8:
    case 10:
      if (auto* binding =
              SocketModule::SharedIntance()->getManager<CmdHandleDelegate>(ModuleID::AccountBind)) {
        binding->cmdHandle(message);
      }
  }
}
