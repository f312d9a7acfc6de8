#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"

#include <algorithm>

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/SubModule/GuideModule/GuideModule.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/IndicatorManager.h"
#include "GameLayer/LayerModule/GuideLayer/GuideLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRoute.h"
#include "GameLayer/LayerModule/MainCityLayer/LevelUpPanel.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "engine/scene/Director.h"
#include "engine/ui/ControlButton.h"
#include "engine/ui/MenuItem.h"

using namespace eng;

static GuideModule* guide() {
  return ControlModuleManage::SharedIntance()->getManager<GuideModule>();
}

/// A window, an alert or the like; the city itself and its buttons are none.
static const Layer* asWindow(const Node* node) {
  const auto* layer = dynamic_cast<const Layer*>(node);
  const bool takesTouches = layer && layer->isVisible() && layer->isTouchEnabled();
  return takesTouches && !dynamic_cast<const GuideLayer*>(node) && !dynamic_cast<const ObliqueMap*>(node) &&
                 !dynamic_cast<const MainCityLayer*>(node)
             ? layer
             : nullptr;
}

/// The window on top of all others, or null.
static const Layer* topWindow() {
  const Layer* top = nullptr;
  if (const Node* scene = Director::shared()->getRunningScene())
    for (const Node* node : scene->getChildren())
      if (const Layer* window = asWindow(node)) top = window;
  return top;
}

static bool isInside(const Node* node, const Node* ancestor) {
  while (node && node != ancestor) node = node->getParent();
  return node;
}

void GuideRegister::addNode(int step, Node* node) {
  if (node) nodes_[step] = node;
}

Node* GuideRegister::getClickNode(int step) const {
  const auto found = nodes_.find(step);
  return found == nodes_.end() ? nullptr : found->second.get();
}

int GuideRegister::getCurStep() const {
  return guide()->getStep();
}

Rect GuideRegister::placeOf(const Node* node) {
  return node->getNodeToWorldTransform().bounds({{0, 0}, node->getContentSize()});
}

bool GuideRegister::isInterrupted() {
  const Node* scene = Director::shared()->getRunningScene();
  return scene && std::ranges::any_of(scene->getChildren(), [](const Ref<Node>& node) {
           return dynamic_cast<const CustomAlertLayer*>(node.get()) ||
                  dynamic_cast<const IndicatorManager*>(node.get()) ||
                  dynamic_cast<const LevelUpPanel*>(node.get());
         });
}

bool GuideRegister::isEnabled(const Node* button) {
  if (const auto* item = dynamic_cast<const MenuItem*>(button)) return item->isEnabled();
  const auto* control = dynamic_cast<const ControlButton*>(button);
  return !control || control->isEnabled();
}

bool GuideRegister::canShow(int step) const {
  constexpr int kOnlyText[] = {GuideStep::Welcome, GuideStep::SeeArmies, GuideStep::SeeVictory,
                               GuideStep::Farewell};
  if (std::ranges::count(kOnlyText, step)) return true;
  const Node* node = getClickNode(step);
  if (!node || !node->isRunning() || !isEnabled(node)) return false;
  const Vec2 middle = placeOf(node).middle();
  const Layer* top = topWindow();
  return Rect({}, Director::shared()->getWinSize()).contains(middle) && node->isShownAt(middle) &&
         (!top || isInside(node, top));
}

/// The open city, without any window.
static bool isCityFree() {
  return MainCityLayer::current() && !topWindow();
}

void GuideRegister::checkStartStep() {
  const int step = getCurStep();
  const auto started = started_.find(step);
  if (!isLeading() || GuideLayer::getInstance() || isInterrupted()) return;
  if (started == started_.end() || !canShow(step)) return;
  // What the player hasn't done, or can't do yet, is left to `leadOn`.
  if (isCityFree() && !placeInTutorial(step).isAt(step)) return;
  started_.erase(started);
  CGeneralLayerManage::SharedIntance()->addNodeOnScene(GuideLayer::create(step), GuideLayer::kZOrder,
                                                       GuideLayer::kTag);
}

void GuideRegister::leadOn() {
  if (!isLeading() || GuideLayer::getInstance()) return;
  if (isCityFree()) {
    const GuidePlace place = placeInTutorial(getCurStep());
    while (getCurStep() < place.step) guide()->CTS_FinishStep(getCurStep());
    if (!place.offer) return;
    guide()->setStep(place.step);
    if (!canShow(place.step)) place.offer();
    if (!started_.contains(place.step)) startStep(place.step);
  }
  checkStartStep();
}

void GuideRegister::removeLayer() {
  if (GuideLayer* layer = GuideLayer::getInstance()) layer->removeFromParent();
}

void GuideRegister::skipStep(int count, Node* node) {
  removeLayer();
  for (const int last = getCurStep() + count; getCurStep() < last;) guide()->CTS_FinishStep(getCurStep());
  if (!node) return;
  addNode(getCurStep(), node);
  startStep(getCurStep());
  checkStartStep();
}
