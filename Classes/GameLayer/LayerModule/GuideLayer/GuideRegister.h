#pragma once

#include <map>
#include <set>

#include "GameLayer/LayerModule/GuideLayer/GuideStep.h"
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
  /// Shows the current step, if it was started and its button can be tapped. One at a time.
  void checkStartStep();
  /// The main screen calls it each half second: a button that comes later is met too, and where the city lies
  /// free, what the player has done decides about the step. So nobody is left alone after a restart or a
  /// refusal.
  void leadOn();
  /// The step isn't finished by that.
  void removeLayer();

  /// All of it, for a node that can be tapped now.
  void offer(int step, eng::Node* node) {
    addNode(step, node);
    startStep(step);
    checkStartStep();
  }

  int getCurStep() const;
  /// While it does, no window opens by itself.
  bool isLeading() const { return getCurStep() < GuideStep::End; }
  /// For a player who got there by himself: ends so many steps. With a node the next step starts.
  void skipStep(int count, eng::Node* node = nullptr);

  /// Whether the step only tells something, or its button can be tapped.
  bool canShow(int step) const;
  static bool isEnabled(const eng::Node* button);
  /// Whether an alert, the busy ring or a new level is shown.
  static bool isInterrupted();
  /// What the node takes of the window.
  static eng::Rect placeOf(const eng::Node* node);

 private:
  std::map<int, eng::Weak<eng::Node>> nodes_;
  std::set<int> started_;
};
