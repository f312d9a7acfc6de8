/*
 * Measures how long it takes to open the page of growth quests and draw it once, with few and with
 * many quests in the list. The setup starts resources, tables and modules by hand, then the loop
 * adds and removes the page on an empty scene.
 */
#include <benchmark/benchmark.h>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/CLocalDataBaseOperator.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "GameLayer/LayerModule/TaskLayer/TaskTypeBaseLayer.h"
#include "GameResourceModule.h"
#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Director.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

static void openingTheQuests(benchmark::State& state) {
  const WritableFolder folder;
  const PackedResources resources;
  const OffscreenWindow window;
  GameResourceModule::SharedIntance()->InitModule();
  LocalDataManage::SharedIntance()->ResetData();
  CLocalDataBaseOperator().InitModule();
  for (const char* atlas : {"commPacker.plist", "QuestItem.plist"})
    SpriteFrameCache::shared()->addAtlas(atlas);
  GeneralDataManage::sharedInstance()->InitModule();
  ControlModuleManage::SharedIntance()->InitModule();
  // Ids run from 1001 to 1029 and then repeat: i = 28 gives 1029, i = 29 gives 1001 again.
  constexpr int kFirst = 1001, kThere = 29;
  for (int i = 0; i < state.range(0); ++i)
    playerData<QuestManager>()->GetQuest().push_back({kFirst + i % kThere});
  Director::shared()->replaceScene(Node::create());
  Director::shared()->frame(0, false);

  for (auto _ : state) {
    Director::shared()->getRunningScene()->addChild(
        TaskTypeBaseLayer::createWithQuestType(QuestKind::Growth));
    Director::shared()->frame(0, true);
    // Taken away within the measured time, so pages do not pile up from round to round.
    Director::shared()->getRunningScene()->removeAllChildren();
  }
  // The scene goes first, then the two modules in the reverse order of their start.
  Director::shared()->reset();
  ControlModuleManage::DestoryIntance();
  GeneralDataManage::destroyInstance();
}
BENCHMARK(openingTheQuests)->Arg(10)->Arg(300)->Unit(benchmark::kMicrosecond);
