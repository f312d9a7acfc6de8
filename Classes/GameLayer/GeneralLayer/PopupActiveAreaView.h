#pragma once

#include <optional>
#include <string>

#include "engine/scene/ColorLayer.h"

/// An unseen rectangle over an icon or a value: a touch on it pops up a tip.
///
///     PopupActiveAreaView* tip = PopupActiveAreaView::areaWithFrame(icon->getBoundingBox());
///     tip->setMessage(text, this);
///     addChild(tip);
class PopupActiveAreaView : public eng::ColorLayer {
 public:
  static PopupActiveAreaView* areaWithFrame(const eng::Rect& rect);
  static PopupActiveAreaView* areaWithFrame(eng::Vec2 origin, eng::Size size) {
    return areaWithFrame({origin, size});
  }

  /// The text's line feeds make the tip's lines. The tip is shown on `layer`.
  void setMessage(const std::string& text, eng::Node* layer);
  /// A text that wraps.
  void setLongMessage(const std::string& text, eng::Node* layer);
  /// Where the tip points to, in the layer's points; the area's own place unless it is set.
  void setPopLocation(eng::Vec2 location) { popLocation_ = location; }
  /// Called with the area after each tip.
  void setDelegate(eng::Callback<eng::Node*> handler) { handler_ = std::move(handler); }
  /// Lets the area be seen.
  void setBackgroundColor(eng::Color color, uint8_t opacity);
  void popUpMessage();

  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  std::string text_;
  bool isLong_ = false;
  eng::Weak<eng::Node> layer_;
  std::optional<eng::Vec2> popLocation_;
  eng::Callback<eng::Node*> handler_;
};
