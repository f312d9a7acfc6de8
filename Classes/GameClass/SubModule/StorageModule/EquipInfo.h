#pragma once

#include "GameClass/Rules/Equipment.h"
#include "engine/base/Object.h"

/// One of the player's pieces of equipment, owned by the bag. Screens watch it with `Weak`; a copy of what it
/// is is an `Equipment`.
class EquipInfo : public eng::Object, public Equipment {
 public:
  EquipInfo(Equipment piece) : Equipment(std::move(piece)) {}
  EquipInfo(int id, int level, int owner, int slot) : Equipment{id, level, owner, slot} {}

  /// Whether a gem's request for this piece waits for its answer.
  void SetEquipGem(bool pending) { gemPending_ = pending; }
  bool GetEquipGem() const { return gemPending_; }

 private:
  bool gemPending_ = false;
};
