#include "GameLayer/GeneralLayer/GeneralEquipLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/FollowData.h"

using namespace eng;

bool GeneralEquipLayer::init(bool withWorn) {
  if (!CellGrid::init()) return false;
  const auto findPieces = [withWorn] {
    std::vector<Cell> cells;
    for (EquipInfo* piece : playerData<StorageDataManage>()->GetAllEquip())
      if (piece->owner == 0 || withWorn) cells.push_back({.id = piece->id, .thing = piece});
    return cells;
  };
  follow(this, findPieces, &GeneralEquipLayer::showCells);
  return true;
}

void GeneralEquipLayer::onPick(Callback<EquipInfo*, Node*> handler) {
  onChoose(call(this, [this, handler = std::move(handler)](int index, Node* cell) {
    handler(index < 0 ? nullptr : static_cast<EquipInfo*>(getCells()[size_t(index)].thing.get()), cell);
  }));
}
