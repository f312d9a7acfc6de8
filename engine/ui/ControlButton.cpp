#include "engine/ui/ControlButton.h"

namespace eng {

namespace {

constexpr float kZoom = 1.125f;  // a float that divides out exactly
// Behind the children that others add.
constexpr int kBackgroundZ = -2, kTitleZ = -1;

Color tinted(Color color, Color by) {
  const auto part = [](int a, int b) { return uint8_t(a * b / 255); };
  return {part(color.r, by.r), part(color.g, by.g), part(color.b, by.b)};
}

Size larger(Size a, Size b) {
  return {std::max(a.width, b.width), std::max(a.height, b.height)};
}

}  // namespace

ControlButton::ControlButton() {
  setAnchorPoint(0.5f, 0.5f);
  setAnchorCountsForPosition(true);
  setOpacityReachesChildren(false);
}

bool ControlButton::init() {
  return init(nullptr, nullptr);
}

bool ControlButton::init(Node* title, NineSlice* background) {
  if (!Layer::init()) return false;
  preferredSize_ = {};  // not the window's
  Look& normal = look(ControlState::Normal);
  if (auto* label = dynamic_cast<Label*>(title)) {
    normal.title = label->getString();
    titleStyle_ = label->getStyle();
  } else if (auto* bitmap = dynamic_cast<BitmapLabel*>(title)) {
    normal.title = bitmap->getString();
    normal.bitmapFont = bitmap->getFont();
  }
  if (normal.title) {
    normal.color = title->getColor();
    titleLabel_ = title;
    addChild(title, kTitleZ);
  }
  setBackgroundForState(background, ControlState::Normal);
  takeTouches();
  return true;
}

bool ControlButton::init(const std::string& title, const std::string& font, float fontSize) {
  TextStyle style;
  style.font = font;
  style.size = fontSize;
  return init(Label::create(title, style), nullptr);
}

ControlButton::Look& ControlButton::look(ControlState state) {
  switch (state) {
    case ControlState::Highlighted:
      return looks_[1];
    case ControlState::Disabled:
      return looks_[2];
    case ControlState::Selected:
      return looks_[3];
    default:
      return looks_[0];
  }
}

ControlState ControlButton::getState() const {
  if (!enabled_) return ControlState::Disabled;
  if (highlighted_) return ControlState::Highlighted;
  return selected_ ? ControlState::Selected : ControlState::Normal;
}

void ControlButton::setTitleForState(const std::string& title, ControlState state) {
  look(state).title = title;
  refresh();
}

std::string ControlButton::getTitleForState(ControlState state) const {
  const auto& title = look(state).title;
  return title ? *title : looks_[0].title.value_or("");
}

void ControlButton::setTitleColorForState(Color color, ControlState state) {
  look(state).color = color;
  refresh();
}

void ControlButton::setTitleBitmapFontForState(const std::string& fontFile, ControlState state) {
  look(state).bitmapFont = fontFile;
  refresh();
}

void ControlButton::setTitleFont(const std::string& font, float size) {
  titleStyle_.font = font;
  titleStyle_.size = size;
  refresh();
}

void ControlButton::setBackgroundForState(NineSlice* background, ControlState state) {
  look(state).background = background;
  if (state == ControlState::Normal && background) backgroundSize_ = background->getContentSize();
  refresh();
}

void ControlButton::setBackgroundFrameForState(SpriteFrame* frame, ControlState state) {
  if (frame) setBackgroundForState(NineSlice::createWithFrame(frame), state);
}

NineSlice* ControlButton::getBackgroundForState(ControlState state) const {
  NineSlice* own = look(state).background;
  return own ? own : looks_[0].background.get();
}

void ControlButton::refreshTitle() {
  const std::string text = getTitleForState(getState());
  const Look& now = look(getState());
  const std::string& font = now.bitmapFont.empty() ? looks_[0].bitmapFont : now.bitmapFont;
  auto* label = dynamic_cast<Label*>(titleLabel_.get());
  auto* bitmap = dynamic_cast<BitmapLabel*>(titleLabel_.get());
  if (font.empty() ? !label : !bitmap) {
    if (titleLabel_) removeChild(titleLabel_);
    titleLabel_ = nullptr;
    if (text.empty()) return;
    if (font.empty()) {
      titleLabel_ = label = Label::create(text, titleStyle_);
    } else {
      titleLabel_ = bitmap = BitmapLabel::create(text, font);
    }
    addChild(titleLabel_, kTitleZ);
  } else if (label) {
    if (label->getString() != text) label->setString(text);
    if (label->getStyle().font != titleStyle_.font || label->getStyle().size != titleStyle_.size) {
      label->setStyle(titleStyle_);
    }
  } else {
    if (bitmap->getString() != text) bitmap->setString(text);
    if (bitmap->getFont() != font) bitmap->setFont(font);
  }
  titleLabel_->setColor(tinted(now.color.value_or(looks_[0].color.value_or(colors::white)), getColor()));
  titleLabel_->setOpacity(getOpacity());
}

void ControlButton::refresh() {
  refreshTitle();
  NineSlice* background = getBackgroundForState(getState());
  if (background != background_) {
    if (background_) removeChild(background_);
    background_ = background;
    if (background) addChild(background, kBackgroundZ);
  }
  if (background) {
    background->setColor(getColor());
    background->setOpacity(getOpacity());
  }
  place();
}

void ControlButton::place() {
  Size size = preferredSize_;
  if (size == Size{}) {
    if (titleLabel_) size = titleLabel_->getBoundingBox().size();
    size = larger(size, backgroundSize_);
  }
  Layer::setContentSize(size);
  const Vec2 middle{size.width / 2, size.height / 2};
  if (titleLabel_) {
    titleLabel_->setAnchorPoint(0.5f, 0.5f);
    titleLabel_->setPosition(middle);
  }
  if (background_) {
    background_->setContentSize(size);
    background_->setAnchorPoint(0.5f, 0.5f);
    background_->setPosition(middle);
  }
}

void ControlButton::setPreferredSize(Size size) {
  preferredSize_ = size;
  place();
}

void ControlButton::setContentSize(Size size) {
  setPreferredSize(size);
}

void ControlButton::setColor(Color color) {
  Layer::setColor(color);
  refresh();
}

void ControlButton::setOpacity(uint8_t opacity) {
  Layer::setOpacity(opacity);
  refresh();
}

void ControlButton::setEnabled(bool enabled) {
  if (!enabled) setHighlighted(false);
  enabled_ = enabled;
  refresh();
}

void ControlButton::setSelected(bool selected) {
  selected_ = selected;
  refresh();
}

void ControlButton::setHighlighted(bool highlighted) {
  if (highlighted == highlighted_) return;
  highlighted_ = highlighted;
  refresh();
  const float zoom = highlighted ? kZoom : 1 / kZoom;
  setScale(getScaleX() * zoom, getScaleY() * zoom);
}

void ControlButton::addHandler(ControlHandler handler, ControlEvent event) {
  std::erase(handlers_, std::pair(event, handler));
  handlers_.emplace_back(event, std::move(handler));
}

void ControlButton::sendEvent(ControlEvent event) {
  const Ref<ControlButton> alive(this);
  const auto handlers = handlers_;  // they may change it
  for (const auto& [heard, handler] : handlers) {
    if (heard == event) handler(this, event);
  }
}

bool ControlButton::onTouchBegan(Touch* touch, TouchEvent*) {
  if (!enabled_ || touch_ || !isTouchableAt(touch->getLocation())) return false;
  touch_ = touch;
  setHighlighted(true);
  sendEvent(ControlEvent::TouchDown);
  return true;
}

bool ControlButton::canPress(const Touch* touch) const {
  return enabled_ && isTouchableAt(touch->getLocation()) && !isDraggedAlong(touch);
}

void ControlButton::onTouchMoved(Touch* touch, TouchEvent*) {
  setHighlighted(canPress(touch));
}

void ControlButton::onTouchEnded(Touch* touch, TouchEvent*) {
  const bool inside = canPress(touch);
  endTouch();
  if (inside) sendEvent(ControlEvent::TouchUpInside);
}

void ControlButton::onTouchCancelled(Touch*, TouchEvent*) {
  endTouch();
}

void ControlButton::endTouch() {
  touch_ = nullptr;
  setHighlighted(false);
}

void ControlButton::onExit() {
  endTouch();
  Layer::onExit();
}

}  // namespace eng
