#pragma once

#include "GameClass/SubModule/AllianceModule/AllianceRecords.h"
#include "GameLayer/GeneralLayer/TabWindow.h"

/// The window of the player's alliance. It closes by itself when he is in none any more.
class AllianceLayer : public TabWindow {
 public:
  static constexpr int kTag = 4;

  /// Shows the player's alliance, or who has none how to get into one.
  static void openAlliance();

  ENG_CREATE(AllianceLayer)
  bool init() override;

 private:
  void hearNotice(AllianceNotice notice);
  /// Whether the alliance can be shown.
  bool isKnown();
};
