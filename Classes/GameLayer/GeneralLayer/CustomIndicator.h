#pragma once

#include "GameLayer/GeneralLayer/IndicatorManager.h"
#include "SingleInstance.h"

/// The busy indicator: while it runs, the player can touch nothing. One stop ends any number of starts. It
/// also ends with its scene, with the connection, and 30 s after the last start or request, when the game
/// connects anew.
class CustomIndicator {
 public:
  static CustomIndicator* sharedInstance() { return SingleInstance<CustomIndicator>::get(); }
  static void destoryInstance() { SingleInstance<CustomIndicator>::destroy(); }

  // A start while it runs leaves the texts as they are.
  void StartRunningWithoutText() { start(); }
  /// Also ends when the node leaves the scene, unless something else is waited for by then: another node's
  /// start takes over.
  void StartRunningFor(eng::Node* node) { start(node); }
  void StartRunningWithText(const std::string& text, bool showTip);
  void StartRunningWithTextAndBackGround(const std::string& text);
  void StartRunningWithoutTextAndBackGround();
  /// For what the host does, such as a payment, however long it takes: the host ends it.
  void StartRunningForHost();
  void SetLabelText(const std::string& text);
  void StopRunning();

 private:
  /// Whether it didn't run before.
  bool start(eng::Node* owner = nullptr);

  eng::Weak<IndicatorManager> overlay_;
};
