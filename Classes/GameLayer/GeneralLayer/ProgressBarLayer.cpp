#include "GameLayer/GeneralLayer/ProgressBarLayer.h"

#include "GameLayer/GeneralLayer/UIHelper.h"

using namespace eng;

bool ProgressBarLayer::init(Size size, double current, double maximum, double next,
                            const std::string& title) {
  if (!Layer::init()) return false;
  setContentSize({size.width + 5, size.height + 5});
  background_ = addBar("progress_bar_bg.png", 2, size);
  nextBar_ = addBar("progress_bar_green.png", 3, size);
  currentBar_ = addBar("progress_bar_yellow.png", 3, size);
  if (!title.empty()) {
    const float y = size.height / 2;
    const BitmapLabel* name = addLabel(title + ":", "font_chn_20.fnt", {8, y});
    value_ = addLabel("", "font_number.fnt", {name->getBoundingBox().maxX() + 1, y});
    difference_ = addLabel("", "font_number.fnt", {0, y});
    difference_->setColor({34, 195, 204});
  }
  updateProgress(current, maximum, next);
  return true;
}

NineSlice* ProgressBarLayer::addBar(const char* file, float x, Size size) {
  NineSlice* bar = NineSlice::createWithFile(file, {1, 10, 0.5f, 1});
  bar->setPreferredSize(size);
  bar->setAnchorPoint(0, 0);
  bar->setPosition(x, 0);
  addChild(bar);
  return bar;
}

BitmapLabel* ProgressBarLayer::addLabel(const std::string& text, const char* font, Vec2 place) {
  BitmapLabel* label = BitmapLabel::create(text, font);
  label->setAnchorPoint(0, 0.5f);
  label->setPosition(place);
  addChild(label);
  return label;
}

void ProgressBarLayer::updateProgress(double current, double maximum, double next) {
  SetProgressBarLength(currentBar_, GetFraction(current, maximum), background_);
  SetProgressBarLength(nextBar_, GetFraction(next, maximum), background_);
  if (!value_) return;
  const auto more = (long long)(next - current);
  value_->setString(std::to_string((long long)(current)));
  difference_->setString((more < 0 ? "" : "+") + std::to_string(more));
  difference_->setPositionX(value_->getBoundingBox().maxX() + 1);
}
