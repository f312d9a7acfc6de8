#pragma once

#include "engine/action/Action.h"

namespace eng {

/// Runs the actions of all nodes; use it through `Node::runAction` and its kin.
class ActionManager {
 public:
  static ActionManager* shared();

  void run(Node* node, Action* action, bool paused);
  void stopByTag(Node* node, int tag);
  void stopAll(Node* node);
  Action* find(const Node* node, int tag) const;
  void pause(Node* node);
  void resume(Node* node);
  /// As the scheduler's.
  void beginFrame();
  void tick(float seconds);

  /// For actions made of several: the one under way was stopped by one of its own steps; nothing may follow.
  bool isStopped() const;
  /// The one under way took its node off the scene: only instant steps may follow.
  bool isRemoved() const;
  void setRemoved();

 private:
  ActionManager();
  ~ActionManager();
  struct Entries;
  Entries* entries_;
};

}  // namespace eng
