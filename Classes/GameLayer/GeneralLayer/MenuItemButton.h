#pragma once

#include "engine/text/BitmapLabel.h"
#include "engine/ui/MenuItem.h"

/// The button of nearly every screen: pictures by the names of their frames, and over them a title in a
/// bitmap font, whose colour follows the button's state.
class MenuItemButton : public eng::MenuItemImage {
 public:
  /// A state without a frame (null) shows the normal one. `size` only chooses the title's font, the larger
  /// one from 20 on.
  static MenuItemButton* itemFromFrameAndTitle(const char* normal, const char* selected, const char* disabled,
                                               const char* title, float size, eng::MenuHandler handler,
                                               eng::Color color = eng::colors::white);
  static MenuItemButton* itemFromFrameAndTitle(const char* normal, const char* selected, const char* title,
                                               float size, eng::MenuHandler handler);
  static MenuItemButton* itemFromFrameAndTitle(const char* normal, const char* title, float size,
                                               eng::MenuHandler handler);
  static MenuItemButton* itemFromFrame(const char* normal, const char* selected, const char* disabled,
                                       eng::MenuHandler handler);

  /// Called by all factories; derived buttons add to it.
  virtual bool initFromFrameAndTitle(const char* normal, const char* selected, const char* disabled,
                                     const char* title, float size, eng::MenuHandler handler,
                                     eng::Color color);

  /// Any node, centred on the normal picture; null takes the title away.
  virtual void setTitle(eng::Node* title);
  virtual eng::Node* getTitle() const { return title_; }
  void setTitleString(const std::string& text);
  /// They show from the next change of the state on.
  void setTitleColor(eng::Color normal, eng::Color selected, eng::Color disabled);
  /// Draws a dark copy of the present title, this far right of it and below it.
  void enableTitleShadow(float right, float down);

  /// Another picture for a state that has one; the title stays where it is.
  void setNormalSpriteImage(const char* frameName);
  void setSelectedSpriteImage(const char* frameName);

  /// Whether the button grows a little while it is pressed.
  virtual void setEnableScaleAction(bool enable) { scaleAction_ = enable; }
  virtual bool getEnableScaleAction() const { return scaleAction_; }

  void selected() override;
  void unselected() override;
  void setEnabled(bool enabled) override;
  /// Reaches the pictures, the title and whatever else is on the button now.
  void setOpacity(uint8_t opacity) override;
  void onExit() override;

 protected:
  template <class Button>
  static Button* make(const char* normal, const char* selected, const char* disabled, const char* title,
                      float size, eng::MenuHandler handler, eng::Color color = eng::colors::white) {
    const eng::Ref<Button> button(new Button());
    if (!button->initFromFrameAndTitle(normal, selected, disabled, title, size, std::move(handler), color)) {
      return nullptr;
    }
    eng::releaseLater(button);
    return button;
  }

 private:
  eng::Vec2 getTargetScale() const;
  void animateScale();

  eng::Ref<eng::Node> title_;
  eng::Color normalColor_, selectedColor_, disabledColor_;
  bool scaleAction_ = false, grown_ = false;
  eng::Vec2 restingScale_;
};
