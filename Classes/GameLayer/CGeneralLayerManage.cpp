#include "GameLayer/CGeneralLayerManage.h"

#include <algorithm>

#include "GameLayer/LayerModule/LoginLayer/LoginView.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapLayer.h"
#include "engine/base/Scheduler.h"
#include "engine/scenefile/SceneReader.h"

using namespace eng;

void CGeneralLayerManage::GotoScene(int type, int) {
  if (const ObliqueMap* city = ObliqueMap::current()) city->saveView();
  scenes_.GotoScene(type);
  switch (type) {
    case kSceneLogin:
      addNodeOnScene(LoginView::create(), 10, 0);
      break;
    case kSceneMainCity: {
      LoaderLibrary::shared()->registerLoader("MainCityLayer", MainCityLayerLoader::loader());
      Node* screen = SceneReader::create()->read("ccbi/MainCityLayer.ccbi");
      addNodeOnScene(ObliqueMap::create(), 10, ObliqueMap::kTag);
      addNodeOnScene(screen, 10, 15);
      break;
    }
    case kSceneWorldMap:
      addNodeOnScene(WorldMapLayer::create(), 0, 73);
      break;
  }
}

void CGeneralLayerManage::addNodeOnScene(Node* node, int zOrder, int tag) {
  if (node && scenes_.GetCurScene()) scenes_.GetCurScene()->addChild(node, zOrder, tag);
}

void CGeneralLayerManage::StartSchedule(float interval) {
  Scheduler::shared()->schedule(call(this, &CGeneralLayerManage::handleLoop), interval);
}

void CGeneralLayerManage::StopSchedule() {
  Scheduler::shared()->unschedule(call(this, &CGeneralLayerManage::handleLoop));
}

void CGeneralLayerManage::handleLoop(float dt) {
  std::erase_if(views_, [](const View& view) { return view.removed || !view.listener; });
  const size_t count = views_.size();  // those added meanwhile wait for the next tick
  for (size_t i = 0; i < count && i < views_.size(); ++i) {
    const Ref<Object> alive = views_[i].listener.object();
    if (alive && !views_[i].removed) views_[i].listener->Update(dt);
  }
}

CGeneralLayerManage::View* CGeneralLayerManage::find(const Listener<ViewUpdateDelegate>& view) {
  const auto it = std::ranges::find(views_, view.get(), [](const View& it) { return it.listener.get(); });
  return view && it != views_.end() ? &*it : nullptr;
}

void CGeneralLayerManage::addDelegate(const Listener<ViewUpdateDelegate>& view) {
  if (View* known = find(view)) {
    known->removed = false;
  } else {
    views_.push_back({view});
  }
}

void CGeneralLayerManage::removeDelegate(const Listener<ViewUpdateDelegate>& view) {
  if (View* known = find(view)) known->removed = true;
}

void CGeneralLayerManage::removeAllDelegates() {
  for (View& view : views_) view.removed = true;
}
