#pragma once

#include "engine/scene/Node.h"
#include "engine/touch/Keypad.h"

namespace eng {

/// A node of the window's size that can take touches and the phone's keys. Its position is its lower-left
/// corner; its opacity reaches its children.
///
/// One that takes touches hides them from what lies below it, if that has no lower number.
class Layer : public Node, public KeypadListener {
 public:
  static constexpr int kDefaultPriority = -128;  ///< of all that a player touches

  ENG_CREATE(Layer)
  Layer();
  bool init() override;

  /// Asks for each touch at this priority (lower numbers hear first). Those that `onTouchBegan` claims are
  /// hidden from all below, unless `swallow` is false. As it is, the layer claims all of them.
  void takeTouches(int priority = kDefaultPriority, bool swallow = true);
  bool onTouchBegan(Touch* touch, TouchEvent* event) override { return takesTouches_; }
  virtual void setTouchEnabled(bool enabled);
  bool isTouchEnabled() const { return touchEnabled_; }
  virtual void setTouchPriority(int priority);
  int getTouchPriority() const { return touchPriority_; }
  void setSwallowTouches(bool swallow);
  bool doesSwallowTouches() const { return swallowsTouches_; }
  /// Called when the layer enters with touch enabled, or when touch is enabled on the scene. A layer that was
  /// never told to `takeTouches` asks for what nobody swallowed, at priority 0: the `onTouches…` methods.
  virtual void registerWithTouchDispatcher();

  void setKeypadEnabled(bool enabled);

  void onEnter() override;
  void onExit() override;

 private:
  bool touchEnabled_ = false, takesTouches_ = false, swallowsTouches_ = true, keypadEnabled_ = false;
  int touchPriority_ = 0;
};

}  // namespace eng
