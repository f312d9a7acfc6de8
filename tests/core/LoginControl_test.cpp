/*
 * Takes LoginControl through logins against a local web host and a local game server, and hands it
 * some answers directly. Before it connects, a login needs a permitted version and a server list
 * from the web host; status_ holds the list back or makes it fail, and version_ can forbid the
 * login. The loading layer stands for a login under way, and its removal for the end of one. The
 * web handlers run beside the test, so the values they share with it are atomic.
 */
#include "GameClass/LoginModule/LoginControl.h"

#include <atomic>

#include "GameClass/CGameManageModule.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginMessage.h"
#include "GameClass/LoginModule/LoginNet.h"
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
    web_.Get("/hidden/vrelphp/checkVersion.php", [this](const httplib::Request&, httplib::Response& reply) {
      reply.set_content(std::to_string(version_), "text/plain");
    });
    // Holds the request open until the test sets status_, so that a login can be caught while its
    // list is on the way.
    web_.Get("/hidden/vrelphp/server_list.php", [this](const httplib::Request&, httplib::Response& reply) {
      waitFor([this] { return status_ != 0; }, [] {});
      reply.status = status_;
      reply.set_content(
          R"([{"ID": 1, "IsNew": 1, "Ip": "127.0.0.1", "Port": )" + std::to_string(server_.port()) + "}]",
          "text/plain");
    });
    web_.start();
    // Written after start(), when the port is known. A GameConfig made earlier is dropped next, so
    // that the following use reads this file.
    folder_.put("GameConfig.txt", "hidden-path = hidden\nweb-host = 127.0.0.1:" + std::to_string(web_.port));
    SingleInstance<GameConfig>::destroy();
    // A global, which may still hold the port that an earlier test chose.
    LOGIN_PORT = 0;
    CGameRecordModule::SharedIntance()->InitModule();
    CGeneralLayerManage::SharedIntance()->GotoScene(kSceneBattle);
    frame();
  }
  ~LoginStart() override {
    // Releases a handler that is still waiting, so that it doesn't hold up the end of web_.
    status_ = 500;
    CGameManageModule::DestoryIntance();
    SingleInstance<GameConfig>::destroy();
  }

  // Frames go on during the wait, because the login moves ahead in them.
  static bool connects() {
    return waitFor([] { return NetCenter::sharedNetCenter()->getState() == kNetConnected; },
                   [] { frame(0.01f); });
  }

  const WritableFolder folder_;
  const PackedResources resources_;
  const Peer server_;
  std::atomic<int> status_ = 0;   // of the list; 0: it doesn't come yet
  std::atomic<int> version_ = 0;  // what the web host says of it
  // Declared after the values its handlers read, so it is destroyed before them.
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

