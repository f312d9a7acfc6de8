#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/scene/Node.h"

namespace eng {

/// Receives the item.
using MenuHandler = Callback<Node*>;

/// Something in a menu that can be pressed.
class MenuItem : public Node {
 public:
  ENG_CREATE(MenuItem)
  MenuItem();
  bool init() override { return true; }

  void setHandler(MenuHandler handler) { handler_ = std::move(handler); }
  void onClick(MenuHandler handler) { setHandler(std::move(handler)); }
  /// Calls the handler, if the item is enabled.
  virtual void activate();
  virtual void selected() { selected_ = true; }
  virtual void unselected() { selected_ = false; }
  bool isSelected() const { return selected_; }
  virtual void setEnabled(bool enabled) { enabled_ = enabled; }
  bool isEnabled() const { return enabled_; }

 private:
  MenuHandler handler_;
  bool selected_ = false, enabled_ = true;
};

/// An item of up to three pictures, which are its children; a missing one leaves the normal one showing. Its
/// size is the normal picture's.
class MenuItemImage : public MenuItem {
 public:
  ENG_CREATE(MenuItemImage)
  bool init() override { return true; }
  bool init(Node* normal, Node* selected = nullptr, Node* disabled = nullptr, MenuHandler handler = {});

  void setNormalImage(Node* image);
  void setSelectedImage(Node* image);
  void setDisabledImage(Node* image);
  Node* getNormalImage() const { return normal_; }
  Node* getSelectedImage() const { return selectedImage_; }
  void selected() override;
  void unselected() override;
  void setEnabled(bool enabled) override;

 protected:
  /// Shows the picture that fits the state.
  virtual void refreshImages();

 private:
  void replaceImage(Ref<Node>& old, Node* image);
  Ref<Node> normal_, selectedImage_, disabled_;
};

}  // namespace eng
