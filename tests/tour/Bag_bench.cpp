/*
 * Measures how long the bag's equipment page takes to build and to refresh, with 12 and with 300
 * pieces. Each benchmark sets up the game's data, an offscreen window and an empty scene outside
 * the timed loop.
 */
#include <benchmark/benchmark.h>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/CLocalDataBaseOperator.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/LayerModule/BagLayer/BagEquipLayer.h"
#include "GameResourceModule.h"
#include "engine/base/NotificationCenter.h"
#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Director.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// A bag of so many pieces.
struct Bag {
  // The folder, resources and window are members, so they exist before this body loads data from
  // them.
  explicit Bag(int pieces) {
    GameResourceModule::SharedIntance()->InitModule();
    LocalDataManage::SharedIntance()->ResetData();
    CLocalDataBaseOperator().InitModule();
    SpriteFrameCache::shared()->addAtlas("EquipImage.plist");
    GeneralDataManage::sharedInstance()->InitModule();
    for (int i = 0; i < pieces; ++i) playerData<StorageDataManage>()->AddEquipFromID(67001);
    Director::shared()->replaceScene(Node::create());
    Director::shared()->frame(0, false);
  }
  // Runs before the members go, so scene and data are released while the window and the folder are
  // still there.
  ~Bag() {
    Director::shared()->reset();
    GeneralDataManage::destroyInstance();
  }

  const WritableFolder folder;
  const PackedResources resources;
  const OffscreenWindow window;
};

}  // namespace

static void openingTheBag(benchmark::State& state) {
  const Bag bag(int(state.range(0)));
  // The page is let go in each round, so its destruction is measured too.
  for (auto _ : state) Ref<Node> page = BagEquipLayer::create();
}
BENCHMARK(openingTheBag)->Arg(12)->Arg(300)->Unit(benchmark::kMicrosecond);

static void refreshingTheBag(benchmark::State& state) {
  const Bag bag(int(state.range(0)));
  const Ref<Node> page = BagEquipLayer::create();
  auto* pieces = playerData<StorageDataManage>();
  for (auto _ : state) {
    // One piece goes and one comes, so the bag keeps its size: 12, 11, 12.
    pieces->RemoveEquip(*pieces->GetEquiqInfo(0));
    pieces->AddEquipFromID(67001);
    NotificationCenter::shared()->post("MESSAGES_CAME");
  }
}
BENCHMARK(refreshingTheBag)->Arg(12)->Arg(300)->Unit(benchmark::kMicrosecond);
