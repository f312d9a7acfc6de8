#pragma once

#include "GameClass/Rules/CityRecords.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/Label.h"

/// What the next level of a building brings, needs and costs, and the button that orders it.
class CommonBuildingUpgradeLayer : public WindowLayer, public eng::SceneFileRoot<CommonBuildingUpgradeLayer> {
 public:
  static CommonBuildingUpgradeLayer* createWithBuilding(int serial);

  ENG_CREATE(CommonBuildingUpgradeLayer)
  bool init() override { return WindowLayer::init(); }
  static const eng::SceneBinding<CommonBuildingUpgradeLayer>& sceneBinding();
  void onEnter() override;
  /// By the player: brings the building's menu back. After an order `WindowLayer::close` is used, as the
  /// answer brings the menu.
  void close() override;

 private:
  static BuildKey nextLevel(const BuildStruct& building);
  void refreshLayer();
  void showNeeds();
  void showUnlockedSoldiers();
  void updateButtonUpdate();
  void UpgradeBuilding();

  int serial_ = 0, type_ = 0, level_ = 0, nextLevel_ = 0;
  BuildPrice price_;
  eng::Ref<eng::BitmapLabel> m_pNextLevelTitle, m_pNextLevelBuildingName, m_pNeedUpgradeTime;
  eng::Ref<eng::Sprite> m_pNextLevelBuildingSprite;
  eng::Ref<eng::Node> m_pProperties, m_pUnlocked, m_pNeeds;
  eng::Ref<eng::Label> m_pNeedsLabel;
  eng::Ref<eng::ControlButton> m_pButtonUpgrade;
};
