#pragma once

#include <string>

#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Layer.h"

/// The picture of waiting: the window dimmed, a turning ring and two flashing lights. The busy indicator and
/// the loading screen show one each. It takes touches only where it is told to.
class IndicatorManager : public eng::Layer {
 public:
  /// Above everything else.
  static constexpr int kPriority = -256;

  ENG_CREATE(IndicatorManager)
  bool init() override;

  void SetLabelText(const std::string& text);
  void ShowGameTip();
  /// The loading look: a background, the game's title and a tip.
  void ShowBackGround();
  /// In its upper left corner, for a player who doesn't want to wait.
  void addCloseBtn();

  /// Gives up, and the connection with it, when these seconds have passed; a longer time set before stays.
  void allowTime(float seconds);
  /// Goes when the node leaves the scene; null: it doesn't.
  void endWith(eng::Node* node);
  bool endsWithNode() const { return hasOwner_; }
  void update(float seconds) override;

  /// One of the tips of the day, "" when there are none.
  static std::string getRandomGameTip();

 private:
  eng::Sprite* addFrame(const char* frame, float x, float y);
  LabelTTFAutoResize* addLabel(eng::Size box, float y);
  void TimeOutStopRun();
  void closeBtnPress();

  eng::Ref<LabelTTFAutoResize> status_, tip_;
  eng::Ref<eng::Sprite> background_;
  float timeLeft_ = 0;
  eng::Weak<eng::Node> owner_;
  bool hasOwner_ = false;
};
