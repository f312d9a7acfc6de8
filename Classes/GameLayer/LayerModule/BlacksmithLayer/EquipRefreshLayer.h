#pragma once

#include "GameLayer/GeneralLayer/CellGrid.h"

/// What the smith offers for an hour.
class EquipRefreshLayer : public CellGrid {
 public:
  /// The card of a piece that the player taps stands at the other node.
  static EquipRefreshLayer* create(eng::Node* cardPlace) { return eng::create<EquipRefreshLayer>(cardPlace); }
  bool init(eng::Node* cardPlace);
  /// Asks the smith for his offer; a new one comes when the last is an hour old.
  static void ask();

 private:
  /// Returns the seconds left.
  long showTime();
  void updateTime();
  void tapPiece(int index);
  void useCard();

  eng::Weak<eng::Node> cardPlace_;
  eng::Ref<eng::Label> time_;
};
