#include "GameLayer/LayerModule/BagLayer/BagLayer.h"

#include "GameLayer/LayerModule/BagLayer/BagEquipLayer.h"
#include "GameLayer/LayerModule/BagLayer/BagGoodsLayer.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"

using namespace eng;

bool BagLayer::init() {
  if (!TabWindow::init(LocalizedString("背包", "背包"))) return false;
  getFrame()->leaveRoomForTabs();
  addTabs({{LocalizedString("道具", "道具"), [] { return (Node*)BagGoodsLayer::create(PropItem); }},
           {LocalizedString("装备", "装备"), [] { return (Node*)BagEquipLayer::create(); }},
           {LocalizedString("宝石", "宝石"), [] { return (Node*)BagGoodsLayer::create(PropGem); }}},
          {21, 250}, {0, -3});
  GuideRegister::sharedInstance()->addNode(GuideStep::CloseBag, getMenu()->getChildren().front());
  GuideRegister::sharedInstance()->startStep(GuideStep::CloseBag);
  return true;
}

void BagLayer::tabChosen(int tab) {
  if (tab == 1) GuideRegister::sharedInstance()->startStep(GuideStep::BuildWarehouse);
}

void BagLayer::onExit() {
  GuideRegister::sharedInstance()->removeNode(GuideStep::CloseBag);
  TabWindow::onExit();
}

void BagLayer::close() {
  TabWindow::close();
  GuideRegister::sharedInstance()->checkStartStep();
}
