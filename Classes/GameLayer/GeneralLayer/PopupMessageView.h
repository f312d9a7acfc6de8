#pragma once

#include <string>

#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "engine/graphics/NineSlice.h"
#include "engine/scene/Layer.h"

/// The one tip bubble. It goes by itself after a few seconds, or when it is touched. Screens lay a
/// `PopupActiveAreaView` over what they want to explain; anything else calls `gShowPopMessage`.
class PopupMessageView : public eng::Layer {
 public:
  /// To be asked for at each use: a bubble goes with the layer it was shown on.
  static PopupMessageView* GetsharedInstance();

  /// Its line feeds make the lines; from three lines on, those that are too long wrap.
  void setMessage(const std::string& text);
  /// Wraps wherever it is too long.
  void setLongMessage(const std::string& text);
  /// What the bubble explains, in the points of the layer it is shown on. It stands a little above, inside
  /// the window.
  void setLocation(eng::Vec2 location) { location_ = location; }
  void setDelayTime(float seconds) { seconds_ = seconds; }
  /// Shows it on this layer, moving it there from another one.
  void showOn(eng::Node* layer, int zOrder);
  /// Shows it where it is; its time starts anew.
  void showAlertView();
  void dismissAlertView();

  ENG_CREATE(PopupMessageView)
  bool init() override;
  void onEnter() override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  /// The plate is higher than the text by a factor, which depends on whether the text had to wrap.
  void setText(const std::string& text, bool mayWrap, float factor, float factorWrapped);
  void place();

  eng::Ref<eng::NineSlice> plate_;
  eng::Ref<LabelTTFAutoResize> label_;
  eng::Vec2 location_;
  float seconds_ = 4;
};
