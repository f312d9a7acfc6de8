/*
 * Measures how long the game's lists take to open, to refresh and to take in a chat line, with
 * data fed straight into the client's modules. Each benchmark first builds an Others outside the
 * timed loop, which starts the modules, fills in players and an alliance and provides a scene. The
 * loop then creates a list and passes it to show, or keeps one list in the scene and runs frames
 * over it.
 */
#include <benchmark/benchmark.h>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/ChatModule/PlayerChatDataManager.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceMemberLayer.h"
#include "GameLayer/LayerModule/ChatLayer/ChatLayer.h"
#include "GameLayer/LayerModule/EmailLayer/MessageScrollLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/PlayerList.h"
#include "GameLayer/LayerModule/FriendLayer/FriendLayer.h"
#include "GameResourceModule.h"
#include "engine/scene/Director.h"
#include "server/StandIn.h"
#include "tests/support/Memory.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// A player with 100 enemies, the first 65 in his alliance, and an empty scene.
struct Others {
  // The members below are made before this body runs, so the modules find the folder, the
  // resources and the window ready.
  Others() {
    GameResourceModule::SharedIntance()->InitModule();
    server::loadTables();
    GeneralDataManage::sharedInstance()->InitModule();
    ControlModuleManage::SharedIntance()->InitModule();
    SocketModule::SharedIntance()->InitAfterLogin();
    for (int id = 1; id <= 100; ++id) {
      playerData<PlayMilitaryRelation>()->AddEnemyPlayer(id, 1);
      PlayerInfo player;
      player.playerId = id;
      player.nickname = "仇人" + std::to_string(id);
      playerData<GamePlayerInfoManage>()->AddPlayInfo(player);
    }
    auto* alliances = AllianceInfoDataManage::GetIntance();
    AllianceBasicInfo alliance;
    alliance.president = 1;
    alliance.level = 10;
    AllianceMembers members;
    // With the president, player 1, this makes 65: players 2 and 3 are managers, 4 to 65 plain
    // members. Player 2 gets the numbers 20 and 2000, so no two rows are alike.
    for (unsigned id = 2; id <= 65; ++id)
      (id <= 3 ? members.managers : members.members).push_back({id, int(id) * 10, int(id) * 1000});
    alliances->SSendAIDBack(true, unsigned(GeneralDataManage::sharedInstance()->GetPlayID()), 1);
    alliances->SSendAInfoBack(true, 1, alliance);
    alliances->SSendARankBack(true, 1, 1);
    alliances->SSendAMemberListBack(true, 1, members);
    Director::shared()->replaceScene(scene);
    Director::shared()->frame(0, false);
  }
  ~Others() {
    // The scene goes before the modules whose data its nodes show. The members follow after this
    // body in reverse order, the folder last.
    Director::shared()->reset();
    SocketModule::DestoryIntance();
    ControlModuleManage::DestoryIntance();
    GeneralDataManage::destroyInstance();
  }

  // The time of a list covers its creation by the caller, one drawn frame and its removal.
  // Removing it leaves the scene empty for the next round.
  void show(Node* list) const {
    scene->addChild(list);
    Director::shared()->frame(1 / 60.f, true);
    list->removeFromParent();
  }

  const WritableFolder folder;
  const PackedResources resources;
  const OffscreenWindow window;
  const Ref<Node> scene = Node::create();
};

}  // namespace

static void openingEnemies(benchmark::State& state) {
  const Others others;
  for (auto _ : state) others.show(PlayerList::create(PlayerList::Enemies));
}
BENCHMARK(openingEnemies)->Unit(benchmark::kMillisecond);

static void openingMembers(benchmark::State& state) {
  const Others others;
  for (auto _ : state) others.show(AllianceMemberLayer::create());
}
BENCHMARK(openingMembers)->Unit(benchmark::kMillisecond);

/// What the open list does twice a second.
static void refreshingEnemies(benchmark::State& state) {
  const Others others;
  others.scene->addChild(PlayerList::create(PlayerList::Enemies));
  // Half a second passes in a single frame, so the refresh falls due in each round. Nothing is
  // drawn, which keeps the cost of drawing out of the result.
  for (auto _ : state) Director::shared()->frame(0.5f, false);
}
BENCHMARK(refreshingEnemies)->Unit(benchmark::kMicrosecond);

static void openingFriends(benchmark::State& state) {
  const Others others;
  // The friends are taken from the 100 players of Others, so an Arg above 100 would bring in
  // friends without a name.
  for (int id = 1; id <= state.range(); ++id) playerData<FriendInfoDataManage>()->AddFriend(id, 0, 0);
  for (auto _ : state) others.show(FriendLayer::create());
}
BENCHMARK(openingFriends)->Arg(8)->Arg(100)->Unit(benchmark::kMillisecond);

static void openingMail(benchmark::State& state) {
  const Others others;
  std::vector<CMail> mails;
  for (int id = 1; id <= state.range(); ++id)
    mails.push_back({.id = id, .senderId = 7, .title = "信" + std::to_string(id), .content = "见信如面"});
  auto* store = playerData<PlayerMailData>();
  store->SetMailSize(PlayerMail, int(mails.size()));
  store->FeedMail(PlayerMail, mails);
  const auto open = [](int) {};
  for (auto _ : state) others.show(MessageScrollLayer::create(PlayerMail, call(others.scene.get(), open)));
}
BENCHMARK(openingMail)->Arg(10)->Arg(200)->Unit(benchmark::kMillisecond);

/// A line on the strip of the main screen.
static void hearingAChatLine(benchmark::State& state) {
  const Others others;
  others.scene->addChild(ChatLayer::create(ChatAll, Size{128, 40}));
  // Each line gets a frame of its own, and the pool is drained so that released objects do not
  // count as growth.
  const auto hear = [](int lines, bool draws) {
    for (int i = 0; i < lines; ++i) {
      playerData<PlayerChatDataManager>()->FeedChatData(
          {.senderId = 7,
           .senderName = "邻居",
           .content = "今天天气不错，我的金矿升到了三级。" + std::to_string(i)});
      Director::shared()->frame(1 / 60.f, draws);
      drainReleasePool();
    }
  };
  hear(100, false);  // the driver keeps much of what it has drawn
  const size_t before = allocatedBytes();
  hear(10000, false);
  // Both sizes become double before the subtraction, as an unsigned difference would wrap round if
  // memory had shrunk.
  state.counters["bytes after 10000 more"] = double(allocatedBytes()) - double(before);
  for (auto _ : state) hear(1, true);
}
BENCHMARK(hearingAChatLine)->Unit(benchmark::kMillisecond);
