#pragma once

#include "GameLayer/GeneralLayer/GeneralEquipLayer.h"

/// Base of the smithy's pages that show a piece which the player picks from his bag.
class EquipPickLayer : public eng::Layer {
 protected:
  /// The place is that of the picked piece's picture on the panel.
  bool init(eng::Vec2 picture);
  eng::Node* getPanel() const { return panel_; }
  virtual void refreshLayer(const EquipInfo& piece) = 0;

 private:
  void pick(EquipInfo* piece, eng::Node* cell);

  eng::Ref<eng::Node> panel_;
  eng::Ref<eng::Sprite> frame_;
};
