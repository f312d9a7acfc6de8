#pragma once

#include "engine/scene/Node.h"

enum SceneType { kSceneLogin = 0, kSceneMainCity = 1, kSceneWorldMap = 2, kSceneBattle = 3 };

/// Makes the scenes and has them run.
class CSceneManage {
 public:
  void GotoScene(int type);
  /// Null until the first change of scene.
  eng::Node* GetCurScene() const { return scene_; }

 private:
  eng::Ref<eng::Node> scene_;
};
