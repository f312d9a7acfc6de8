#pragma once

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/Rules/Equipment.h"

/// The lord's requests: what he wears, and the points he gives to his attributes.
class LordDataNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Lord;
  LordDataNetModule() : CmdHandleDelegate(kModuleID) {}

  void CTS_RemoveEquip(int slot);
  /// A piece that lies in the bag.
  void CTS_AddEquip(int slot, const Equipment& piece);
  void CTS_AssignProCount(int pointProperty, int count);

  void cmdHandle(CommandMessage* message) override;

 private:
  void STC_RemoveEquipBack(CommandMessage* message);
  void STC_AddEquipBack(CommandMessage* message);
  void STC_AssginPropBack(CommandMessage* message);
};
