#include "GameClass/CAutoLoginModule.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameFunction.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "tests/net/Peer.h"
#include "tests/support/PackedResources.h"
#include "tests/support/Stage.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// Behind a port where nobody listens any more.
class Reconnection : public Stage {
 protected:
  Reconnection() {
    CGameRecordModule::SharedIntance()->InitModule();
    CGameManageModule::SharedIntance()->GetLoginControl();
    CGeneralLayerManage::SharedIntance()->GotoScene(kSceneBattle);
    frame();
    LOGIN_HOSTNAME = "127.0.0.1";
    LOGIN_PORT = Peer().port();
  }
  ~Reconnection() override {
    CAutoLoginModule::DestoryIntance();
    CGameManageModule::DestoryIntance();
  }

  /// Whether an attempt is made.
  bool attemptsAfter(int seconds) {
    skipNetSeconds(seconds);
    testing::internal::CaptureStderr();
    gaveUp_ = module_->Update();
    return testing::internal::GetCapturedStderr().find("次自动连接") != std::string::npos;
  }
  int loadingScreens() const {
    int count = 0;
    for (const auto& child : scene()->getChildren())
      count += dynamic_cast<LoadingLayer*>(child.get()) != nullptr;
    return count;
  }
  /// What the login loop does, until the attempt has failed.
  static void fail() {
    waitFor([] { return NetCenter::sharedNetCenter()->getState() == kNetDisconnected; }, [] {});
    CGameManageModule::SharedIntance()->GetLoginControl()->UpdateModule(1);
  }

  const WritableFolder folder_;
  const PackedResources resources_;
  CAutoLoginModule* module_ = CAutoLoginModule::GetInstance();
  bool gaveUp_ = false;
};

TEST_F(Reconnection, MakesFourAttemptsBehindOneLoadingScreen) {
  EXPECT_FALSE(attemptsAfter(10)) << "nothing to do";
  module_->StartAutoLogin();
  for (int attempt = 2; attempt <= 4; ++attempt) {
    fail();
    EXPECT_EQ(loadingScreens(), 1) << "and no alert";
    EXPECT_EQ(scene()->getChildren().size(), 2u);
    EXPECT_FALSE(attemptsAfter(3));  // the real clock goes on meanwhile
    EXPECT_TRUE(attemptsAfter(4)) << attempt;
    EXPECT_FALSE(gaveUp_);
  }
  fail();
  EXPECT_FALSE(attemptsAfter(1));
  EXPECT_TRUE(gaveUp_);
  EXPECT_FALSE(attemptsAfter(10));
  EXPECT_FALSE(gaveUp_);
}

TEST_F(Reconnection, WhoIsThrownOutSoonAfterEachReturnStops) {
  const auto thrownOutAfter = [this](int seconds) {
    skipNetSeconds(seconds);
    const bool tries = module_->StartAutoLogin();
    module_->succeed();
    return tries;
  };
  EXPECT_TRUE(thrownOutAfter(0));
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(thrownOutAfter(3));
    EXPECT_TRUE(thrownOutAfter(3));
    if (i == 0) {
      EXPECT_TRUE(thrownOutAfter(60)) << "played for a while";
    }
  }
  EXPECT_FALSE(thrownOutAfter(3));
  EXPECT_TRUE(thrownOutAfter(3)) << "after a login by hand";
}

}  // namespace
