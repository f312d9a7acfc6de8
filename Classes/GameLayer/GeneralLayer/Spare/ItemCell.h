#pragma once

#include <optional>

#include "GameClass/Rules/Equipment.h"
#include "engine/scene/Layer.h"

/// A square cell with one piece of equipment, or one item, that can be pressed.
class ItemCell : public eng::Layer {
 public:
  /// `equipment` may be null, `itemID` 0: with neither, the cell is empty. The cell keeps a copy.
  static ItemCell* create(const Equipment* equipment, int itemID, bool inStore) {
    return eng::create<ItemCell>(equipment, itemID, inStore);
  }
  bool init(const Equipment* equipment, int itemID, bool inStore);

  /// Receives the cell.
  void setItemCallBackSelector(eng::Callback<eng::Node*> handler) { handler_ = std::move(handler); }
  const Equipment* getEquipInfo() const { return equipment_ ? &*equipment_ : nullptr; }
  int getItemID() const { return equipment_ ? equipment_->id : itemID_; }
  bool isInStore() const { return isInStore_; }

 private:
  void ItemButtonCallBack() { handler_(this); }

  std::optional<Equipment> equipment_;
  int itemID_ = 0;
  bool isInStore_ = false;
  eng::Callback<eng::Node*> handler_;
};
