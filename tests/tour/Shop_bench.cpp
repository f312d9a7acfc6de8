/*
 * Measures how long the equipment page takes to open, what a frame costs while the page is
 * dragged, and whether opening windows again and again keeps more memory. Customer starts
 * resources, tables and modules for a run and ends them afterwards; leave() puts an empty scene in
 * place, and the page is opened by activating its menu item directly.
 */
#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameLayer/LayerModule/SettingLayer/SettingLayer.h"
#include "GameLayer/LayerModule/ShopLayer/ShopLayer.h"
#include "GameLayer/LayerModule/VIPLayer/VIPLayer.h"
#include "GameResourceModule.h"
#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"
#include "engine/ui/MenuItem.h"
#include "server/StandIn.h"
#include "tests/support/Memory.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// A player and an empty scene.
struct Customer {
  // The folder, resources and window are members and so exist before this body runs.
  Customer() {
    GameResourceModule::SharedIntance()->InitModule();
    SpriteFrameCache::shared()->addAtlas("ToolsImage.plist");
    server::loadTables();
    GeneralDataManage::sharedInstance()->InitModule();
    ControlModuleManage::SharedIntance()->InitModule();
    SocketModule::SharedIntance()->InitAfterLogin();
    leave();
  }
  ~Customer() {
    // Nodes go first, while the modules they may use still exist; the modules follow in the
    // reverse order of their start.
    Director::shared()->reset();
    SocketModule::DestoryIntance();
    ControlModuleManage::DestoryIntance();
    GeneralDataManage::destroyInstance();
  }
  static void leave() {
    Director::shared()->replaceScene(Node::create());
    Director::shared()->frame(0, true);
  }
  /// The page with the tools and all gems.
  static void openEquipment() {
    std::vector<MenuItem*> categories;
    collect(Director::shared()->getRunningScene(), categories);
    // Items are collected with parents before children, so this is the fourth in the tree; a
    // change in the shop's layout can shift it.
    categories[3]->activate();
    Director::shared()->frame(1 / 60.f, true);
  }

  const WritableFolder folder;
  const PackedResources resources;
  const OffscreenWindow window;

 private:
  static void collect(Node* in, std::vector<MenuItem*>& items) {
    if (auto* item = dynamic_cast<MenuItem*>(in)) items.push_back(item);
    for (Node* child : in->getChildren()) collect(child, items);
  }
};

}  // namespace

static void openingEquipment(benchmark::State& state) {
  const Customer customer;
  for (auto _ : state) {
    // Going back to the empty scene, opening the shop and its first frame are left out of the
    // time.
    state.PauseTiming();
    Customer::leave();
    ShopLayer::open();
    Director::shared()->frame(1, true);
    state.ResumeTiming();
    Customer::openEquipment();
  }
}
BENCHMARK(openingEquipment)->Unit(benchmark::kMillisecond);

/// A frame while a finger drags the page.
static void draggingEquipment(benchmark::State& state) {
  const Customer customer;
  ShopLayer::open();
  Director::shared()->frame(1, true);
  Customer::openEquipment();
  auto* touches = TouchDispatcher::shared();
  int frame = 0;
  for (auto _ : state) {
    // Sixty frames make one drag: x goes from 400 by 6 a frame to 400 - 6 * 59 = 46, where the
    // finger is lifted.
    const int step = frame++ % 60;
    if (step == 0) touches->touchDown(1, {400, 160});
    touches->touchMove(1, {400 - 6.f * float(step), 160});
    if (step == 59) touches->touchUp(1, {46, 160});
    Director::shared()->frame(1 / 60.f, true);
  }
}
BENCHMARK(draggingEquipment)->Unit(benchmark::kMicrosecond);

/// Each window with all its pages, a hundred times.
static void openingAgain(benchmark::State& state) {
  const Customer customer;
  const auto visit = [] {
    ShopLayer::open();
    Director::shared()->frame(1, true);
    Customer::openEquipment();
    VIPLayer::create()->open();
    SettingLayer::create()->open();
    Director::shared()->frame(1, true);
    Customer::leave();
    // Waits until GL has carried out what was asked, so deferred work falls into the same visit.
    glFinish();
  };
  // What is kept from the first visits, such as caches, is allocated before the counting starts.
  for (int i = 0; i < 3; ++i) visit();
  const size_t before = allocatedBytes();
  for (auto _ : state) visit();
  // Converted before subtracting, since a size_t difference would wrap when less is allocated than
  // before.
  state.counters["bytes more"] = double(allocatedBytes()) - double(before);
}
BENCHMARK(openingAgain)->Iterations(100)->Unit(benchmark::kMillisecond);
