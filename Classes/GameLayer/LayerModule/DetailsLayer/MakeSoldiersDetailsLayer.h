#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/BitmapLabel.h"

/// What the soldiers of a class can do and, from the academy, what their next level brings, takes and needs:
///
///     MakeSoldiersDetailsLayer::createWithSoldier(5101, true)->open();
class MakeSoldiersDetailsLayer : public WindowLayer, public eng::SceneFileRoot<MakeSoldiersDetailsLayer> {
 public:
  static MakeSoldiersDetailsLayer* createWithSoldier(int soldier, bool forResearch);

  ENG_CREATE(MakeSoldiersDetailsLayer)
  static const eng::SceneBinding<MakeSoldiersDetailsLayer>& sceneBinding();

 private:
  void addResearch();
  void refresh();
  void fillValues();
  void fillResearch();
  void updateButtonTechnic();
  bool canPay() const;
  void research();

  int soldier_ = 0, level_ = 0, cost_ = 0;
  bool forResearch_ = false;
  eng::Ref<eng::BitmapLabel> m_pSoldierTitle, m_pSoldierName;
  eng::Ref<eng::Sprite> m_pSoldierSprite;
  eng::Ref<eng::Label> m_pDescription;
};
