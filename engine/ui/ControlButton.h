#pragma once

#include "engine/graphics/NineSlice.h"
#include "engine/scene/Layer.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/Label.h"

namespace eng {

enum class ControlState { Normal = 1, Highlighted = 2, Disabled = 4, Selected = 8 };

/// What happened to a control; handlers get it beside the sender.
enum class ControlEvent { TouchDown = 1, TouchUpInside = 32 };

using ControlHandler = Callback<Node*, ControlEvent>;

/// A button with a title over a background, each of them given for one or more states; what a state lacks is
/// the normal state's. It swallows its touches unless told otherwise.
class ControlButton : public Layer {
 public:
  ControlButton();
  ENG_CREATE(ControlButton)
  bool init() override;
  /// The title is a label of either kind. The button takes the larger of title and background, or the
  /// preferred size.
  bool init(Node* title, NineSlice* background);
  bool init(const std::string& title, const std::string& font, float fontSize);

  void setTitleForState(const std::string& title, ControlState state);
  std::string getTitleForState(ControlState state) const;
  void setTitleColorForState(Color color, ControlState state);
  void setTitleBitmapFontForState(const std::string& fontFile, ControlState state);
  void setTitleFont(const std::string& font, float size);
  void setBackgroundForState(NineSlice* background, ControlState state);
  void setBackgroundFrameForState(SpriteFrame* frame, ControlState state);
  NineSlice* getBackgroundForState(ControlState state) const;
  /// What the present state shows.
  Node* getTitleLabel() const { return titleLabel_; }
  NineSlice* getBackground() const { return background_; }

  /// (0, 0): as large as title and background need.
  void setPreferredSize(Size size);
  Size getPreferredSize() const { return preferredSize_; }
  void setContentSize(Size size) override;

  virtual void setEnabled(bool enabled);
  bool isEnabled() const { return enabled_; }
  void setSelected(bool selected);
  bool isSelected() const { return selected_; }
  /// As while it is pressed: it grows a little.
  void setHighlighted(bool highlighted);
  ControlState getState() const;

  /// The same handler for the same event counts once.
  void addHandler(ControlHandler handler, ControlEvent event = ControlEvent::TouchUpInside);
  void onClick(ControlHandler handler) { addHandler(std::move(handler)); }
  void sendEvent(ControlEvent event);

  bool onTouchBegan(Touch* touch, TouchEvent* event) override;
  void onTouchMoved(Touch* touch, TouchEvent* event) override;
  void onTouchEnded(Touch* touch, TouchEvent* event) override;
  void onTouchCancelled(Touch* touch, TouchEvent* event) override;
  void onExit() override;
  void setOpacity(uint8_t opacity) override;
  void setColor(Color color) override;

 private:
  /// What a state has of its own.
  struct Look {
    std::optional<std::string> title;
    std::optional<Color> color;
    std::string bitmapFont;
    Ref<NineSlice> background;
  };
  Look& look(ControlState state);
  const Look& look(ControlState state) const { return const_cast<ControlButton*>(this)->look(state); }
  bool canPress(const Touch* touch) const;
  void endTouch();
  void refresh();
  void refreshTitle();
  void place();

  Look looks_[4];
  TextStyle titleStyle_;
  Ref<Node> titleLabel_;
  Ref<NineSlice> background_;
  Size preferredSize_, backgroundSize_;
  bool enabled_ = true, selected_ = false, highlighted_ = false;
  Ref<Touch> touch_;
  std::vector<std::pair<ControlEvent, ControlHandler>> handlers_;
};

}  // namespace eng
