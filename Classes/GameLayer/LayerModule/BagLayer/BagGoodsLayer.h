#pragma once

#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameLayer/GeneralLayer/CellGrid.h"
#include "GameLayer/LayerModule/BagLayer/GoodInfoLayer.h"

/// The bag's page of gems, or of all other goods.
class BagGoodsLayer : public eng::Layer {
 public:
  ENG_CREATE(BagGoodsLayer)
  bool init(PropType type);

 private:
  void refresh();
  void showGoods(int index);

  PropType type_ = PropItem;
  eng::Ref<CellGrid> grid_;
  eng::Ref<GoodInfoLayer> panel_;
};
