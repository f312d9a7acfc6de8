#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/text/BitmapLabel.h"
#include "engine/ui/ScrollView.h"

/// What the player can build, on a card for each type. The city's map then lets him place the building.
///
///     readScene<CreateBuildLayer>("CreateBuildLayer")->open();
class CreateBuildLayer : public WindowLayer, public eng::SceneFileRoot<CreateBuildLayer> {
 public:
  ENG_CREATE(CreateBuildLayer)
  static const eng::SceneBinding<CreateBuildLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;

 private:
  void addBuildCells();
  void refreshLayer();
  void startGuide();

  eng::Ref<eng::BitmapLabel> m_pLabelTitle, m_pLabelMagicka, m_pLabelGold, m_pLabelDiamond;
  eng::Ref<eng::ScrollView> cards_;
};
