#include "JavaBridge.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <set>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyDataManage.h"
#include "GameLayer/GeneralLayer/IndicatorManager.h"
#include "JavaCall.h"
#include "MarketAPI.h"
#include "tests/net/Peer.h"
#include "tests/net/WebServer.h"
#include "tests/support/JavaHost.h"
#include "tests/support/Stage.h"

using namespace eng;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr const char* kActivity = "com/zorvi/brevantcn/qorin/BrevantAndroidZHCHQorin";

class Host : public Stage {
 protected:
  bool covered() const {
    const auto children = scene()->getChildren();
    return std::ranges::any_of(children, [](Node* child) { return dynamic_cast<IndicatorManager*>(child); });
  }
  bool uncovered() {
    return waitFor([this] { return !covered(); }, [] { frame(); });
  }
  JavaHost host_;
};

TEST_F(Host, AnswersWhatTheGameAsks) {
  host_.set("version = 1.4\nstore-type = 107");
  EXPECT_EQ(JNI_GetGameVersion(), "1.4");
  EXPECT_EQ(getMarketType_JNI(), 107);
  EXPECT_TRUE(checkMail("lord@castle.example"));
  for (const char* text : {"", "lord", "lord@castle", "lord @castle.example"}) EXPECT_FALSE(checkMail(text));
  EXPECT_EQ(callJava<std::string>(kActivity, "NSLocalizedString", std::string("no such text"), std::string()),
            "no such text");
}

TEST_F(Host, WhatIsMissingOrThrowsIsEmptyAndHarmsNoLaterCall) {
  EXPECT_EQ(callJava<int>("com/zorvi/None", "none"), 0);
  EXPECT_EQ(callJava<bool>(kActivity, "none", 5), false);
  EXPECT_EQ(callJava<int>("java/lang/Integer", "parseInt", std::string("x")), 0);
  EXPECT_EQ(callJava<int>("java/lang/Integer", "parseInt", std::string("12")), 12);
}

TEST_F(Host, TextsKeepEveryCharacter) {
  const std::string text = "城堡 é 😀";
  const auto set = [&] {
    return callJava<std::string>("java/lang/System", "setProperty", std::string("tested"), text);
  };
  set();
  EXPECT_EQ(set(), text);
}

TEST_F(Host, AStoreLoginIsTakenOverOnceAndUncoversTheScreen) {
  std::string userID, userName;
  host_.set("user-id = u1\nuser-name = 王");
  MarketAPI::GetSharedInstance()->openLoginInterface();
  EXPECT_TRUE(covered());
  ASSERT_TRUE(uncovered());
  EXPECT_TRUE(takeStoreAccount(userID, userName));
  EXPECT_EQ(userID + userName, "u1王");
  EXPECT_FALSE(takeStoreAccount(userID, userName));

  host_.set("login = cancel");
  MarketAPI::GetSharedInstance()->openLoginInterface();
  ASSERT_TRUE(uncovered());
  EXPECT_FALSE(takeStoreAccount(userID, userName));
}

TEST_F(Host, AStoreThatCannotBeCalledCoversNothing) {
  JavaVM* const vm = std::exchange(java::vm, nullptr);
  MarketAPI::GetSharedInstance()->openLoginInterface();
  java::vm = vm;
  frame();
  EXPECT_FALSE(covered());
}

TEST_F(Host, APaymentIsReportedToTheWebHost) {
  WebServer web;
  std::vector<std::string> paid;
  std::set<std::string> numbers;
  std::atomic<bool> isBroken = false;
  std::atomic<int> reports = 0, failures = 0;
  web.Get("/store/paid", [&](const httplib::Request& request, httplib::Response& response) {
    if (isBroken) {  // as a host in front of it may say
      constexpr int kAnswers[] = {503, 302, 404, 200};
      response.status = kAnswers[std::min<int>(failures++, 3)];
      return response.set_content("<p>Welcome to our network</p>", "text/html");
    }
    if (request.get_param_value("offer") == "9") {
      response.status = 404;
      return response.set_content("not sold", "text/plain");
    }
    response.set_content("credited", "text/plain");
    paid.push_back(request.get_param_value("player") + " " + request.get_param_value("offer"));
    numbers.insert(request.get_param_value("payment"));
    ++reports;
  });
  web.start();
  host_.setWebHost("127.0.0.1:" + std::to_string(web.port));
  auto* offers = new MoreMoneyDataManage();
  offers->AddRechargeInfo({5, 1, 6.5, 60});
  GeneralDataManage::sharedInstance()->addManager(offers);
  GeneralDataManage::sharedInstance()->SetPlayerID(1000007);

  const auto pay = [&](int offer, const char* settings) {
    paid.clear();
    host_.set(settings);
    MarketAPI::GetSharedInstance()->rechargeMoney(offer);
    EXPECT_TRUE(uncovered());
    return paid;
  };
  EXPECT_THAT(pay(5, ""), ElementsAre("1000007 5"));
  EXPECT_THAT(pay(5, ""), ElementsAre("1000007 5"));
  EXPECT_EQ(numbers.size(), 2u) << "each payment has its own";
  isBroken = true;
  const auto folder = callJava<std::string>("java/lang/System", "getProperty", std::string("host.folder"));
  std::filesystem::remove_all(folder + "/payments");
  std::ofstream(folder + "/payments") << "no folder, so that nothing can be kept";
  EXPECT_THAT(pay(5, "report-seconds = 1"), IsEmpty());
  EXPECT_TRUE(waitFor([&] { return failures == 4; }, [] { frame(); }));
  isBroken = false;
  EXPECT_TRUE(waitFor([&] { return reports == 3; }, [] { frame(); })) << "until the web host takes it";
  std::filesystem::remove(folder + "/payments");

  std::filesystem::create_directory(folder + "/payments");
  std::ofstream(folder + "/payments/a") << "player=7&offer=5&payment=a";
  std::ofstream(folder + "/payments/b") << "player=7&offer=9&payment=b";
  for (const char* unreadable : {"/payments/c", "/payments/d", "/payments/e"})
    std::filesystem::create_directory(folder + unreadable);
  paid.clear();
  initMarket_JNI();
  const auto kept = [&](const char* payment) { return std::filesystem::exists(folder + payment); };
  EXPECT_TRUE(waitFor([&] { return !kept("/payments/a") && !kept("/payments/b"); }, [] { frame(); }));
  EXPECT_THAT(paid, ElementsAre("7 5")) << "one of an earlier start";
  EXPECT_THAT(pay(5, "payment = cancel"), IsEmpty());
  EXPECT_THAT(pay(6, ""), IsEmpty()) << "there is no such offer";
  GeneralDataManage::destroyInstance();
}

TEST_F(Host, EndsTheGameAfterAFrame) {
  callJava(kActivity, "ExitGame");
  EXPECT_FALSE(Director::shared()->hasEnded());
  frame();
  EXPECT_TRUE(Director::shared()->hasEnded());
}

}  // namespace
