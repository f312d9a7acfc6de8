#pragma once

#include <string>

#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/ColorLayer.h"

/// One choice of several: a circle that takes a check mark, and a text beside it. A touch selects it and
/// can't unselect it; its owner unselects the others of the group in the handler.
class SelectedButton : public eng::Layer {
 public:
  /// The handler gets the button; without one, nothing selects it by touch.
  static SelectedButton* buttonWithTitle(eng::Size size, const std::string& title, float fontSize,
                                         eng::Callback<eng::Node*> handler, eng::Color color,
                                         const std::string& fontName);
  bool init(eng::Size size, const std::string& title, float fontSize, eng::Callback<eng::Node*> handler,
            eng::Color color, const std::string& fontName);

  /// Without a call of the handler.
  void selected() { check_->setVisible(true); }
  void unselected() { check_->setVisible(false); }
  bool getIsSelected() const { return check_->isVisible(); }
  /// Changes sides and calls the handler.
  void activate();

  void setTitleString(const std::string& text) { title_->setString(text); }
  const std::string& getTitleString() const { return title_->getString(); }
  /// The rectangle behind it, which is not to be seen unless told.
  void setBackgroundColor(eng::Color color, uint8_t opacity);
  /// To be set before the button enters the scene.
  void setTouchPriporty(int priority) { priority_ = priority; }

  void registerWithTouchDispatcher() override;
  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;

 private:
  int priority_ = kDefaultPriority;
  eng::Callback<eng::Node*> handler_;
  eng::Ref<eng::ColorLayer> background_;
  eng::Ref<eng::Sprite> check_;
  eng::Ref<LabelTTFAutoResize> title_;
};
