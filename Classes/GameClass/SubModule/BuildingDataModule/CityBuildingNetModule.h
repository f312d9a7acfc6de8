#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/SubModule/BuildingDataModule/CityRecords.h"

/// What the player has built, moved and collected in his city. All return whether the request went out.
class CityBuildingNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::CityBuilding;
  CityBuildingNetModule() : CmdHandleDelegate(kModuleID) {}

  bool BuildBuilding(const BuildStruct& building);
  bool CancelUpgrade(const BuildStruct& building);
  bool ModifyBuildLocation(const BuildStruct& building, int x, int y);
  bool PickUpResource(const BuildStruct& building);
};
