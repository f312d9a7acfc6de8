#include <benchmark/benchmark.h>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "GameResourceModule.h"
#include "engine/scene/Director.h"
#include "tests/support/Memory.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// The window with a city of so many buildings.
struct City {
  explicit City(int buildings) {
    GameResourceModule::SharedIntance()->InitModule();
    GeneralDataManage::sharedInstance()->InitModule();
    constexpr int kTypes[] = {BuildingType::GoldMine, BuildingType::Barracks, BuildingType::MagickaValve};
    PlayerSceneData::Buildings all = {{1, {1, 4, 24, BuildingType::Wall, 18, 0}}};
    for (int i = 0; i < buildings; ++i)
      all[i + 2] = {i + 2, 4 + i % 5 * 4, 4 + i / 5 * 4, kTypes[i % 3], 10, 0};
    playerData<PlayerSceneData>()->InitPlayerCityInfo(0, all);
  }
  ~City() {
    Director::shared()->reset();
    GeneralDataManage::destroyInstance();
  }
  static ObliqueMap* open() {
    Node* scene = Node::create();
    ObliqueMap* map = ObliqueMap::create();
    scene->addChild(map, 10, ObliqueMap::kTag);
    Director::shared()->replaceScene(scene);
    Director::shared()->frame(0, false);  // what the software driver keeps for a drawn frame isn't ours
    return map;
  }

  const WritableFolder folder;
  const PackedResources resources;
  const OffscreenWindow window;
};

}  // namespace

/// A frame while the map is panned, with 0 and 23 buildings inside the wall.
static void panning(benchmark::State& state) {
  const City city(int(state.range(0)));
  const Ref<ObliqueMap> map = City::open();
  int frame = 0;
  for (auto _ : state) {
    const float way = ++frame / 100 % 2 ? -3 : 3;
    map->getMainMap()->setPosition(map->getMainMap()->getPosition() + Vec2{way, way / 2});
    Director::shared()->frame(1 / 60.f, true);
  }
}
BENCHMARK(panning)->Arg(0)->Arg(23)->Unit(benchmark::kMicrosecond);

static void opening(benchmark::State& state) {
  const City city(23);
  City::open();
  const size_t before = allocatedBytes();
  for (auto _ : state) City::open();
  state.counters["bytes more"] = double(allocatedBytes()) - double(before);
}
BENCHMARK(opening)->Iterations(100)->Unit(benchmark::kMillisecond);
