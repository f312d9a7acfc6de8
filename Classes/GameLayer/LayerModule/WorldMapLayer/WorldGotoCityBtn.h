#pragma once

#include "engine/scene/Layer.h"

/// The three buttons in the corner of the world map.
class WorldGotoCityBtn : public eng::Layer {
 public:
  ENG_CREATE(WorldGotoCityBtn)
  bool init() override;
  /// Null while the world map is closed.
  static WorldGotoCityBtn* getInstance();

  /// Shows the player his city. Who has none on the map gets a new place.
  void BtnSelfPressed();

 private:
  void BtnGotoCityPressed();
  void BtnlookforPressed();
};
