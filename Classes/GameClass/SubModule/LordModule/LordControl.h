#pragma once

#include "GameClass/DefineModule/BaseControl.h"

class EquipInfo;

/// Joins the lord with the equipment in the bag, and lets him rise.
class LordControl : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::Lord;
  LordControl() : BaseControl(kModuleID) {}

  void updateModule(float dt) override;

  /// What the lord wears in the slot, or null.
  EquipInfo* GetEquipInfoByPosOnLord(int slot) const;
  /// Puts a piece that lies in the bag on the lord; what he wore there returns to the bag.
  void AddEquipInfo(int slot, EquipInfo* piece);
  /// False when he wears nothing there.
  bool RemoveEquipInfo(int slot);
};
