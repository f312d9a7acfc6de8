#pragma once

#include "engine/action/Action.h"

namespace eng {

/// Runs the actions of all nodes; use it through `Node::runAction` and its kin.
class ActionManager {
 public:
  static ActionManager* shared();

  void run(Node* node, Action* action, bool paused);
  void stop(Action* action);
  void stopByTag(Node* node, int tag);
  void stopAll(Node* node);
  Action* find(const Node* node, int tag) const;
  void pause(Node* node);
  void resume(Node* node);
  void tick(float seconds);

 private:
  ActionManager();
  ~ActionManager();
  struct Entries;
  Entries* entries_;
};

}  // namespace eng
