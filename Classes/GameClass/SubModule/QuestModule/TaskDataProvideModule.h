#pragma once

#include "GameClass/DefineModule/BaseControl.h"

/// The ledger: all costs are paid and all rewards are credited here, and it tells how far a quest's target
/// is.
class TaskDataProvideModule : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::TaskDataProvide;
  TaskDataProvideModule() : BaseControl(kModuleID) {}

  /// Pays magicka, gold, diamonds or action points; the amount's sign doesn't count. False, and nothing
  /// changes, when the player has less.
  bool UseResource(int property, int amount);
  /// Of one of the city's values.
  float GetResourceCount(int property) const;
  /// Credits magicka and gold as far as the warehouse can take them, diamonds, experience, peerage points or,
  /// by any other id, goods.
  void ObtainResource(int property, int amount);
  /// A new piece of equipment for the bag.
  void ObtainEquip(int equipID);
  /// Credits whatever has an id, as the server does: so many pieces of equipment, or an amount.
  void Obtain(int id, int count = 1);

  /// The magicka, and the gold, that the warehouse takes.
  int GetStorageCapacity() const;

  /// What the player has of a quest's target (`Target`).
  float GetPropertyValue(int kind, int id, int subID) const;
};
