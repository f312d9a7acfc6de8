#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/text/BitmapLabel.h"

/// The shop: a page with its categories, and for each of them one with its goods. The last one sells diamonds
/// for money.
class ShopLayer : public WindowLayer, public eng::SceneFileRoot<ShopLayer> {
 public:
  /// With all categories.
  static void open();
  /// With the diamonds alone.
  static void openDiamonds();

  ENG_CREATE(ShopLayer)
  static const eng::SceneBinding<ShopLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;

 private:
  eng::Node* createGoodCategoryCell(int category);
  void showCategories();
  void showCategory(int category);
  void addRechargeCells();
  void refreshResource();

  eng::Ref<eng::BitmapLabel> m_title, m_pLabelMagicka, m_pLabelGold, m_pLabelDiamond;
  eng::Ref<eng::ControlButton> m_backBtn;
  eng::Ref<eng::Layer> m_categoryLayer, m_detailLayer;
};
