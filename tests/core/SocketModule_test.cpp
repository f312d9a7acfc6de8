/*
 * Checks which listeners the router calls for a network command, depending on the command number
 * and the action inside the message. Listeners with three ids append their id to one vector, and a
 * helper sends a fresh message and returns who was reached, in order.
 */
#include "GameClass/DefineModule/SocketModule.h"

#include <gmock/gmock.h>

#include <vector>

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetPortStr.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Listener : public CmdHandleDelegate {
 public:
  Listener(int id, std::vector<int>& called) : CmdHandleDelegate(id), called_(called) {}
  void cmdHandle(CommandMessage*) override { called_.push_back(moduleID_); }

 private:
  std::vector<int>& called_;
};

TEST(SocketModule, RoutesCommands) {
  std::vector<int> called;
  SocketModule* router = SocketModule::SharedIntance();
  router->InitLoginNet();
  router->InitGeneralInitNet();
  // Added out of order on purpose: the calls are expected by ascending id, not by order of adding.
  for (int id : {925, 901, 918}) router->addManager(new Listener(id, called));

  const auto receivers = [&](int cmd, int action) {
    called.clear();
    // The record owns its message through a unique_ptr, so both are gone when the helper returns.
    NetCmdStr record{0, std::make_unique<CommandMessage>(cmd)};
    record.message->PutAction(action);
    router->ManageNetCmdHandle(&record);
    return called;
  };
  EXPECT_THAT(receivers(0x1003, 2), ElementsAre(901, 918, 925));
  for (int cmd : {0x1001, 0x1002, 0x1004}) EXPECT_THAT(receivers(cmd, 2), IsEmpty()) << cmd;
  EXPECT_THAT(receivers(0x1001, 6), ElementsAre(925)) << "the account binding's";

  // A null record and a record without a message must both be passed over without a call.
  called.clear();
  router->ManageNetCmdHandle(nullptr);
  NetCmdStr empty{0, nullptr};
  router->ManageNetCmdHandle(&empty);
  EXPECT_THAT(called, IsEmpty());
  // The listeners refer to the local vector, so the shared router must not keep them beyond this
  // test.
  SocketModule::DestoryIntance();
}

}  // namespace
