#include <SDL_mixer.h>

#include <list>

#include "GameClass/CGameManageModule.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameFunction.h"
#include "GameLayer/CSceneManage.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "engine/sound/Sound.h"
#include "tests/server/ServerTest.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// What goes wrong between the player and the server, and what he sees of it.
class ConnectionTour : public GameTour {
 protected:
  void loseConnection() {
    city_ = any<ObliqueMap>();
    NetCenter::sharedNetCenter()->close();
    ASSERT_TRUE(any<LoadingLayer>(5));
  }
  bool comesBack() {
    return waitFor([&] { return !city_ && any<ObliqueMap>(); }, 20) && !any<LoadingLayer>();
  }
  /// Until the attempt that runs has failed; then it is time for the next one.
  void attemptFails() {
    ASSERT_TRUE(waitFor([] { return NetCenter::sharedNetCenter()->getState() == kNetDisconnected; }, 20));
    EXPECT_TRUE(any<LoadingLayer>()) << "it goes on";
    skipNetSeconds(7);
  }
  void refusesLogin(const std::string& reason) {
    run(1);
    tap(any<MenuItemButton>());
    see(reason, 20);
    EXPECT_FALSE(any<LoadingLayer>());
    run(0.5f);
    tap(showing("确认"));
    run(0.5f);
  }

  Weak<ObliqueMap> city_;
};
INSTANTIATE_TEST_SUITE_P(Window, ConnectionTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

}  // namespace

TEST_P(ConnectionTour, ALostConnectionComesBackOrThePlayerIsTold) {
  enterCity();
  const Weak<ObliqueMap> city = any<ObliqueMap>();
  ASSERT_TRUE(city);
  run(0.5f);
  drag(city.get(), {-70, 40});
  run(3);  // it glides on
  const Vec2 view = city->getMainMap()->getPosition();
  order("misbehave?close=1&times=1");
  NetCenter::sharedNetCenter()->close();
  ASSERT_TRUE(any<LoadingLayer>(5));
  skipNetSeconds(7);  // the first attempt fails
  ASSERT_TRUE(waitFor([&] { return !city && any<ObliqueMap>(); }, 20)) << "the city is loaded anew";
  const Vec2 same = any<ObliqueMap>()->getMainMap()->getPosition();
  EXPECT_NEAR(same.x, view.x, 0.1) << "the player looks at the same place";
  EXPECT_NEAR(same.y, view.y, 0.1);
  EXPECT_FALSE(any<LoadingLayer>());

  order("misbehave?close=1");
  NetCenter::sharedNetCenter()->close();
  ASSERT_TRUE(any<LoadingLayer>(5));
  for (int attempt = 2; attempt <= 4; ++attempt) {
    EXPECT_FALSE(mentioning("连接网络断开"));
    skipNetSeconds(7);
    run(1);
  }
  EXPECT_TRUE(mentioning("连接网络断开", 10));
  EXPECT_FALSE(any<LoadingLayer>());
  run(0.5f);
  picture("connection_lost");

  // Another message takes the place of this one.
  CustomAlertLayer::GetsharedInstance()->AlertShow("建筑已完成", kAlertTells);
  for (int message = 0; message < 2; ++message) {
    run(0.5f);
    tap(showing("确认"));
  }
  ASSERT_TRUE(any<LoginView>(5)) << "there is a way on";
  order("misbehave");
  enterCity();
}

TEST_P(ConnectionTour, ASilentServerIsGivenUp) {
  order("misbehave?silent=1");
  run(1);
  tap(any<MenuItemButton>());
  ASSERT_TRUE(mentioning("登录中", 10));
  run(31);
  EXPECT_TRUE(mentioning("连接网络失败"));
  EXPECT_FALSE(any<LoadingLayer>());
  run(0.5f);
  tap(showing("确认"));
  run(0.5f);
  order("misbehave");
  enterCity();
}

TEST_P(ConnectionTour, AReconnectionOutlastsBreaksMaintenanceAndSlowness) {
  enterCity();
  for (int answers = 0; answers < 3; ++answers) {  // login, check, the city's data
    EXPECT_TRUE(waitFor([] { return NetCenter::sharedNetCenter()->findNPofType(0)->receiveSilence() > 1; }))
        << "the next packet is the reconnection's";
    order("misbehave?cut=20&times=1&after=" + std::to_string(answers));
    loseConnection();
    attemptFails();
    ASSERT_TRUE(comesBack()) << answers;
  }
  skipNetSeconds(60);  // or it looks like somebody else who plays with the account

  const auto serverIs = [this](int status) {
    order("world", R"({"web": {"servers": [{"id": 1, "status": )" + std::to_string(status) + "}]}}");
  };
  serverIs(3);
  loseConnection();
  attemptFails();
  serverIs(0);
  order("misbehave?late=2500");  // all answers together take longer than the time between two attempts
  ASSERT_TRUE(comesBack());
}

TEST_P(ConnectionTour, TwoDevicesWithOneAccountDontThrowEachOtherOutForEver) {
  enterCity();
  std::list<TestClient> devices;
  const auto playElsewhere = [&] {
    city_ = any<ObliqueMap>();
    devices.emplace_back(LOGIN_PORT).enter(GeneralDataManage::sharedInstance()->GetPlayID());
  };
  for (int times = 0; times < 3; ++times) {
    playElsewhere();
    ASSERT_TRUE(comesBack());
  }
  playElsewhere();
  see("其他设备", 10);
  run(0.5f);
  picture("played_elsewhere");
  EXPECT_EQ(devices.back().ask(0x1008, 1).ReadByte(), 1) << "the other one stays";
  tap(showing("确认"));
  ASSERT_TRUE(any<LoginView>(5));
  enterCity();
}

TEST_P(ConnectionTour, BackAtTheLoginNothingIsReconnected) {
  enterCity();
  CGameManageModule::SharedIntance()->GotoScene(kSceneLogin);
  order("misbehave?close=1&times=1");
  refusesLogin("连接网络失败");
  sound::stopMusic();
  enterCity();
  EXPECT_TRUE(Mix_PlayingMusic()) << "the city's own";
}
