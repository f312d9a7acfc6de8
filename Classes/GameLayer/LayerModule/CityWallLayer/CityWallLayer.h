#pragma once

#include "GameLayer/GeneralLayer/CountPicker.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/text/BitmapLabel.h"

/// The defences of the city's wall: the player makes more of a type, or speeds up what is being made.
class CityWallLayer : public WindowLayer, public eng::SceneFileRoot<CityWallLayer> {
 public:
  /// For the wall's serial.
  static CityWallLayer* createWithBuilding(int serial);

  ENG_CREATE(CityWallLayer)
  static const eng::SceneBinding<CityWallLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;
  /// Brings the building's menu back.
  void close() override;

 private:
  void choose(int defence);
  void refresh();
  void build();

  int serial_ = 0, chosen_ = 0;
  eng::Ref<eng::Node> m_pCells, m_pChoice, m_pWork;
  eng::Ref<CountPicker> picker_;
  eng::Ref<eng::BitmapLabel> m_pBuildingTitle, m_pWallDefQuantity, m_labCityWallEndur, m_pCoolingTime,
      m_pWallDefSelectedQuantity, m_pLabelCostMagicka, m_pLabelCostTime;
  eng::Ref<eng::ControlButton> m_pButtonBuild;
};
