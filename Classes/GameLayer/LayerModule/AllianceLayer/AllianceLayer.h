#pragma once

#include "GameClass/SubModule/AllianceModule/AllianceManagerProtocol.h"
#include "GameLayer/GeneralLayer/TabWindow.h"

/// The window of the player's alliance. It closes by itself when he is in none any more.
class AllianceLayer : public TabWindow, public AllianceManagerProtocol {
 public:
  static constexpr int kTag = 4;

  /// Shows the player's alliance, or who has none how to get into one.
  static void openAlliance();

  ENG_CREATE(AllianceLayer)
  bool init() override;
  void aNotification(Codes& codes) override;

 private:
  /// Whether the alliance can be shown.
  bool isKnown();
};
