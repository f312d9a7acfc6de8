#pragma once

#include "GameLayer/GeneralLayer/TurningCard.h"
#include "engine/scenefile/SceneReader.h"

/// Something that the shop sells: its picture and price and, on the back, what it does and how many of it the
/// player has.
class ShopGoodCell : public TurningCard, public eng::SceneFileRoot<ShopGoodCell> {
 public:
  static ShopGoodCell* createWithGoodID(int id);

  ENG_CREATE(ShopGoodCell)
  static const eng::SceneBinding<ShopGoodCell>& sceneBinding();

 private:
  void buy();
  void showHeld();

  int id_ = 0;
  eng::Ref<eng::Label> m_goodNameLabel, nameBehind_, description_, held_;
  eng::Ref<eng::BitmapLabel> m_goodMoneyLabel;
  eng::Ref<eng::ControlButton> m_buyGoodBtn, m_goodInfoBtn, m_goodDescBtn;
};
