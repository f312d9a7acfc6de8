#pragma once

#include "GameLayer/GeneralLayer/CellGrid.h"

/// What the smith offers for an hour.
class EquipRefreshLayer : public CellGrid {
 public:
  ENG_CREATE(EquipRefreshLayer)
  bool init() override;

 private:
  /// Returns the seconds left.
  long showTime();
  void updateTime();
  void tapPiece(int index, eng::Node* cell);
  void useCard();

  eng::Ref<eng::Label> time_;
};
