/*
 * Goes through the ranking boards, first against the server of the tour and then against a web
 * host of the test's own that gives broken, late or absurd answers. Boards are chosen and pages
 * turned by taps, followed by a wait until the request is done. RankHost answers on threads of its
 * own, so what the test sets and the handler reads is an atomic or kept under a lock. A failed
 * request must leave the page that was shown.
 */
#include <atomic>
#include <mutex>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/GeneralLayer/IndicatorManager.h"
#include "GameLayer/LayerModule/ChatLayer/ChatPlayerMenu.h"
#include "GameLayer/LayerModule/FriendLayer/FriendInfoLayer.h"
#include "GameLayer/LayerModule/RankLayer/RankLayer.h"
#include "engine/net/Http.h"
#include "engine/ui/Menu.h"
#include "tests/net/WebServer.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// A player among the server's inhabitants.
class RankingsTour : public GameTour {
 protected:
  RankingsTour() { inhabited_ = true; }

  // The text is put behind an existing member and so begins with a comma, or is empty.
  void enterWith(const std::string& player) {
    order("world", R"({"newPlayer": {"name": "Arthur", "x": 30, "y": 31, "effects": [])" + player + "}}");
    enterCity();
  }
  void openRankings() {
    run(1);
    tap(see("排行"));
    run(0.5f);
    waitUntilFree();
  }
  void choose(const char* board) {
    tap(showing(board));
    waitUntilFree();
    run(0.3f);
  }
  void turn(const char* arrow) {
    tap(named(arrow));
    waitUntilFree();
  }
  /// A minute later the board is another.
  void lookAgain() {
    order("skip?seconds=60");
    // Another board is visited in between, so that coming back shows this one anew.
    choose("城池");
    choose("君主");
  }
  /// Changes something of a player on the server.
  void change(int player, const std::string& what) {
    order("world", R"({"players": {")" + std::to_string(player) + "\": {" + what + "}}}");
  }
  static int own() { return GeneralDataManage::sharedInstance()->GetPlayID(); }
};
class RankingsLook : public RankingsTour {};

INSTANTIATE_TEST_SUITE_P(Window, RankingsTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);
INSTANTIATE_TEST_SUITE_P(Window, RankingsLook, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);

/// A web host that answers with what a test gives it, or not at all.
struct RankHost {
  RankHost() {
    web.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
      while (silent) std::this_thread::sleep_for(std::chrono::milliseconds(5));
      // Locked after the waiting, not before: otherwise answer() would block while the host is
      // silent, and the test could not exchange the text.
      const std::lock_guard guard(lock);
      asked = request.get_param_value("t") + "/" + request.get_param_value("p");
      response.set_content(body, "text/html");
    });
    web.start();
  }
  // Lets waiting handlers go, so that the web server can stop.
  ~RankHost() { silent = false; }
  void answer(const std::string& text) {
    const std::lock_guard guard(lock);
    body = text;
  }
  std::string lastAsked() {
    const std::lock_guard guard(lock);
    return asked;
  }

  std::atomic<bool> silent = false;
  std::mutex lock;
  std::string body, asked;  // under the lock
  // Declared last and so destroyed first, while the text and the lock its handlers use still
  // exist.
  WebServer web;
};

}  // namespace

TEST_P(RankingsLook, AllBoards) {
  // 2000 won against 1000 lost is 66.67%, shown as 66%.
  enterWith(R"(, "battles": {"attacks": 3000, "won": 2000, "lost": 1000})");
  // Markup in a name, and an amount close to the 2147483647 that a 32-bit int can hold.
  change(1000060, R"("name": "Alexander <b>the Great</b>", "city": {"5002": 2000000000})");
  openRankings();
  const struct {
    const char *title, *shows, *picture;
  } boards[] = {{"君主", "经验", "rank_lords"},       {"城池", "文明度", "rank_cities"},
                {"联盟", "贡献度", "rank_alliances"}, {"军事", "66%(2000/1000)", "rank_battles"},
                {"魔能", "魔能", "rank_magicka"},     {"黄金", "2000000000", "rank_gold"}};
  for (const auto& board : boards) {
    choose(board.title);
    see(board.shows);
    see("更新时间:20");
    picture(board.picture);
  }
  choose("君主");
  turn("next");
  see("2/9");
  picture("rank_second_page");
  tap(see("月龙"));
  run(0.3f);
  picture("rank_tip");
}

