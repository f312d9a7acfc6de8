#pragma once

#include "GameLayer/GeneralLayer/Slider.h"
#include "engine/ui/Menu.h"

/// A whole number that the player chooses with a slider or, step by step, with the buttons beside it. Its
/// place is the middle of the slider.
class CountPicker : public eng::Node {
 public:
  /// `changed` runs after each change by the player; it hears whether he asked for more than the maximum.
  static CountPicker* create(float width, int step, eng::Callback<bool> changed) {
    return eng::create<CountPicker>(width, step, std::move(changed));
  }
  bool init(float width, int step, eng::Callback<bool> changed);

  void setMaximum(int maximum);
  int getMaximum() const { return int(slider_->getMaximum()); }
  /// Keeps it between 0 and the maximum.
  void setValue(int value) { slider_->setValue(value); }
  int getValue() const { return int(slider_->getValue()); }
  void setEnabled(bool enabled);
  eng::MenuItem* getPlusButton() const { return plus_; }

 private:
  void moveBy(int count);

  int step_ = 1;
  eng::Callback<bool> changed_;
  eng::Ref<Slider> slider_;
  eng::Ref<eng::Menu> menu_;
  eng::Ref<eng::MenuItem> minus_, plus_;
};
