#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/Rules/CityRecords.h"

/// What the player has built, researched, moved and collected in his city. The requests return whether they
/// went out; those that cost time cover the screen until their answer.
class CityBuildingNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::CityBuilding;
  CityBuildingNetModule() : CmdHandleDelegate(kModuleID) {}

  // With a full build queue these two offer the player a way out.
  bool BuildBuilding(const BuildStruct& building);
  bool UpgradeBuilding(const BuildStruct& building);
  bool CancelUpgrade(const BuildStruct& building);
  /// Tears it down.
  bool BackoutBuilding(const BuildStruct& building);
  bool ModifyBuildLocation(const BuildStruct& building, int x, int y);
  bool PickUpResource(const BuildStruct& building);

  bool StudyTechnic(const TechnicClass& technic);
  bool CancelStudy();

  bool BuildWallDefence(int defence, int count);
  bool CancelBuildWallDefence();
  /// Throws so many away.
  bool BackoutWallDefence(int defence, int count);

  // For diamonds
  bool SpeedUpBuilding(const BuildStruct& building);
  bool SpeedUpStudy();
  bool SpeedUpBuildWallDefence();

  bool MainCityUpgrade();
  /// A new offer of the blacksmith: the due one with 0, else by a refresh card, which the quick shop sells.
  bool SmithDataRefresh(int goodsID);

  void cmdHandle(CommandMessage* message) override;

 private:
  void BuildBuildingBack(CommandMessage* message);
  void UpgradeBuildingBack(CommandMessage* message);
  void BackoutBuildingBack(CommandMessage* message);
  void CancelUpgradeBack(CommandMessage* message);
  void SpeedUpBuildingBack(CommandMessage* message);
  void StudyTechnicBack(CommandMessage* message);
  void SpeedUpStudyBack(CommandMessage* message);
  void CancelStudyBack(CommandMessage* message);
  void BuildWallDefenceBack(CommandMessage* message);
  void SpeedUpBuildWallDefenceBack(CommandMessage* message);
  void CancelBuildWallDefenceBack(CommandMessage* message);
  void BackoutWallDefenceBack(CommandMessage* message);
  void MainCityUpgradeBack(CommandMessage* message);
  void SmithDataRefreshBack(CommandMessage* message);
  void ModifyBuildLocationBack(CommandMessage* message);
};
