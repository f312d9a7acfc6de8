#pragma once

#include <string>

#include "engine/scene/Layer.h"

/// A number that the player picks by dragging a thumb along a track; a bar reaches from the track's left end
/// to it. The left end stands for 0, the right end for the maximum.
class Slider : public eng::Layer {
 public:
  /// `size` is the track's; the position is its middle. The handler gets the slider after every step of a
  /// drag.
  static Slider* createFromFrame(const std::string& thumbFrame, const std::string& fillFile,
                                 const eng::Rect& capInsets, eng::Callback<eng::Node*> handler,
                                 eng::Size size);
  /// Fails without a thumb.
  static Slider* createFromSprite(eng::Node* thumb, eng::Node* fill, eng::Callback<eng::Node*> handler,
                                  eng::Size size) {
    return eng::create<Slider>(thumb, fill, std::move(handler), size);
  }
  bool init(eng::Node* thumb, eng::Node* fill, eng::Callback<eng::Node*> handler, eng::Size size);

  /// The value follows new borders only with the next `setValue`.
  void setMaximum(double maximum) { maximum_ = maximum; }
  double getMaximum() const { return maximum_; }
  void setMinimum(double minimum) { minimum_ = minimum; }
  double getMinimum() const { return minimum_; }
  /// Keeps it between the borders; the handler isn't called.
  void setValue(double value);
  double getValue() const { return value_; }

  // Other pictures; they take their places with the next `setValue`.
  void setButton(eng::Node* thumb);
  eng::Node* getButton() const { return thumb_; }
  void setBackground(eng::Node* fill);
  eng::Node* getBackground() const { return fill_; }

  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
  void onTouchMoved(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  eng::Callback<eng::Node*> handler_;
  double minimum_ = 0, maximum_ = 1, value_ = 0;
  eng::Ref<eng::Node> thumb_, fill_;
};
