#include "GameLayer/GeneralLayer/GeneralEquipLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

bool GeneralEquipLayer::init(bool withWorn) {
  if (!CellGrid::init()) return false;
  withWorn_ = withWorn;
  refresh();
  for (const char* event : {"OPERATE_EQUIP_BACK", "EQUIP_TO_ROLE_BACK"})
    NotificationCenter::shared()->observe(event, call(this, &GeneralEquipLayer::refresh));
  return true;
}

void GeneralEquipLayer::onPick(Callback<EquipInfo*, Node*> handler) {
  onChoose(call(this, [this, handler = std::move(handler)](int index, Node* cell) {
    handler(index < 0 ? nullptr : pieces_[size_t(index)].get(), cell);
  }));
}

void GeneralEquipLayer::refresh() {
  pieces_.clear();
  std::vector<Cell> cells;
  for (EquipInfo* piece : playerData<StorageDataManage>()->GetAllEquip()) {
    if (piece->owner != 0 && !withWorn_) continue;
    pieces_.push_back(piece);
    cells.push_back({piece->id});
  }
  showCells(std::move(cells));
}
