#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/CSceneManage.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapLayer.h"
#include "GameResourceModule.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"
#include "server/StandIn.h"
#include "tests/support/Memory.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// The window with the world map, in whose middle so many players live side by side.
struct World {
  explicit World(int players) {
    GameResourceModule::SharedIntance()->InitModule();
    server::loadTables();
    GeneralDataManage::sharedInstance()->SetPlayerID(1000000);
    GeneralDataManage::sharedInstance()->InitModule();
    ControlModuleManage::SharedIntance()->InitModule();
    SocketModule::SharedIntance()->InitAfterLogin();
    playerData<GamePlayerInfoManage>()->AddPlayInfo({.playerId = 1000000, .cellX = 99, .cellY = 150});
    open();
    for (int i = 1; i <= players; ++i) {
      playerData<GamePlayerInfoManage>()->AddPlayInfo(
          {.playerId = 1000000 + i, .nickname = "玩家" + std::to_string(i), .cityLevel = i % 12});
      playerData<WorldMapDataManage>()->SetPlayerPosition(100 + i % 100, 100 + i / 100, 1000000 + i);
    }
  }
  ~World() {
    Director::shared()->reset();
    SocketModule::DestoryIntance();
    ControlModuleManage::DestoryIntance();
    GeneralDataManage::destroyInstance();
  }
  static void open() {
    CGeneralLayerManage::SharedIntance()->GotoScene(kSceneWorldMap);
    for (int i = 0; i < 60; ++i) Director::shared()->frame(1 / 60.f, true);
  }
  static void go(int x, int y) { controlModule<WorldMapControl>()->TransCameraToPlayer(x, y); }

  const WritableFolder folder;
  const PackedResources resources;
  const OffscreenWindow window;
};

/// Bytes, without what the graphics driver keeps for frames that it hasn't drawn yet.
size_t held() {
  glFinish();
  return allocatedBytes();
}

}  // namespace

/// A frame while a finger moves the map by 6 points, with nobody around and with a castle on each cell.
static void panningTheWorld(benchmark::State& state) {
  const World world(int(state.range(0)));
  World::go(150, 150);
  auto* touches = TouchDispatcher::shared();
  int frame = 0;
  for (auto _ : state) {
    const int step = frame++ % 60;
    if (step == 0) touches->touchDown(1, {60, 160});
    touches->touchMove(1, {60 + 6.f * float(frame / 60 % 2 ? 60 - step : step), 160 + float(step)});
    if (step == 59) touches->touchUp(1, {60, 160});
    Director::shared()->frame(1 / 60.f, true);
  }
}
BENCHMARK(panningTheWorld)->Arg(0)->Arg(9999)->Unit(benchmark::kMicrosecond);

static void crossingTheWorld(benchmark::State& state) {
  const World world(9999);
  const size_t before = held();
  for (auto _ : state) {
    for (int i = 0; i < 300; i += 3) {
      World::go(i, i / 30 % 2 ? i : 299 - i);
      Director::shared()->frame(1 / 60.f, true);
    }
  }
  World::go(-1, -1);
  Director::shared()->frame(1 / 60.f, true);
  state.counters["bytes more"] = double(held()) - double(before);
}
BENCHMARK(crossingTheWorld)->Iterations(1)->Unit(benchmark::kMillisecond);

static void openingTheWorld(benchmark::State& state) {
  const World world(9999);
  const size_t before = held();
  for (auto _ : state) {
    World::open();
    glFinish();
  }
  state.counters["bytes more"] = double(held()) - double(before);
}
BENCHMARK(openingTheWorld)->Iterations(100)->Unit(benchmark::kMillisecond);
