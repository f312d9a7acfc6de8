#include "GameLayer/GeneralLayer/CountPicker.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"

using namespace eng;

bool CountPicker::init(float width, int step, Callback<bool> changed) {
  constexpr float kHeight = 21;
  const Rect insets{1, 10, 0.5f, 1};
  step_ = step;
  changed_ = std::move(changed);
  NineSlice* track = NineSlice::createWithFile("progress_bar_bg.png", insets);
  track->setPreferredSize({width, kHeight});
  addChild(track);
  slider_ = Slider::createFromFrame("sword.png", "progress_bar_yellow.png", insets,
                                    call(this, [this] { changed_(false); }), {width - 2, kHeight});
  addChild(slider_);
  menu_ = Menu::create();
  addChild(menu_);
  const float x = width / 2 + 25;
  minus_ = parts::button(menu_, "btn_sub_small", {-x, 0}, call(this, [this] { moveBy(-step_); }));
  plus_ = parts::button(menu_, "btn_add_small", {x, 0}, call(this, [this] { moveBy(step_); }));
  return true;
}

void CountPicker::setMaximum(int maximum) {
  slider_->setMaximum(maximum);
  slider_->setValue(slider_->getValue());
}

void CountPicker::setEnabled(bool enabled) {
  slider_->setTouchEnabled(enabled);
  minus_->setEnabled(enabled);
  plus_->setEnabled(enabled);
}

void CountPicker::moveBy(int count) {
  playWAV("Sound/btn_click.wav");
  const int wanted = getValue() + count;
  setValue(wanted);
  changed_(wanted > getMaximum());
}
