#include "engine/ui/TextField.h"

#include "engine/base/Text.h"

namespace eng {

TextField* TextField::create(const std::string& placeholder, const TextStyle& style) {
  return eng::create<TextField>(placeholder, style);
}

bool TextField::init(const std::string& placeholder, const TextStyle& style) {
  placeholder_ = placeholder;
  return Label::init("", style);
}

bool TextField::isAttached() const {
  return textinput::current() == this;
}

bool TextField::attach() {
  if (isAttached()) return true;
  if (!isRunning() || (delegate_ && delegate_->onTextFieldAttach(this))) return false;
  textinput::start(this);
  showText();
  return true;
}

bool TextField::detach() {
  if (!isAttached()) return true;
  if (delegate_ && delegate_->onTextFieldDetach(this)) return false;
  textinput::stop(this);
  return true;
}

void TextField::inputEnded() {
  showText();
}

void TextField::onExit() {
  textinput::stop(this);
  Label::onExit();
}

void TextField::insertText(const std::string& text) {
  const Ref<TextField> alive(this);
  if (!delegate_ || !delegate_->onTextFieldInsertText(this, text)) setString(typed_ + text);
}

void TextField::deleteBackward() {
  const Ref<TextField> alive(this);
  if (typed_.empty()) return;
  const std::string kept = cutUtf8(typed_, typed_.size() - 1);
  if (!delegate_ || !delegate_->onTextFieldDeleteBackward(this, typed_.substr(kept.size()))) setString(kept);
}

void TextField::setString(const std::string& text) {
  typed_ = text;
  showText();
}

void TextField::setColor(Color color) {
  textColor_ = color;
  showText();
}

void TextField::setPlaceholderColor(Color color) {
  placeholderColor_ = color;
  showText();
}

void TextField::showText() {
  const std::string shown = isAttached() ? typed_ + "|" : typed_.empty() ? placeholder_ : typed_;
  Label::setColor(typed_.empty() ? placeholderColor_ : textColor_);
  // Whoever types sees the end of a text that is higher than its box.
  TextStyle free = getStyle();
  free.box.height = 0;
  const float height = getStyle().box.height;
  const bool overflows = isAttached() && height > 0 && measureText(shown, free).height > height;
  Label::setVerticalAlign(overflows ? VerticalAlign::Bottom : VerticalAlign::Top);
  Label::setString(shown);
}

}  // namespace eng
