#include "GameLayer/LayerModule/BlacksmithLayer/BlacksmithLayer.h"

#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameLayer/LayerModule/BlacksmithLayer/EquipDecomposeLayer.h"
#include "GameLayer/LayerModule/BlacksmithLayer/EquipRefreshLayer.h"
#include "GameLayer/LayerModule/BlacksmithLayer/EquipStrengthenLayer.h"
#include "GameLayer/LayerModule/BlacksmithLayer/GemCombineLayer.h"
#include "GameLayer/LayerModule/BlacksmithLayer/SellEquipLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "LocalizedString.h"

using namespace eng;

bool BlacksmithLayer::init(int serial) {
  if (!TabWindow::init(LocalizedString("铁匠铺", "标题"))) return false;
  serial_ = serial;
  getFrame()->leaveRoomForTabs();
  addTabs({{LocalizedString("装备", "按钮标题"), [] { return (Node*)SellEquipLayer::create(); }},
           {LocalizedString("宝石", "按钮标题"), [] { return (Node*)GemCombineLayer::create(); }},
           {LocalizedString("强化", "按钮标题"), [] { return (Node*)EquipStrengthenLayer::create(); }, true},
           {LocalizedString("分解", "按钮标题"), [] { return (Node*)EquipDecomposeLayer::create(); }, true}},
          {21, 250}, {0, -2});
  EquipRefreshLayer::ask();
  return true;
}

void BlacksmithLayer::close() {
  ReopenBuildingMenu(serial_);
  TabWindow::close();
}