TEST_F(LoginStart, IsNotEndedByTheTimeThatTheLastOneHadLeft) {
  status_ = 200;
  control_->StartLogin();
  ASSERT_TRUE(connects());
  frame();  // the server has been asked
  // Gives up an attempt that was already waiting for the server's answer. The next one spends
  // three seconds without a list, and what was left of the old waiting time must not end it.
  NetCenter::sharedNetCenter()->close();
  LoadingLayer::current()->removeFromParent();
  // Set before the request, or the list would come at once.
  status_ = 0;
  control_->RequestServerList();
  control_->StartLogin();
  for (int second = 0; second < 3; ++second) control_->UpdateModule(1);
  EXPECT_TRUE(LoadingLayer::current());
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

TEST_F(LoginStart, AsksAgainAfterARefusalWhoseListIsStillOnItsWay) {
  version_ = 999;
  control_->StartLogin();
  // The version alone ends this login, for its list is still held back by status_ 0. The second
  // login must get its server all the same.
  ASSERT_TRUE(waitFor([] { return !LoadingLayer::current(); }, [] { frame(0.01f); }));
  version_ = 0;
  control_->StartLogin();
  status_ = 200;
  EXPECT_TRUE(connects());
}

TEST_F(LoginStart, OnlyAListWithServersReplacesTheSavedOne) {
  const auto first = [] { return CGameRecordModule::SharedIntance()->GetServerIntByIndex(0, "ServerID"); };
  // An id may come as text, and the bare 5 is skipped, which leaves three servers. 8 is advised as
  // the first one with IsNew.
  EXPECT_TRUE(control_->RequestServerListSuccess(
      R"([{"ID": "7", "Name": "seven", "Ip": "7.7.7.7", "Port": 77}, 5, {"ID": 8, "IsNew": 1}, {"ID": 9, "IsNew": 1}])"));
  EXPECT_EQ(CGameRecordModule::SharedIntance()->GetServerCount(), 3) << "without the number";
  EXPECT_EQ(control_->getAdviseServerId(), 8);
  // The last body is well-formed but has neither Ip nor Port. After each refusal the saved list
  // must still begin with 7.
  for (const char* body :
       {"", "[]", "[1]", "{", "<h1>302 Found</h1>", R"([{"ID": 1, "Name": "Not Found"}])"}) {
    EXPECT_FALSE(control_->RequestServerListSuccess(body)) << body;
    EXPECT_EQ(first(), 7) << body;
  }
  EXPECT_TRUE(control_->RequestServerListSuccess(R"([{"ID": 7, "Ip": "7.7.7.7", "Port": 77}])"));
  EXPECT_EQ(control_->getAdviseServerId(), 7) << "the first one where none is recommended";

  control_->SetServerID(7);
  control_->SetServerID(-1);
  EXPECT_EQ(LOGIN_HOSTNAME + std::to_string(LOGIN_PORT) + std::to_string(SRV_ID), "7.7.7.7777");
}

TEST_F(LoginStart, SomeVersionsMayNotLogIn) {
  // One control takes the answers in turn, so the 3 has to lift the refusal of the 1 before it.
  // The text must match exactly: 0 is allowed, 0 with a line break is not.
  const struct {
    const char* answer;
    bool allowed;
  } cases[] = {{"1", false}, {"3", true}, {"2", false}, {"0\n", false}, {"", false},
               {"0", true},  {"5", true}, {"4", false}, {"0", true},    {"999", false}};
  for (const auto& [answer, allowed] : cases) {
    control_->RequestGameVersionSuccess(answer);
    EXPECT_EQ(control_->CheckGameStatus(), allowed) << answer;
  }
}

TEST_F(LoginStart, EachAnswerCountsOnce) {
  status_ = 200;
  // With the flag set, registering (group 0x1002) comes before logging in (group 0x1001), and an
  // answer moves the state on only from the step that waits for it.
  control_->SetRegisterFlag();
  control_->StartLogin();
  ASSERT_TRUE(connects());
  frame(0.01f);
  // A new LoginNet for each answer will do, since the state is kept in the control.
  const auto answer = [](int group, const Login& reply) {
    CommandMessage message(static_cast<unsigned short>(group));
    message.PutAction(2);
    write(message, reply);
    LoginNet().cmdHandle(&message);
  };
  Login done;
  // 1 means success; a Login left as it was made, as in the last answer, is a refusal.
  done.set_actiontype(1);
  answer(0x1001, done);
  EXPECT_EQ(control_->GetLoginState(), LoginControl::kConnecting) << "it isn't logging in yet";
  answer(0x1002, done);
  EXPECT_EQ(control_->GetLoginState(), LoginControl::kLoginSent);
  answer(0x1002, done);
  answer(0x1001, done);
  EXPECT_EQ(control_->GetLoginState(), LoginControl::kCheckSent);
  answer(0x1001, Login());
  EXPECT_EQ(control_->GetLoginState(), LoginControl::kCheckSent) << "a late refusal";
  EXPECT_TRUE(LoadingLayer::current());
}

}  // namespace
