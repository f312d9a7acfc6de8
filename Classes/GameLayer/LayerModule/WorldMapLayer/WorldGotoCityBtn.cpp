#include "GameLayer/LayerModule/WorldMapLayer/WorldGotoCityBtn.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/GeneralNetModule.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"
#include "GameFunction.h"
#include "GameLayer/CSceneManage.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMapRightLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/WorldMoveLayer.h"
#include "LocalizedString.h"

using namespace eng;

static Weak<WorldGotoCityBtn> gotoCityButton;

WorldGotoCityBtn* WorldGotoCityBtn::getInstance() {
  return gotoCityButton.get();
}

bool WorldGotoCityBtn::init() {
  if (!Layer::init()) return false;
  gotoCityButton = this;
  Menu* menu = Menu::create();
  addChild(menu);
  parts::button(menu, "btn_back_town", {33, 30}, call(this, &WorldGotoCityBtn::BtnGotoCityPressed));
  parts::button(menu, "btn_look_for", {88, 30}, call(this, &WorldGotoCityBtn::BtnlookforPressed));
  parts::button(menu, "btn_owner_city", {143, 30}, call(this, [this] {
                  playWAV("Sound/btn_click.wav");
                  BtnSelfPressed();
                }));
  return true;
}

void WorldGotoCityBtn::BtnGotoCityPressed() {
  playWAV("Sound/btn_click.wav");
  CustomIndicator::sharedInstance()->StartRunningWithTextAndBackGround(LocalizedString("加载数据中"));
  CGameManageModule::SharedIntance()->RequestSceneData(kSceneMainCity);
}

void WorldGotoCityBtn::BtnlookforPressed() {
  playWAV("Sound/btn_click.wav");
  if (WorldMoveLayer::getInstance()) return;
  WorldMoveLayer* find = WorldMoveLayer::create();
  const WorldMapRightLayer* panel = WorldMapRightLayer::getInstance();
  find->setCurrentCell(panel->GetCellx(), panel->GetCelly());
  find->open();
}

void WorldGotoCityBtn::BtnSelfPressed() {
  controlModule<WorldMapControl>()->TransCameraToPlayer(-1, -1);
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  const bool exiled = cityValue(Property::CityState) == CityRules::Exiled;
  if (exiled || (own && own->cellX < 0)) netModule<GeneralNetModule>()->movecitysure();
}
