#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/ui/ScrollView.h"

/// The academy: the soldier classes to research, or the research that is under way.
class TechnicLayer : public WindowLayer, public eng::SceneFileRoot<TechnicLayer> {
 public:
  /// For the building with this serial.
  static TechnicLayer* createWithBuilding(int serial);

  ENG_CREATE(TechnicLayer)
  static const eng::SceneBinding<TechnicLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;
  void close() override;

 private:
  void addSoldierCell();
  void refreshLayer();
  void researched();
  void speedUp();

  int serial_ = 0;
  bool wasResearching_ = false;
};
