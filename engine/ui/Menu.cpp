#include "engine/ui/Menu.h"

#include "engine/base/Log.h"

namespace eng {

bool Menu::init() {
  return init(std::vector<MenuItem*>());
}

bool Menu::init(const std::vector<MenuItem*>& items) {
  if (!Layer::init()) return false;
  for (MenuItem* item : items) addChild(item);
  takeTouches();
  return true;
}

void Menu::alignItemsHorizontally(float gap) {
  float width = -gap;
  for (const Node* item : getChildren()) width += gap + item->getBoundingBox().width;
  float left = -width / 2;
  for (Node* item : getChildren()) {
    const Rect box = item->getBoundingBox();
    item->setPosition(left + item->getPositionX() - box.x, item->getPositionY() - box.middle().y);
    left += box.width + gap;
  }
}

MenuItem* Menu::itemForTouch(Touch* touch) const {
  if (isDraggedAlong(touch)) return nullptr;
  const auto children = getChildren();
  for (size_t i = children.size(); i-- > 0;) {
    auto* item = dynamic_cast<MenuItem*>(static_cast<Node*>(children[i]));
    if (item && item->isEnabled() && item->isTouchableAt(touch->getLocation())) return item;
  }
  return nullptr;
}

bool Menu::onTouchBegan(Touch* touch, TouchEvent*) {
  if (state_ != State::Waiting || !enabled_) return false;
  const Ref<MenuItem> item = itemForTouch(touch);
  if (!item) return false;
  state_ = State::Tracking;
  selectedItem_ = item;
  item->selected();
  return true;
}

void Menu::onTouchMoved(Touch* touch, TouchEvent*) {
  const Ref<MenuItem> item = itemForTouch(touch), former = selectedItem_;
  if (item == former) return;
  selectedItem_ = item;
  if (former) former->unselected();
  if (item) item->selected();
}

void Menu::onTouchEnded(Touch* touch, TouchEvent*) {
  ENG_CHECK(state_ == State::Tracking, "[Menu onTouchEnded] -- invalid state");
  // The item may have gone, or been hidden, under the finger.
  const bool inside = enabled_ && selectedItem_ && selectedItem_ == itemForTouch(touch);
  const Ref<MenuItem> item = endTouch();
  if (inside) item->activate();
}

void Menu::onTouchCancelled(Touch*, TouchEvent*) {
  endTouch();
}

Ref<MenuItem> Menu::endTouch() {
  const Ref<MenuItem> item = std::move(selectedItem_);
  state_ = State::Waiting;
  if (item) item->unselected();
  return item;
}

void Menu::onExit() {
  endTouch();
  Layer::onExit();
}

}  // namespace eng
