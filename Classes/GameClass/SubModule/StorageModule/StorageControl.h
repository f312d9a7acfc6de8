#pragma once

#include "GameClass/DefineModule/BaseControl.h"
#include "GameClass/Rules/Equipment.h"

class EquipInfo;

enum GoodsOperateType { InsertGem = 2, TakeGem = 3 };

/// Books in the bag what the server has answered.
class StorageControl : public BaseControl {
 public:
  static constexpr int kModuleID = ModuleID::Storage;
  StorageControl() : BaseControl(kModuleID) {}

  /// Moves a gem between the bag and a piece of equipment.
  void EquipmentWithGem(EquipInfo* piece, int gem, int socket, GoodsOperateType operation);
  /// Makes one gem of the next level of four. False when that can't be.
  bool CombinationGem(int gem);
  /// Takes what strengthening a piece took, `item` too if it isn't 0.
  void EquitmentLevelUpdate(const Equipment& piece, int item, bool levelUp);
  /// Gives stones for a piece.
  void EquitSplit(const Equipment& piece, int stones);
};
