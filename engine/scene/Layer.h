#pragma once

#include "engine/scene/Node.h"
#include "engine/touch/Keypad.h"

namespace eng {

/// A node of the window's size that can take touches and the phone's keys. Its position is its lower-left
/// corner; its opacity reaches its children.
class Layer : public Node, public KeypadListener {
 public:
  ENG_CREATE(Layer)
  Layer();
  bool init() override;

  virtual void setTouchEnabled(bool enabled);
  bool isTouchEnabled() const { return touchEnabled_; }
  virtual void setTouchPriority(int priority);
  int getTouchPriority() const { return touchPriority_; }
  /// Called when the layer enters with touch enabled, or when touch is enabled on the scene. As it is, the
  /// layer asks for all touches at priority 0 and does nothing with them.
  virtual void registerWithTouchDispatcher();

  void setKeypadEnabled(bool enabled);

  void onEnter() override;
  void onExit() override;

 private:
  bool touchEnabled_ = false, keypadEnabled_ = false;
  int touchPriority_ = 0;
};

}  // namespace eng
