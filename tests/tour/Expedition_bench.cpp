#include <benchmark/benchmark.h>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameLayer/LayerModule/ExpeditionLayer/PlayerList.h"
#include "GameResourceModule.h"
#include "engine/scene/Director.h"
#include "server/StandIn.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// A player with 100 enemies, and an empty scene.
struct Enemies {
  Enemies() {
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
    Director::shared()->replaceScene(scene);
    Director::shared()->frame(0, false);
  }
  ~Enemies() {
    Director::shared()->reset();
    SocketModule::DestoryIntance();
    ControlModuleManage::DestoryIntance();
    GeneralDataManage::destroyInstance();
  }

  const WritableFolder folder;
  const PackedResources resources;
  const OffscreenWindow window;
  const Ref<Node> scene = Node::create();
};

}  // namespace

static void openingEnemies(benchmark::State& state) {
  const Enemies enemies;
  for (auto _ : state) {
    PlayerList* list = PlayerList::create(PlayerList::Enemies);
    enemies.scene->addChild(list);
    Director::shared()->frame(1 / 60.f, true);
    list->removeFromParent();
  }
}
BENCHMARK(openingEnemies)->Unit(benchmark::kMillisecond);

/// What the open list does twice a second.
static void refreshingEnemies(benchmark::State& state) {
  const Enemies enemies;
  enemies.scene->addChild(PlayerList::create(PlayerList::Enemies));
  for (auto _ : state) Director::shared()->frame(0.5f, false);
}
BENCHMARK(refreshingEnemies)->Unit(benchmark::kMicrosecond);
