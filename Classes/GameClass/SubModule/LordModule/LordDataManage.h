#pragma once

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/Rules/Equipment.h"

/// The player's lord. His numbers are totals, with equipment, gems and points; they change only through the
/// operations here, which also change what they raise in the city.
class LordDataManage : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::Lord;
  LordDataManage() : BaseDataProperty(kModuleID) {}

  void AddToProperty(int attribute, int amount);
  /// Puts a piece on the lord, in the place of another one if there is one. False, and nothing changes, when
  /// he needs a higher level for it.
  bool AddEquipInfo(const Equipment& piece, const Equipment* replaced);
  void RemoveEquipInfo(const Equipment& piece);

  void AssignPropertyCount(int pointProperty, int count);
  /// All points with `Property::FreePoints`.
  void ResetPropertyCount(int pointProperty);
  void CreateCamp(int camp);
  void ResetPeerageData();

  /// What level and talent give to an attribute.
  double GetBaseValue(int attribute);
  /// Seconds until the next action point; 0 when there is room for none.
  int GetActivityTime() const;

  /// Turns experience into levels.
  void Update(float dt);
  void clearData() override { clearBaseData(); }
};

/// A value of the player's lord, without its fraction.
int lordValue(int property);
