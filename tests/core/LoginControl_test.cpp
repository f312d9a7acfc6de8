#include "GameClass/LoginModule/LoginControl.h"

#include <atomic>

#include "GameClass/CGameManageModule.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameConfig.h"
#include "GameFunction.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "tests/net/Peer.h"
#include "tests/net/WebServer.h"
#include "tests/support/PackedResources.h"
#include "tests/support/Stage.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// A game that knows no server, and a web host that takes its time with the list.
class LoginStart : public Stage {
 protected:
  LoginStart() {
    web_.Get("/hidden/vrelphp/server_list.php", [this](const httplib::Request&, httplib::Response& reply) {
      waitFor([this] { return status_ != 0; }, [] {});
      reply.status = status_;
      reply.set_content(
          R"([{"ID": 1, "IsNew": 1, "Ip": "127.0.0.1", "Port": )" + std::to_string(server_.port()) + "}]",
          "text/plain");
    });
    web_.start();
    folder_.put("GameConfig.txt", "hidden-path = hidden\nweb-host = 127.0.0.1:" + std::to_string(web_.port));
    SingleInstance<GameConfig>::destroy();
    LOGIN_PORT = 0;
    CGameRecordModule::SharedIntance()->InitModule();
    CGeneralLayerManage::SharedIntance()->GotoScene(kSceneBattle);
    frame();
  }
  ~LoginStart() override {
    status_ = 500;
    CGameManageModule::DestoryIntance();
    SingleInstance<GameConfig>::destroy();
  }

  static bool connects() {
    return waitFor([] { return NetCenter::sharedNetCenter()->getState() == kNetConnected; },
                   [] { frame(0.01f); });
  }

  const WritableFolder folder_;
  const PackedResources resources_;
  const Peer server_;
  std::atomic<int> status_ = 0;  // of the list; 0: it doesn't come yet
  WebServer web_;
  LoginControl* control_ = CGameManageModule::SharedIntance()->GetLoginControl();
};

TEST_F(LoginStart, WaitsForTheServerList) {
  control_->RequestServerList();
  control_->StartLogin();
  frame(1);
  EXPECT_TRUE(LoadingLayer::current());
  EXPECT_EQ(scene()->getChildren().size(), 2u) << "and no alert";
  status_ = 200;
  EXPECT_TRUE(connects());
}

TEST_F(LoginStart, AsksAgainAfterAFailure) {
  status_ = 500;
  control_->StartLogin();
  ASSERT_TRUE(waitFor([] { return !LoadingLayer::current(); }, [] { frame(0.01f); }));
  status_ = 200;
  control_->StartLogin();
  EXPECT_TRUE(connects());
}

}  // namespace
