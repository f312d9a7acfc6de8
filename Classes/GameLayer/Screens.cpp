#include "GameClass/DefineModule/Screens.h"

#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/LayerModule/BagLayer/OpenChestLayer.h"
#include "GameLayer/LayerModule/BattleReportLayer/BattleReportLayer.h"
#include "GameLayer/LayerModule/CampaignLayer/EverydayAwardLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "GameLayer/LayerModule/LoginLayer/CreateRoleLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldRemoveLayer.h"
#include "engine/scene/Director.h"

static CGeneralLayerManage* screens() {
  return CGeneralLayerManage::SharedIntance();
}

void showScene(int scene) {
  screens()->GotoScene(scene);
}

void startScreens(float interval) {
  screens()->StartSchedule(interval);
}

void endScreens() {
  CGeneralLayerManage::DestoryIntance();
}

void showRoleCreation() {
  static eng::Weak<CreateRoleLayer> open;
  if (!open) screens()->addNodeOnScene(open = CreateRoleLayer::create(), 10, 0);
}

void showChest(const std::vector<Award_Struct>& contents) {
  eng::Director::shared()->getRunningScene()->addChild(OpenChestLayer::createWithAwardVec(contents), 10);
}

void showBattleReport(const BattleReport& report) {
  BattleReportLayer::show(report);
}

void showDailyDraw() {
  EverydayAwardLayer::openByItself();
}

void showOnWorldMap(int x, int y) {
  if (WorldMapLayer* map = WorldMapLayer::getInstance()) map->TransCameraToPlayerArea(x, y);
}

void showFreeCell(int x, int y) {
  if (WorldRemoveLayer* dialog = WorldRemoveLayer::getInstance()) dialog->setMoveCell(x, y);
}

void showBuildOffer() {
  OfferBuildPlace();
}

void showQuickShop(const std::vector<int>& goods) {
  OpenQuickShop(goods);
}

void showRelocation() {
  if (!WorldRemoveLayer::getInstance()) WorldRemoveLayer::create()->open();
}
