#pragma once

#include <map>
#include <set>

#include "SingleInstance.h"
#include "engine/scene/Node.h"

/// What the player has to tap in each step of the tutorial. A screen adds its node and starts the step when
/// it is built, and checks once it is ready.
class GuideRegister {
 public:
  static GuideRegister* sharedInstance() { return SingleInstance<GuideRegister>::get(); }

  /// The last node of a step counts; null changes nothing.
  void addNode(int step, eng::Node* node);
  void removeNode(int step) { nodes_.erase(step); }
  /// Null once the node is gone.
  eng::Node* getClickNode(int step) const;

  void startStep(int step) { started_.insert(step); }
  /// Shows the current step, if it was started. The overlay for that is still to come.
  void checkStartStep() {}
  void removeLayer() {}

  /// All of it, for a node that can be tapped now.
  void offer(int step, eng::Node* node) {
    addNode(step, node);
    startStep(step);
    checkStartStep();
  }

  int getCurStep() const;
  /// For a player who got there by himself: ends so many steps. With a node the next step starts.
  void skipStep(int count, eng::Node* node = nullptr);

 private:
  std::map<int, eng::Weak<eng::Node>> nodes_;
  std::set<int> started_;
};
