#include "GameLayer/GeneralLayer/PopupActiveAreaView.h"

#include "GameLayer/GeneralLayer/PopupMessageView.h"

using namespace eng;

static constexpr int kBubbleZOrder = 50;
static constexpr float kBubbleSeconds = 4;

PopupActiveAreaView* PopupActiveAreaView::areaWithFrame(const Rect& rect) {
  auto* area = eng::create<PopupActiveAreaView>(colors::black, uint8_t(0), rect.size());
  area->setPosition(rect.origin());
  area->takeTouches();
  return area;
}

void PopupActiveAreaView::setMessage(const std::string& text, Node* layer) {
  text_ = text;
  isLong_ = false;
  layer_ = layer;
}

void PopupActiveAreaView::setLongMessage(const std::string& text, Node* layer) {
  setMessage(text, layer);
  isLong_ = true;
}

void PopupActiveAreaView::setBackgroundColor(Color color, uint8_t opacity) {
  setColor(color);
  setOpacity(opacity);
}

void PopupActiveAreaView::popUpMessage() {
  PopupMessageView* bubble = PopupMessageView::GetsharedInstance();
  if (isLong_) {
    bubble->setLongMessage(text_);
  } else {
    bubble->setMessage(text_);
  }
  bubble->setLocation(popLocation_.value_or(getPosition()));
  bubble->setDelayTime(kBubbleSeconds);
  bubble->showOn(layer_, kBubbleZOrder);
}

bool PopupActiveAreaView::onTouchBegan(Touch* touch, TouchEvent*) {
  if (!isTouchableAt(touch->getLocation())) return false;
  popUpMessage();
  handler_(this);
  return true;
}
