#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"

/// The lord's window: what he is, and what he wears.
class RoleLayer : public TabWindow, public eng::SceneFileRoot<RoleLayer> {
 public:
  static RoleLayer* createFromSceneFile() { return readScene<RoleLayer>("RoleLayer"); }

  ENG_CREATE(RoleLayer)
  static const eng::SceneBinding<RoleLayer>& sceneBinding();
  void onNodeLoaded(eng::Node* node, eng::SceneReader* reader) override;
};
