/*
 * Shows one building, found by its serial, and keeps the window in step with the building's type
 * and level. The factory stores the serial and follows the player's data, and each change goes to
 * refreshLayer(), which fills the labels, picture and value rows. The headquarters may also show a
 * banner, which is hidden when the window leaves the scene.
 */
#include "GameLayer/LayerModule/DetailsLayer/CommonBuildingDetailsLayer.h"

#include "FormatText.h"
#include "GameAds.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"

using namespace eng;

CommonBuildingDetailsLayer* CommonBuildingDetailsLayer::createWithBuilding(int serial) {
  auto* window = readScene<CommonBuildingDetailsLayer>("CommonBuildingDetailsLayer");
  window->serial_ = serial;
  // Follows a small key of type and level instead of the record's pointer, so that only these two
  // values matter to the window. A missing building gives an empty key.
  const auto read = [serial] {
    const BuildStruct* building = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial);
    return building ? BuildKey{building->type, building->level} : BuildKey{};
  };
  follow(window, read, [window](const BuildKey& building) {
    // With an empty key the window keeps what it last showed.
    if (building.id) window->refreshLayer(building.id, building.level);
  });
  return window;
}

const SceneBinding<CommonBuildingDetailsLayer>& CommonBuildingDetailsLayer::sceneBinding() {
  using This = CommonBuildingDetailsLayer;
  static const SceneBinding<This> binding = {
      member("m_pBuildingTitle", &This::m_pBuildingTitle),
      member("m_pBuildingNameLabel", &This::m_pBuildingNameLabel),
      member("m_pBuildingIcon", &This::m_pBuildingIcon),
      member("m_pDescription", &This::m_pDescription),
      member("m_pProperties", &This::m_pProperties),
  };
  return binding;
}

void CommonBuildingDetailsLayer::refreshLayer(int type, int level) {
  const std::string name = LocalDataManage::SharedIntance()->GetPropertyName(type, "GameIDName");
  std::string description = LocalDataManage::SharedIntance()->GetPropertyDescribe(type, "GameIDName");
  m_pBuildingTitle->setString(LocalizedFormat("%s 等级%d", "建筑信息-标题", {name, level}));
  m_pBuildingNameLabel->setString(name);
  m_pDescription->setString(ConvertNewline(description));
  ShowBuildingPicture(m_pBuildingIcon, type, level, {110, 96});
  // The rows are built anew on each refresh, so the old ones must go or they would lie on top of
  // each other.
  m_pProperties->removeAllChildren();
  m_pProperties->addChild(CreateBuildingValues(type, level));
  // Remembered so that onExit() hides the banner only if this window asked for it.
  showsAds_ =
      type == BuildingType::Headquarters && GameAds::SharedInstance()->GetAdsType() == GameAds::kBanner;
  if (showsAds_) GameAds::SharedInstance()->showAds();
}

void CommonBuildingDetailsLayer::onExit() {
  if (showsAds_) GameAds::SharedInstance()->hideAds();
  WindowLayer::onExit();
}

void CommonBuildingDetailsLayer::close() {
  // Comes first, while serial_ can still be read; closing may free the window.
  ReopenBuildingMenu(serial_);
  WindowLayer::close();
}
