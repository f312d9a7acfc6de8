/*
 * Passes each received command first to the handler of the player's first data, then either to the
 * login handler or to the registered net modules, and last to the alliance handler. The handlers
 * are called one after another with the same message, which still belongs to the record.
 */
#include "GameClass/DefineModule/SocketModule.h"

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/DefineModule/ModuleTable.h"
#include "GameClass/LoginModule/GeneralInit_Net.h"
#include "GameClass/LoginModule/LoginNet.h"
#include "GameClass/SubModule/AllianceModule/AllianceNetManage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetPortStr.h"
#include "engine/base/Log.h"

// Defined here, where both handler classes are complete: a unique_ptr can't destroy a class that
// is only declared.
SocketModule::SocketModule() = default;
SocketModule::~SocketModule() = default;

void SocketModule::InitAfterLogin() {
  // From the second login on every new one is refused: the old ones stay.
  addNetModules(*this);
  // Runs on the old modules again at each later login.
  initAllManagers();
}

void SocketModule::InitGeneralInitNet() {
  if (!generalInitNet_) generalInitNet_ = std::make_unique<GeneralInit_Net>();
  generalInitNet_->InitModule();
}

void SocketModule::InitLoginNet() {
  if (!loginNet_) loginNet_ = std::make_unique<LoginNet>();
  loginNet_->InitModule();
}

void SocketModule::ManageNetCmdHandle(NetCmdStr* record) {
  if (!record || !record->message) {
    eng::log("SocketModule::ManageNetCmdHandle netcmd null");
    return;
  }
  CommandMessage* message = record->message.get();
  if (generalInitNet_) generalInitNet_->cmdHandle(message);
  eng::log("SocketModule Cmd %0x Action %0x ", message->Cmd(), message->Action());
  switch (message->Cmd()) {
    // These three groups bypass the registered modules; without a login handler only the
    // first-data and alliance handlers get them.
    case 0x1001:
    case 0x1002:
    case 0x1004:
      if (loginNet_) loginNet_->cmdHandle(message);
      break;
    default:
      dispatchCommandMessage(message);
  }
  AllianceNetManage::GetSharedInstance()->cmdHandle(message);
}

void SocketModule::dispatchCommandMessage(CommandMessage* message) {
  forEach([message](BaseManager* module) { static_cast<CmdHandleDelegate*>(module)->cmdHandle(message); });
}
