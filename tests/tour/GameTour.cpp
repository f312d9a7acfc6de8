/*
 * Gives each test a world of its own: a server, orders that shape its inhabitants and its new
 * player, a configuration that points at this server, and then the game. Tests reach the city
 * through enterCity and change the world through order, which hands its text straight to the
 * server. The game ends before the server in TearDown, and restart replaces the game alone.
 */
#include "tests/tour/GameTour.h"

#include "GameConfig.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/IndicatorManager.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/CampaignLayer/CampaignAndWelfareLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/LoginLayer/CreateRoleLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "tests/support/BuildFolder.h"
#include "tests/support/ServerProgram.h"

using namespace eng;

INSTANTIATE_TEST_SUITE_P(Window, GameTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);
INSTANTIATE_TEST_SUITE_P(Window, GameLook, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);

GameTour::GameTour() = default;
GameTour::~GameTour() = default;

void GameTour::SetUp() {
  server_ = std::make_unique<ServerProgram>(std::vector<std::string>{"--web", webFolder()});
  if (!inhabited_) order("world", R"({"players": null, "alliances": null})");
  if (!newcomer_) order("world", R"({"newPlayer": {"tutorialStep": 56}})");
  if (!welcomed_) order("world", R"({"dailyPrizes": null})");

  // The game finds the configuration in its writable folder first.
  std::string config;
  ASSERT_TRUE(files::read("GameConfig.txt", config));
  folder_.put("GameConfig.txt", config + "\nweb-host = " + server_->webHost() + "\n");
  // A GameConfig left from an earlier test would still name that test's web host.
  SingleInstance<GameConfig>::destroy();

  LOGIN_PORT = 0;
  game_ = std::make_unique<GameApplication>(resourceFolder());
  Tour::SetUp();
}

void GameTour::TearDown() {
  Tour::TearDown();
  game_ = nullptr;
  server_ = nullptr;
}

void GameTour::enterCity() {
  run(1);  // the button slides in
  tap(any<MenuItemButton>());
  ASSERT_TRUE(waitFor([this] { return any<CreateRoleLayer>() || any<ObliqueMap>(); }, 30));
  if (any<CreateRoleLayer>()) createRole("Player" + std::to_string(++lastName_));
  ASSERT_TRUE(any<ObliqueMap>(30));
  // The exchange stands first so that the visit is noted even while the guide leads. Only the
  // first entry after a start goes on to look for the announcements; a later one would wait for
  // nothing.
  const bool opens = !std::exchange(hasSeenCity_, true) && !GuideRegister::sharedInstance()->isLeading();
  if (!opens || welcomed_) return;
  if (Node* announcements = any<CampaignAndWelfareLayer>(5)) announcements->removeFromParent();
}

void GameTour::createRole(const std::string& name) {
  run(0.5f);  // its window opens, and the tap that led here is over
  tap(any<EditBox>());
  type(name);
  tap(see("完成创建"));
}

void GameTour::waitUntilFree() {
  EXPECT_TRUE(waitFor([this] { return !any<IndicatorManager>(); }));
}

void GameTour::run(float seconds) {
  constexpr float kAnswered = 0.3f, kPatience = 3;
  Tour::run(seconds);
  // Unlike waitUntilFree this fails no test: after 3 seconds without an answer it goes on. A
  // run(0.2f) does not wait at all, as 0.2 is below 0.3.
  if (seconds >= kAnswered) waitFor([this] { return !any<IndicatorManager>(); }, kPatience);
}

void GameTour::restart() {
  // Tour's own TearDown, not the override, so that the server and its world stay for the second
  // game.
  Tour::TearDown();
  game_ = nullptr;
  hasSeenCity_ = false;
  game_ = std::make_unique<GameApplication>(resourceFolder());
  Tour::SetUp();
}

void GameTour::skip(int seconds) {
  order("skip?seconds=" + std::to_string(seconds));
  skipGameSeconds(seconds);
  run(1);  // the countdowns show it
}

std::string GameTour::attack(int type, int seconds, int soldiers) {
  const time_t now = time(nullptr), declared = now - 180;
  // A piece without outer braces, to be put among the fields of a record. The war is dated 180
  // seconds back, while the army sets out now.
  return R"("wars": {"declared": {"1000100": )" + std::to_string(declared) +
         R"(}}, "marches": {"out": [{"target": 1000100, "type": )" + std::to_string(type) + R"(, "begin": )" +
         std::to_string(now) + R"(, "seconds": )" + std::to_string(seconds) + R"(, "troops": {"5101": )" +
         std::to_string(soldiers) + "}}]}";
}

std::string GameTour::order(const std::string& what, const std::string& text) {
  return server_->order(what, text);
}
