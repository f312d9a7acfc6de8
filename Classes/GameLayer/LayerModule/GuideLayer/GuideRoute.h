#pragma once

/// Where the tutorial goes on in the open city.
struct GuidePlace {
  int step = 0;
  /// Brings the step's button to the screen; null while the player can't do the step yet.
  void (*offer)() = nullptr;

  bool isAt(int current) const { return current == step && offer; }
};

/// What the player of this step has done already is passed over, and what he left half done begins at the
/// button that leads to it.
GuidePlace placeInTutorial(int step);
