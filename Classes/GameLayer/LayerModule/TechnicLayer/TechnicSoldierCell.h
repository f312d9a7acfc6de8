#pragma once

#include "engine/scenefile/SceneReader.h"

/// One soldier class in the academy: its level, and what the next one takes. A tap leads to the research or,
/// while one is under way, to its speeding up.
class TechnicSoldierCell : public eng::Node, public eng::SceneFileRoot<TechnicSoldierCell> {
 public:
  static TechnicSoldierCell* createWithSoldier(int soldier);

  ENG_CREATE(TechnicSoldierCell)
  static const eng::SceneBinding<TechnicSoldierCell>& sceneBinding();

  void refreshLayer();
  eng::Node* getControlButton() const { return getChildByTag(1); }

 private:
  void open();

  int soldier_ = 0;
};
