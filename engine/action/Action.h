#pragma once

#include <memory>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Geometry.h"

namespace eng {

class Node;

/// Something that a node does over time: `node->runAction(sequence(scaleTo(0.3f, 1), call(this,
/// &Shop::opened)))`. The functions below make them; one action runs on one node, once.
class Action : public Object {
 public:
  static constexpr int kNoTag = -1;
  void setTag(int tag) { tag_ = tag; }
  int getTag() const { return tag_; }

  /// Seconds from start to end; 0 for instant ones.
  virtual float duration() const { return 0; }
  virtual void start(Node* node) { node_ = node; }
  /// Moves on by `seconds` and returns what is left over once the action has ended (negative: it still runs).
  virtual float step(float seconds) = 0;
  /// Whether calls hold their targets: they do while the node is on the scene.
  virtual void keepTargets(bool keep) {}

 protected:
  Node* node_ = nullptr;  // kept by whoever runs the action

 private:
  int tag_ = kNoTag;
};

/// An action with a course from 0 to 1; eases change the course and may go beyond both ends.
class TimedAction : public Action {
 public:
  /// Less than 0 seconds, or what is no number, counts as 0.
  explicit TimedAction(float seconds) : seconds_(seconds > 0 ? seconds : 0) {}
  float duration() const override { return seconds_; }
  void start(Node* node) override;
  float step(float seconds) override;
  /// Puts the node where the action has it at this part of its course.
  virtual void progress(float part) = 0;

 private:
  float seconds_, elapsed_ = 0;
};

// --- place
Action* moveTo(float seconds, Vec2 position);
Action* moveBy(float seconds, Vec2 distance);
Action* jumpTo(float seconds, Vec2 position, float height, int jumps);
Action* scaleTo(float seconds, float scale);
Action* scaleTo(float seconds, float x, float y);
Action* rotateBy(float seconds, float degrees);
/// Turns the node in space about its vertical axis; the end angle stays.
Action* orbitCamera(float seconds, float radius, float radiusChange, float angleZ, float angleZChange,
                    float angleX, float angleXChange);

// --- look
Action* fadeIn(float seconds);
Action* fadeOut(float seconds);
Action* fadeTo(float seconds, uint8_t opacity);
Action* tintTo(float seconds, Color color);
Action* show();
Action* hide();
class Animation;
/// Shows the animation's frames on a sprite.
Action* animate(Animation* animation);

// --- order
Action* delay(float seconds);
Action* removeSelf();
/// Calls the handler with the node; the target is kept until then.
Action* callAction(Callback<Node*> handler);
Action* sequenceOf(std::vector<Ref<Action>> actions);
Action* togetherOf(std::vector<Ref<Action>> actions);
Action* repeat(Action* action, int times);
Action* repeatForever(Action* action);

// --- eases: wrap a timed action, also a sequence
Action* easeBackOut(Action* action);
Action* easeBackIn(Action* action);
Action* easeExponentialOut(Action* action);
Action* easeSineOut(Action* action);
Action* easeOut(Action* action, float rate);

/// Lets `sequence` and `together` take callbacks as they are.
inline Action* toAction(Action* action) {
  return action;
}
template <class T, class F>
Action* toAction(const Call<T, F>& handler) {
  return callAction(handler);
}
template <class... Actions>
Action* sequence(const Actions&... actions) {
  return sequenceOf({toAction(actions)...});
}
template <class... Actions>
Action* together(const Actions&... actions) {
  return togetherOf({toAction(actions)...});
}

}  // namespace eng
