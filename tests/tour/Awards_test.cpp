/*
 * Checks the welcome windows: announcements, gifts and the daily draw. The server's world is
 * ordered before the player enters the city, where the announcements open by themselves; closing
 * them leads on to the draw if one is left. Results are read from AwardData and the storage,
 * because a window may close before its answer comes. Days pass by skip(), and lost or missing
 * answers are made with order("misbehave...").
 */
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/Rules/Days.h"
#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameClass/SubModule/CampaignModule/CampaignControl.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/LayerModule/CampaignLayer/CampaignAndWelfareLayer.h"
#include "GameLayer/LayerModule/CampaignLayer/CampaignDetailLayer.h"
#include "GameLayer/LayerModule/CampaignLayer/EverydayAwardLayer.h"
#include "engine/net/Http.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// A player whom the game welcomes with the announcements and the daily draw.
struct AwardsLook : GameTour {
  AwardsLook() { welcomed_ = true; }
  // The base goes first, then the order, and both before a test enters the city. The 300 diamonds
  // are just what the recharge gift asks for, so it can be claimed at once.
  void SetUp() override {
    GameTour::SetUp();
    order("world", R"({"newPlayer": {"diamondsBought": 300}})");
  }
  void closeWindow() {
    tap(named("close"));
    run(0.5f);
  }
};
// A type of its own lets the same fixture run twice over: AwardsLook takes its pictures at all
// window sizes, while these longer tests run at one.
struct AwardsTour : AwardsLook {};

INSTANTIATE_TEST_SUITE_P(Window, AwardsLook, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);
INSTANTIATE_TEST_SUITE_P(Window, AwardsTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

}  // namespace

TEST_P(AwardsLook, Windows) {
  enterCity();
  ASSERT_TRUE(any<CampaignAndWelfareLayer>(5));
  run(1);
  picture("announcements");
  tap(showing("福利"));
  see("充值达到300钻石即可领取");
  picture("gifts");
  tap(showing("抽奖"));
  see("连续登录1天,今日剩余次数:1");
  run(0.5f);
  picture("daily_draw");
  // The tab and the button on its page bear the same words, so the first tap opened the page and
  // this one draws.
  tap(showing("抽奖"));
  // The count falls to 0 with the answer, and the pictures are timed from there: after 2 seconds
  // the draw still runs, after 7 it has ended.
  ASSERT_TRUE(waitFor([] { return playerData<AwardData>()->getLeftTimes() == 0; }));
  run(2);
  picture("daily_draw_running");
  run(5);
  picture("daily_draw_won");
  closeWindow();
  picture("gifts_badge");
  CampaignDetailLayer::createWithContent("魔法学院正在筹备奥术祭典。")->open();
  run(1);
  picture("announcement_detail");
}

TEST_P(AwardsTour, GiftsAreClaimedAndAPaymentBringsAnother) {
  enterCity();
  ASSERT_TRUE(any<CampaignAndWelfareLayer>(5));
  run(0.5f);
  tap(showing("福利"));
  // Several rows have a button "可领取", so it is found by the text of its own row. The claimed gift
  // then gives way to the one for level 5.
  tap(beside(see("君主等级达到1级即可领取"), "可领取"));
  see("君主等级达到5级即可领取");
  EXPECT_TRUE(showing("领取成功", 1));
  tap(beside(scrollTo("充值达到300钻石即可领取"), "可领取"));
  ASSERT_TRUE(showing("已领取", 5));
  EXPECT_EQ(playerData<AwardData>()->getAwardNum(), 1) << "the first recharge";

  const std::string player = std::to_string(GeneralDataManage::sharedInstance()->GetPlayID());
  // The payment is reported to the web server directly, past the game's shop. The game has to
  // learn of it through its own connection, so the answer to this request is ignored.
  httpGet("http://" + WEB_HOSTNAME + "/store/paid?offer=6&payment=1&player=" + player,
          call(any<CampaignAndWelfareLayer>(), [] {}));
  // One gift was left, and the payment adds at least two: 1 + 2 = 3.
  EXPECT_TRUE(waitFor([] { return playerData<AwardData>()->getAwardNum() >= 3; }));

  restart();
  enterCity();
  EXPECT_TRUE(waitFor([this] { return any<CampaignAndWelfareLayer>(); }));
  closeWindow();
  // Today's draw wasn't used before the restart, so it is offered again once the announcements are
  // closed.
  see("连续登录1天,今日剩余次数:1");
}

