#include "engine/ui/EditBox.h"

#include <climits>

#include "engine/base/Text.h"
#include "engine/scene/ColorLayer.h"
#include "engine/touch/TouchDispatcher.h"

namespace eng {

namespace {
constexpr float kPadding = 5;
constexpr float kBlink = 0.5f;  // seconds
}  // namespace

/// The caret hears every touch first, so that a tap beside the box ends the edit before a button acts on the
/// text.
class EditBox::Caret : public ColorLayer {
 public:
  ENG_CREATE(Caret)
  bool onTouchBegan(Touch* touch, TouchEvent*) override {
    auto* box = dynamic_cast<EditBox*>(getParent());
    if (box && !box->isTouchableAt(touch->getLocation())) box->stopEditing();
    return false;
  }
};

EditBox::EditBox() {
  setAnchorPoint(0.5f, 0.5f);
  setAnchorCountsForPosition(true);
  setOpacityReachesChildren(false);
}

bool EditBox::init(Size size, NineSlice* background) {
  if (!Layer::init()) return false;
  background_ = background;
  if (background) addChild(background, -1);
  label_ = Label::create("", 12);
  addChild(label_);
  caret_ = Caret::create(colors::white, 255, Size{1, 12});
  caret_->setVisible(false);
  addChild(caret_);
  setContentSize(size);
  takeTouches();
  return true;
}

void EditBox::setText(const std::string& text) {
  text_ = text;
  refresh();
}

void EditBox::setFont(const std::string& font, float size) {
  TextStyle style = label_->getStyle();
  style.font = font;
  style.size = size;
  label_->setStyle(style);
  refresh();
}

void EditBox::setFontColor(Color color) {
  fontColor_ = color;
  refresh();
}

void EditBox::setPlaceholder(const std::string& text) {
  placeholder_ = text;
  refresh();
}

void EditBox::setPlaceholderColor(Color color) {
  placeholderColor_ = color;
  refresh();
}

void EditBox::setPassword(bool password) {
  password_ = password;
  refresh();
}

void EditBox::setContentSize(Size size) {
  Layer::setContentSize(size);
  refresh();
}

void EditBox::refresh() {
  if (!label_) return;
  const Size size = getContentSize();
  const Vec2 middle{size.width / 2, size.height / 2};
  if (background_) {
    background_->setContentSize(size);
    background_->setPosition(middle);
  }
  std::string shown = text_.empty() ? placeholder_ : text_;
  if (password_ && !text_.empty()) shown = encodeUtf8(std::u32string(decodeUtf8(text_).size(), U'•'));
  if (label_->getString() != shown) label_->setString(shown);
  label_->setColor(text_.empty() ? placeholderColor_ : fontColor_);

  // Whoever types sees the end of a line that is longer than the box.
  const float width = label_->getContentSize().width, room = size.width - 2 * kPadding;
  const bool showsEnd = isEditing() && !text_.empty() && width > room;
  label_->setAnchorPoint(showsEnd ? 1 : 0, 0.5f);
  label_->setPosition(showsEnd ? size.width - kPadding : kPadding, middle.y);
  caret_->setColor(fontColor_);
  caret_->setContentSize({1, label_->getStyle().size});
  caret_->setPosition(showsEnd ? size.width - kPadding : kPadding + (text_.empty() ? 0 : width + 1),
                      middle.y - label_->getStyle().size / 2);
}

// --- editing

bool EditBox::isEditing() const {
  return textinput::current() == this;
}

void EditBox::startEditing() {
  if (isEditing() || !isRunning()) return;
  const Ref<EditBox> alive(this);
  textinput::start(this);
  TouchDispatcher::shared()->addTargeted(caret_, INT_MIN, false);
  blink_ = 0;
  caret_->setVisible(true);
  scheduleUpdate();
  refresh();
  if (delegate_) delegate_->editBoxEditingDidBegin(this);
}

void EditBox::stopEditing() {
  textinput::stop(this);
}

void EditBox::inputEnded() {
  const Ref<EditBox> alive(this);
  TouchDispatcher::shared()->remove(caret_);
  caret_->setVisible(false);
  unscheduleUpdate();
  refresh();
  if (delegate_) delegate_->editBoxEditingDidEnd(this);
}

void EditBox::changeText(std::u32string text) {
  const Ref<EditBox> alive(this);
  if (maxLength_ > 0 && text.size() > size_t(maxLength_)) text.resize(maxLength_);
  const std::string changed = encodeUtf8(text);
  if (changed == text_) return;
  setText(changed);
  if (delegate_) delegate_->editBoxTextChanged(this, changed);
}

void EditBox::insertText(const std::string& text) {
  std::u32string typed = decodeUtf8(text);
  std::erase_if(typed, [](char32_t c) { return c < ' '; });  // a pasted text may have several lines
  changeText(decodeUtf8(text_) + typed);
}

void EditBox::deleteBackward() {
  std::u32string text = decodeUtf8(text_);
  if (text.empty()) return;
  text.pop_back();
  changeText(std::move(text));
}

void EditBox::returnPressed() {
  const Ref<EditBox> alive(this);
  if (delegate_) delegate_->editBoxReturn(this);
  stopEditing();
}

void EditBox::setVisible(bool visible) {
  Layer::setVisible(visible);
  if (!visible) stopEditing();
}

void EditBox::onExit() {
  stopEditing();
  Layer::onExit();
}

void EditBox::update(float seconds) {
  for (const Node* node = this; node; node = node->getParent()) {
    if (!node->isVisible()) return stopEditing();
  }
  blink_ += seconds;
  caret_->setVisible(int(blink_ / kBlink) % 2 == 0);
}

// --- touch

bool EditBox::onTouchBegan(Touch* touch, TouchEvent*) {
  return isTouchableAt(touch->getLocation());
}

void EditBox::onTouchEnded(Touch* touch, TouchEvent*) {
  if (isTouchableAt(touch->getLocation()) && !isDraggedAlong(touch)) startEditing();
}

std::optional<Rect> EditBox::getClipRect() const {
  return Rect({}, getContentSize());
}

}  // namespace eng
