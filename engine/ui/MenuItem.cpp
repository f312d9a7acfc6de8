#include "engine/ui/MenuItem.h"

namespace eng {

MenuItem::MenuItem() {
  setAnchorPoint(0.5f, 0.5f);
}

void MenuItem::activate() {
  const Ref<MenuItem> alive(this);
  if (enabled_) handler_(this);
}

bool MenuItemImage::init(Node* normal, Node* selected, Node* disabled, MenuHandler handler) {
  setNormalImage(normal);
  setSelectedImage(selected);
  setDisabledImage(disabled);
  setHandler(std::move(handler));
  return true;
}

void MenuItemImage::setNormalImage(Node* image) {
  replaceImage(normal_, image);
  if (image) setContentSize(image->getContentSize());
}

void MenuItemImage::setSelectedImage(Node* image) {
  replaceImage(selectedImage_, image);
}

void MenuItemImage::setDisabledImage(Node* image) {
  replaceImage(disabled_, image);
}

void MenuItemImage::replaceImage(Ref<Node>& old, Node* image) {
  if (old == image) return;
  if (old) removeChild(old);
  old = image;
  if (image) {
    image->setAnchorPoint(0, 0);
    image->setPosition(0, 0);
    addChild(image);
  }
  refreshImages();
}

void MenuItemImage::selected() {
  MenuItem::selected();
  refreshImages();
}

void MenuItemImage::unselected() {
  MenuItem::unselected();
  refreshImages();
}

void MenuItemImage::setEnabled(bool enabled) {
  MenuItem::setEnabled(enabled);
  refreshImages();
}

void MenuItemImage::refreshImages() {
  const Node* shown = normal_;
  if (isSelected() && selectedImage_) shown = selectedImage_;
  if (!isEnabled() && disabled_) shown = disabled_;
  for (Node* image : {normal_.get(), selectedImage_.get(), disabled_.get()}) {
    if (image) image->setVisible(image == shown);
  }
}

}  // namespace eng
