#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/Label.h"

/// Tells about a building of the city: what it is for and what its level gives.
class CommonBuildingDetailsLayer : public WindowLayer, public eng::SceneFileRoot<CommonBuildingDetailsLayer> {
 public:
  static CommonBuildingDetailsLayer* createWithBuilding(int serial);

  ENG_CREATE(CommonBuildingDetailsLayer)
  bool init() override { return WindowLayer::init(); }
  static const eng::SceneBinding<CommonBuildingDetailsLayer>& sceneBinding();
  void onExit() override;
  /// Brings the building's menu back.
  void close() override;

 private:
  void refreshLayer(int type, int level);

  int serial_ = 0;
  bool showsAds_ = false;
  eng::Ref<eng::BitmapLabel> m_pBuildingTitle, m_pBuildingNameLabel;
  eng::Ref<eng::Sprite> m_pBuildingIcon;
  eng::Ref<eng::Label> m_pDescription;
  eng::Ref<eng::Node> m_pProperties;
};
