#pragma once

#include <vector>

#include "GameLayer/CSceneManage.h"
#include "GameLayer/ViewUpdateDelegate.h"
#include "SingleInstance.h"

/// Changes the scenes, puts their first screens and all windows on them, and ticks the screens that refresh
/// themselves.
class CGeneralLayerManage : public eng::Object {
 public:
  static CGeneralLayerManage* SharedIntance() { return SingleInstance<CGeneralLayerManage>::get(); }
  static void DestoryIntance() { SingleInstance<CGeneralLayerManage>::destroy(); }

  CSceneManage* getSceneManage() { return &scenes_; }
  /// Opens a scene (a `SceneType`) with its screens; the second argument is not used.
  void GotoScene(int type, int = 0);
  void addNodeOnScene(eng::Node* node, int zOrder, int tag);

  /// The view loop: from now on every `interval` seconds.
  void StartSchedule(float interval);
  void StopSchedule();
  void handleLoop(float dt);

  // Listeners are watched, not owned; adding one again changes nothing. A removed one is not called any more.
  void addDelegate(const eng::Listener<ViewUpdateDelegate>& view);
  void removeDelegate(const eng::Listener<ViewUpdateDelegate>& view);
  void removeAllDelegates();

 private:
  struct View {
    eng::Listener<ViewUpdateDelegate> listener;
    bool removed = false;
  };
  View* find(const eng::Listener<ViewUpdateDelegate>& view);

  CSceneManage scenes_;
  std::vector<View> views_;
};
