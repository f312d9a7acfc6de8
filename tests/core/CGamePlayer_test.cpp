#include "GameClass/CGamePlayer.h"

#include <gtest/gtest.h>

#include "GameClass/CAutoLoginModule.h"
#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "tests/net/Peer.h"

namespace {

class GamePlayer : public testing::Test {
 protected:
  ~GamePlayer() override {
    CGamePlayer::DestoryIntance();
    GeneralDataManage::destroyInstance();
    NetCenter::releaseNetCenter();
  }

  /// The real clock goes on meanwhile, for some seconds at most.
  static bool isSoonAfter(const char* text, const GameDate& date) {
    GameDate start;
    start.str_to_datetime(text);
    return date >= start && (date - start).time() < 20;
  }

  CGamePlayer* player_ = CGamePlayer::SharedIntance();
};

TEST_F(GamePlayer, BothClocksGoOnSinceTheSynchronisation) {
  EXPECT_LE((GameDate() - player_->GetCurGameTime()).time(), 1) << "local time before the first login";
  player_->SetCurGameTime("2013-05-01 12:00:00");
  skipGameSeconds(90);
  EXPECT_TRUE(isSoonAfter("2013-05-01 12:01:30", player_->GetCurGameTime()));
  player_->SetRemoteTime("2013-05-02 00:00:00");
  EXPECT_TRUE(isSoonAfter("2013-05-02 00:01:30", player_->GetRemoteTime()));
}

TEST_F(GamePlayer, NewPlayerHasNoRole) {
  EXPECT_FALSE(player_->CheckNewPlayer());
  auto* lord = new BaseDataProperty(ModuleID::Lord);
  GeneralDataManage::sharedInstance()->addManager(lord);
  const std::vector<std::pair<int, double>> fresh = {{5301, 1}, {5303, 0}, {5310, -1}, {5311, -1}};
  const auto fill = [&] {
    lord->clearBaseData();
    for (auto [property, value] : fresh) lord->SetModuleProperty(OperateSet, property, value);
  };
  fill();
  EXPECT_TRUE(player_->CheckNewPlayer());
  for (auto [property, value] : fresh) {
    fill();
    lord->SetModuleProperty(OperateSet, property, 2);
    EXPECT_FALSE(player_->CheckNewPlayer()) << property;
  }
  fill();
  lord->SetModuleStringProperty(Property::Name, "Bo");
  EXPECT_FALSE(player_->CheckNewPlayer()) << "exiled without experience";
}

TEST_F(GamePlayer, ALostConnectionStartsOneReconnection) {
  NetCenter* center = NetCenter::sharedNetCenter();
  CAutoLoginModule* reconnection = CAutoLoginModule::GetInstance();
  const auto reaches = [&](int state) { return waitFor([&] { return center->getState() == state; }, [] {}); };
  Peer peer;
  center->connectHost("127.0.0.1", peer.port());
  peer.accept();
  ASSERT_TRUE(reaches(kNetConnected));
  player_->SetNetConnectState(kNetConnected);
  player_->HandleNetConnect();
  EXPECT_FALSE(reconnection->isAutoLogin());

  peer.close();
  ASSERT_TRUE(reaches(kNetDisconnected));
  player_->HandleNetConnect();
  EXPECT_TRUE(reconnection->isAutoLogin());
  reconnection->stopAutoLogin();
  player_->HandleNetConnect();
  EXPECT_FALSE(reconnection->isAutoLogin()) << "the watch is armed by the next connection only";
}

}  // namespace
