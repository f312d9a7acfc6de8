#include "GameLayer/GeneralLayer/MenuItemButton.h"

#include "engine/action/Action.h"
#include "engine/base/Log.h"

using namespace eng;

namespace {

constexpr int kPressScaleTag = int(0xc0c05002);
constexpr float kPressedScale = 1.1f;
constexpr float kPressSeconds = 0.05f;
constexpr float kLargeFontFrom = 20;

Sprite* spriteOf(const char* frameName) {
  return frameName ? Sprite::createWithFrameName(frameName) : nullptr;
}

void setFrame(Node* image, const char* frameName) {
  if (auto* sprite = dynamic_cast<Sprite*>(image)) sprite->setDisplayFrame(frameName);
}

}  // namespace

MenuItemButton* MenuItemButton::itemFromFrameAndTitle(const char* normal, const char* selected,
                                                      const char* disabled, const char* title, float size,
                                                      MenuHandler handler, Color color) {
  return make<MenuItemButton>(normal, selected, disabled, title, size, std::move(handler), color);
}

MenuItemButton* MenuItemButton::itemFromFrameAndTitle(const char* normal, const char* selected,
                                                      const char* title, float size, MenuHandler handler) {
  return make<MenuItemButton>(normal, selected, nullptr, title, size, std::move(handler));
}

MenuItemButton* MenuItemButton::itemFromFrameAndTitle(const char* normal, const char* title, float size,
                                                      MenuHandler handler) {
  return make<MenuItemButton>(normal, nullptr, nullptr, title, size, std::move(handler));
}

MenuItemButton* MenuItemButton::itemFromFrame(const char* normal, const char* selected, const char* disabled,
                                              MenuHandler handler) {
  return make<MenuItemButton>(normal, selected, disabled, nullptr, 0, std::move(handler));
}

bool MenuItemButton::initFromFrameAndTitle(const char* normal, const char* selected, const char* disabled,
                                           const char* title, float size, MenuHandler handler, Color color) {
  if (!init(spriteOf(normal), spriteOf(selected), spriteOf(disabled), std::move(handler))) return false;
  setTitleColor(color, color, color);
  if (title) {
    setTitle(BitmapLabel::create(title, size >= kLargeFontFrom ? "font_chn_28.fnt" : "font_chn_20.fnt"));
    title_->setColor(color);
  }
  return true;
}

void MenuItemButton::setTitle(Node* title) {
  if (title == title_) return;
  if (title_) removeChild(title_);
  title_ = title;
  if (!title) return;
  const Size size = getNormalImage() ? getNormalImage()->getContentSize() : Size{};
  title->setAnchorPoint(0.5f, 0.5f);
  title->setAnchorCountsForPosition(true);
  title->setPosition(size.width / 2, size.height / 2);
  title->setVisible(true);
  addChild(title, 1);
}

void MenuItemButton::setTitleString(const std::string& text) {
  auto* label = dynamic_cast<BitmapLabel*>(title_.get());
  if (ENG_CHECK(label, "the button has no title")) label->setString(text);
}

void MenuItemButton::setTitleColor(Color normal, Color selected, Color disabled) {
  normalColor_ = normal;
  selectedColor_ = selected;
  disabledColor_ = disabled;
}

void MenuItemButton::enableTitleShadow(float right, float down) {
  if (auto* label = dynamic_cast<BitmapLabel*>(title_.get())) label->setShadow({right, -down});
}

void MenuItemButton::setNormalSpriteImage(const char* frameName) {
  setFrame(getNormalImage(), frameName);
}

void MenuItemButton::setSelectedSpriteImage(const char* frameName) {
  setFrame(getSelectedImage(), frameName);
}

void MenuItemButton::selected() {
  MenuItemImage::selected();
  if (title_) title_->setColor(selectedColor_);
  if (!scaleAction_) return;
  // While the button still shrinks from the last press, its scale is not the one to return to.
  if (!grown_ && !getActionByTag(kPressScaleTag)) restingScale_ = {getScaleX(), getScaleY()};
  grown_ = true;
  animateScale();
}

void MenuItemButton::unselected() {
  MenuItemImage::unselected();
  if (title_) title_->setColor(normalColor_);
  if (!grown_) return;
  grown_ = false;
  animateScale();
}

void MenuItemButton::setEnabled(bool enabled) {
  MenuItemImage::setEnabled(enabled);
  if (title_) title_->setColor(enabled ? normalColor_ : disabledColor_);
}

void MenuItemButton::setOpacity(uint8_t opacity) {
  MenuItemImage::setOpacity(opacity);
  for (Node* child : getChildren()) child->setOpacity(opacity);
}

void MenuItemButton::onExit() {
  // Nothing would finish the animation of a button that leaves with its window.
  if (getActionByTag(kPressScaleTag)) {
    stopActionByTag(kPressScaleTag);
    setScale(getTargetScale().x, getTargetScale().y);
  }
  MenuItemImage::onExit();
}

Vec2 MenuItemButton::getTargetScale() const {
  return restingScale_ * (grown_ ? kPressedScale : 1);
}

void MenuItemButton::animateScale() {
  stopActionByTag(kPressScaleTag);
  Action* action = scaleTo(kPressSeconds, getTargetScale().x, getTargetScale().y);
  action->setTag(kPressScaleTag);
  runAction(action);
}
