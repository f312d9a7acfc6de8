#pragma once

#include <string>

#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "engine/graphics/NineSlice.h"
#include "engine/scene/ColorLayer.h"

/// One step of the tutorial over everything else: the window is dimmed but for a hole over the button to tap,
/// a hand points at it, and a helper tells about it. A tap in the hole presses the button. A step without a
/// button only tells, and ends with a tap anywhere.
class GuideLayer : public eng::Layer {
 public:
  static constexpr int kZOrder = 255, kTag = 24, kPriority = -133;
  /// The one that is shown, or null.
  static GuideLayer* getInstance();

  ENG_CREATE(GuideLayer)
  bool init() override;
  bool init(int step);

  /// Keeps the hole over the button. While an alert, the busy ring or a new level is shown, the overlay steps
  /// aside; where its button can't be tapped any more, it goes.
  void update(float dt) override;
  void onExit() override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchEnded(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  void initView(int step);
  void addTextBox(const std::string& text);
  void placeHole(const eng::Rect& hole);
  /// The place near the middle where the text covers neither the hole nor the hand.
  void calculatPosition(const eng::Rect& hand);

  void addLabelByWord(LabelTTFAutoResize* label);
  /// One character more.
  void displayLabel(float dt);
  bool isTextShown() const { return letterIndex_ >= text_.size(); }
  /// Tells the server, goes, and presses the button.
  void finish();

  int step_ = 0;
  eng::Rect hole_;
  eng::Ref<eng::ColorLayer> stencil_;
  eng::Ref<eng::NineSlice> frame_;
  eng::Ref<eng::Node> hand_, textBox_, person_, board_;
  eng::Ref<LabelTTFAutoResize> label_;
  std::string text_;
  size_t letterIndex_ = 0;  ///< up to which byte the text is shown
  bool beganInHole_ = false;
};
