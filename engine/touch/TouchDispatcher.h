#pragma once

#include <vector>

#include "engine/touch/Touch.h"

namespace eng {

class Node;

/// Posted when a touch has ended and all have heard of it.
inline constexpr const char* kTouchEnded = "TOUCH_ENDED";

/// Brings touches to the nodes that asked for them, by priority (lower numbers first). At equal priority the
/// branch that entered the scene later goes first, and a node goes before its ancestors: what lies on top
/// hears first. Nodes are held weakly, each at most once, and hear nothing while they are off the scene.
class TouchDispatcher {
 public:
  static TouchDispatcher* shared();

  /// The node's `onTouchBegan` says whether it claims a touch; then it gets the rest of it. A claim with
  /// `swallow` hides the touch from all later handlers, but not from the list in which the node lies.
  void addTargeted(Node* node, int priority, bool swallow);
  /// The node's `onTouchesBegan` … get all touches that nobody swallowed.
  void addForAllTouches(Node* node, int priority);
  void remove(Node* node);
  void setSwallow(Node* node, bool swallow);
  /// While the node is on the scene, nothing that is drawn below it hears new touches, whatever its priority.
  void cover(Node* node);
  /// The node is about to go: neither it nor what it holds hears new touches, and it covers nothing any more.
  void dismiss(Node* node);
  /// The last touch has brought something: for a moment after its end no other one is heard at its place. The
  /// second of two quick taps isn't meant for what is new there, nor to do the same again.
  void rest();
  /// Ends that, for a button that is meant to be tapped quickly.
  void wake();

  /// Whether a finger that hasn't moved lies on the screen: it may be about to press what is there.
  bool isPressing() const;

  /// For use while a touch moves: all that claimed it get "cancelled", also the thief, to whom alone it
  /// belongs from then on.
  void steal(Touch* touch, Node* thief);

  /// The host's side: `finger` is any number that tells fingers apart.
  void touchDown(int64_t finger, Vec2 location);
  void touchMove(int64_t finger, Vec2 location);
  void touchUp(int64_t finger, Vec2 location);
  void touchCancel(int64_t finger);
  void cancelAll();

 private:
  TouchDispatcher();
  ~TouchDispatcher();
  Touch* find(int64_t finger) const;
  void deliver(Touch* touch, TouchEvent::Phase phase);
  void finish(Touch* touch, TouchEvent::Phase phase);
  struct State;
  State* state_;
};

}  // namespace eng
