#pragma once

#include "GameLayer/LayerModule/WorldMapLayer/WorldMapRightLayer.h"

/// What lies over the world map: the little map, the side panel and the buttons that lead home, to the find
/// dialog and to the own city.
class WorldMainLayer : public eng::Layer {
 public:
  ENG_CREATE(WorldMainLayer)
  bool init() override;
  /// Null while the world map is closed.
  static WorldMainLayer* getInstance();

  /// Marks on the little map what the window shows of this one. The scene calls it when it has moved.
  void updateLittleScreenPos(const eng::Node* map);
  bool getWorldRightLayerIsShow() const { return panel_->getIsShow(); }

  /// What lies under the little map and the panel isn't touched.
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  void addLittleMap();
  void contractLittleMap();
  void refreshLittleMainCityPos();

  bool folded_ = false;
  eng::Ref<WorldMapRightLayer> panel_;
  eng::Ref<eng::Sprite> world_, frame_, screen_, city_, arrow_;
};
