#pragma once

#include "engine/scene/Layer.h"

/// Congratulates the lord on his new level, over everything, for some seconds or until he taps.
class LevelUpPanel : public eng::Layer {
 public:
  static constexpr int kTag = 100;

  /// Takes the place of one that is shown.
  static void show(int level);

  ENG_CREATE(LevelUpPanel)
  bool init(int level);
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  void addShareButton(int level);
  void fadeAway();

  bool closesByTap_ = false;
};