TEST_P(RankingsTour, HisRankFollowsHimAndHeMeetsANeighbour) {
  enterWith("");
  openRankings();
  see("排名:66");
  change(own(), R"("lord": {"5301": 60})");
  lookAgain();
  see("排名:1");
  // 61 against his 60 moves him from first place to second.
  change(1000065, R"("lord": {"5301": 61})");
  lookAgain();
  see("排名:2");
  choose("军事");
  see("排名:未上榜");
  change(own(), R"("battles": {"attacks": 30, "won": 30})");
  order("skip?seconds=60");
  choose("黄金");
  choose("军事");
  see("排名:1");

  choose("君主");
  for (int page = 2; page <= 9; ++page) {
    turn("next");
    see(std::to_string(page) + "/9");
  }
  EXPECT_FALSE(named("next"));
  turn("before");
  see("8/9");
  const int neighbour = 1000003;  // 铁山
  tap(scrollTo("铁山"));
  run(0.3f);
  // A tap elsewhere closes the menu and does nothing more; 8/9 shows that the board was not
  // changed.
  tap(showing("黄金"));
  run(0.3f);
  EXPECT_FALSE(any<ChatPlayerMenu>());
  see("8/9");
  tap(see("铁山"));
  tap(see("查看详情"));
  run(0.5f);
  waitUntilFree();
  see(std::to_string(neighbour));
  EXPECT_TRUE(any<FriendInfoLayer>());
  tap(named("close"));
  run(0.5f);
  tap(see("铁山"));
  tap(see("加为好友"));
  EXPECT_TRUE(waitFor([] { return playerData<FriendInfoDataManage>()->GetFriendInfo(neighbour); }));
}

TEST_P(RankingsTour, AFailingWebHostLeavesThePageAsItIs) {
  RankHost host;
  const auto page = [](const std::string& rows, const char* count = "3") {
    return R"({"data":)" + rows + R"(,"count":)" + count + R"(,"pm":"7","refreshtime":0})";
  };
  const auto confirm = [this] {
    see("获取排行失败", 10);
    EXPECT_FALSE(any<IndicatorManager>());
    run(0.5f);  // its button runs from a tap while the box grows
    tap(see("确认"));
    run(0.5f);
    EXPECT_FALSE(mentioning("获取排行失败"));
  };
  const auto fails = [&] {
    tap(named("next"));
    confirm();
    see("1/3");
  };
  enterWith("");
  WEB_HOSTNAME = "127.0.0.1:" + std::to_string(host.web.port);
  openRankings();
  confirm();  // the host says nothing
  host.answer(page(R"([{"pid":1000001,"Nickname":"Found"}])"));
  choose("君主");
  see("Found");

  // None of these is an object with rows: a page of HTML, nothing, an empty list, a number.
  for (const char* errorPage : {"<h1>302 Found</h1>", "", "[]", "7"}) {
    host.answer(errorPage);
    fails();
    // Board 0 and page 2 in every round, because a failure does not advance the page.
    EXPECT_EQ(host.lastAsked(), "0/2");
  }
  // Short limits, so that the silent host is given up within the 10 seconds that confirm waits.
  setHttpTimeouts(1, 1, 1);
  host.silent = true;
  fails();
  host.silent = false;
  const std::string name = std::exchange(WEB_HOSTNAME, "127.0.0.1:1");
  fails();
  WEB_HOSTNAME = name;
  setHttpTimeouts(10, 15);

  // The indicator goes with the connection to the game server; then another board can be chosen.
  host.answer(page(R"([{"pid":1000001,"Nickname":"Late"}])"));
  host.silent = true;
  tap(named("next"));
  run(0.1f);
  CustomIndicator::sharedInstance()->StopRunning();
  run(0.1f);
  tap(showing("联盟"));
  run(0.1f);
  EXPECT_TRUE(any<IndicatorManager>());
  // Requests still held take this text once the host speaks; 1/3 below shows that the page turned
  // on the old board left no trace.
  host.answer(page(R"([{"aid":3,"Name":"Lions"}])"));
  host.silent = false;
  waitUntilFree();
  see("Lions");
  see("1/3");

  // Numbers beyond 32 bits, wrong types, entries that are no objects and a negative count: the
  // board must show 0/0 and the markup as plain text.
  host.answer(page(
      R"([{"pid":99999999999,"Nickname":["x"],"Level":"<b>","Gold":1e38,"Exp":-99999999999},5,null,{"Nickname":"<font color=red>%s%n</font>","pid":"-1"}])",
      "-5"));
  choose("黄金");
  see("0/0");
  see("<font");
  picture("rank_absurd");
  // Here the rows are an object and the count is a word.
  host.answer(R"({"data":{"a":{"Nickname":7}},"count":"many","pm":{},"refreshtime":1e99})");
  choose("魔能");
  see("0/0");
}
