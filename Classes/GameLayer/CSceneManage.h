#pragma once

#include "GameClass/DefineModule/Screens.h"
#include "engine/scene/Node.h"

/// Makes the scenes and has them run.
class CSceneManage {
 public:
  void GotoScene(int type);
  /// Null until the first change of scene.
  eng::Node* GetCurScene() const { return scene_; }

 private:
  eng::Ref<eng::Node> scene_;
};