// Loses the answer to a draw and expects one prize for it all the same, then goes into the next
// day, which brings two draws.
TEST_P(AwardsTour, ADrawIsPaidOnceAndANewDayBringsMore) {
  constexpr int kPrize = 22107;
  const auto prizes = [] { return playerData<StorageDataManage>()->GetGoodCount(kPrize); };
  // The first order clears the table of prizes and the second puts in a single one. Each draw
  // therefore yields 22107, and prizes() counts the draws.
  order("world", R"({"dailyPrizes": null})");
  order("world", R"({"dailyPrizes": {"22107": 1}})");
  enterCity();
  ASSERT_TRUE(any<CampaignAndWelfareLayer>(5));
  run(1);
  tap(showing("抽奖"));
  run(0.5f);
  // A weak reference turns empty when the window is destroyed, which is how the test notices that
  // the lost line has closed it.
  const Weak<EverydayAwardLayer> window = any<EverydayAwardLayer>();
  order("misbehave?cut=0&times=1");
  tap(showing("抽奖"));
  ASSERT_TRUE(waitFor([&] { return !window; }, 20)) << "the connection was lost before the answer";
  ASSERT_TRUE(waitFor([&] { return prizes() == 1; }, 20));
  waitUntilFree();
  run(1);
  EXPECT_FALSE(any<EverydayAwardLayer>()) << "there is nothing to draw today";

  EverydayAwardLayer::open();
  run(1);
  tap(showing("抽奖"));
  see("今日剩余次数已经用完");
  run(0.5f);
  tap(showing("确认"));
  const time_t now = CGamePlayer::SharedIntance()->GetRemoteTime().time();
  // Skips to three seconds past midnight by the server's clock: with 3600 seconds left of the day
  // it skips 3603.
  skip(int(nextDay(now) - now) + 3);
  see("连续登录2天,今日剩余次数:2");
  run(0.5f);
  tap(showing("抽奖"));
  see("连续登录2天,今日剩余次数:1");
  run(1);
  // Only a second has passed since the last draw, so this tap falls into its running light. One
  // prize from yesterday and one from today make 2; a third would mean that the tap had counted.
  tap(showing("抽奖"));
  run(6);
  EXPECT_EQ(prizes(), 2) << "while the light runs, nothing is pressed";
  EXPECT_TRUE(showing("x1"));
}

TEST_P(AwardsTour, ANewDayIsAskedForUntilTheServerAnswers) {
  enterCity();
  ASSERT_TRUE(any<CampaignAndWelfareLayer>(5));
  run(0.5f);
  closeWindow();
  // The server is silent while the day changes, so the first question about the new day gets no
  // answer.
  order("misbehave?silent=1");
  const time_t now = CGamePlayer::SharedIntance()->GetRemoteTime().time();
  skip(int(nextDay(now) - now) + 3);
  order("misbehave");
  // Still the old day's count, which proves that the change below comes from a repeated question.
  EXPECT_EQ(playerData<AwardData>()->getLogindays(), 1);
  skip(30);
  ASSERT_TRUE(waitFor([] { return playerData<AwardData>()->getLogindays() == 2; }));
  run(1);
  EXPECT_FALSE(any<EverydayAwardLayer>()) << "he is playing";
}

TEST_P(AwardsTour, AFullBagKeepsTheDraw) {
  // One piece and 299 more from the loop make 300, enough to leave no room for a prize. The
  // refused draw must not be used up.
  std::string pieces = R"({"id": 61001})";
  for (int i = 1; i < 300; ++i) pieces += R"(,{"id": 61001})";
  order("world", R"({"newPlayer": {"equipment": [)" + pieces + "]}}");
  enterCity();
  ASSERT_TRUE(any<CampaignAndWelfareLayer>(5));
  run(1);
  tap(showing("抽奖"));
  run(0.5f);
  tap(showing("抽奖"));
  see("背包空间不足");
  run(0.5f);
  tap(showing("确认"));
  see("连续登录1天,今日剩余次数:1");
}

TEST_P(AwardsTour, AnnouncementsComeOrTheGameGoesOn) {
  order("world", R"({"dailyPrizes": null, "web": {"announcements": []}})");
  enterCity();
  ASSERT_TRUE(any<CampaignAndWelfareLayer>(5));
  run(1);
  EXPECT_FALSE(mentioning("活动内容"));
  picture("announcements_none");
  closeWindow();
  controlModule<CampaignControl>()->RequestCampaignList();  // as the window did; its answer comes late
  run(0.5f);
  // The late answer may refresh the data but must not bring back a window he has closed, so half a
  // second without one is the success here.
  EXPECT_FALSE(waitFor([this] { return any<CampaignAndWelfareLayer>(); }, 0.5f)) << "he has closed it";
  CampaignAndWelfareLayer::open();
  run(0.5f);

  order("world", R"({"web": {"announcements": [{"title": "一"}, {"title": "二"}, {"title": "三"},
                     {"title": "四"}, {"title": "五", "text": "最后"}]}})");
  // The window was opened before the new list was ordered; leaving the tab and coming back makes
  // it show the five announcements.
  tap(showing("福利"));
  run(0.5f);
  tap(showing("活动"));
  see("1/5");
  for (const char* page : {"2/5", "3/5", "4/5", "5/5"}) {
    drag(see("活动时间:长期有效"), {-200, 0});
    see(page);
  }
  see("最后");
  closeWindow();

  // Kept apart so that the second pass appends to the plain host name and not to the one with
  // "/nowhere".
  const std::string host = WEB_HOSTNAME;
  for (const char* wrong : {"/nowhere", "0"}) {  // a page that isn't there, a host that isn't
    WEB_HOSTNAME = host + wrong;
    auto* announcements = controlModule<CampaignControl>();
    announcements->RequestCampaignList(call(announcements, [] { CampaignAndWelfareLayer::openByItself(); }));
    ASSERT_TRUE(waitFor([&] { return any<CampaignAndWelfareLayer>() || any<CustomAlertLayer>(); }, 15));
    run(1);
    // With the missing page the window still opens and shows the five announcements he already
    // had; only the host that can't be reached leads to an alert.
    EXPECT_TRUE(mentioning(*wrong == '/' ? "1/5" : "获取公告失败"));
    if (*wrong == '/') closeWindow();
  }
}
