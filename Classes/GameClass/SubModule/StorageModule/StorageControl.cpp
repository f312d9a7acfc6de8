#include "GameClass/SubModule/StorageModule/StorageControl.h"

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/ChatModule/PlayerChatControl.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"

void StorageControl::EquipmentWithGem(EquipInfo* piece, int gem, int socket, GoodsOperateType operation) {
  auto* bag = playerData<StorageDataManage>();
  if (operation != InsertGem) {
    piece->RemoveGem(socket);
    bag->AddGood(gem, 1);
  } else if (piece->AddGem(socket, gem)) {
    bag->UseGood(gem, 1);
  }
}

bool StorageControl::CombinationGem(int gem) {
  constexpr int kFirstTold = 4;
  auto* bag = playerData<StorageDataManage>();
  const int next = GoodsRules::nextGem(gem);
  if (next == 0 || bag->GetGoodCount(gem) < GoodsRules::kCombinedGems) return false;
  bag->UseGood(gem, GoodsRules::kCombinedGems);
  bag->AddGood(next, 1);

  // Everybody hears of a high one.
  int type, level;
  SplitGemID(next, type, level);
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  if (level < kFirstTold || !own) return true;
  const std::string text = ChatRules::field(own->nickname) + "," + std::to_string(own->playerId) + "," +
                           LocalDataManage::SharedIntance()->GetGemName(next) + "," + std::to_string(next);
  controlModule<PlayerChatControl>()->SendSystemMessage(text, NewsCombinedGem);
  return true;
}

void StorageControl::EquitmentLevelUpdate(const Equipment& piece, int item, bool levelUp) {
  constexpr int kNotTaken = 26001;
  auto* bag = playerData<StorageDataManage>();
  if (levelUp) bag->LevelUpEquip(piece);
  int quality, slot;
  SplitEquitmentID(piece.id, quality, slot);
  std::map<int, int> materials;
  localData<LocalEquipData>()->GetEquipLevelUp(piece.level + 1, quality, materials);
  for (const auto& [goods, count] : materials)
    if (goods != kNotTaken) bag->UseGood(goods, count);
  if (item != 0) bag->UseGood(item, 1);
}

void StorageControl::EquitSplit(const Equipment& piece, int stones) {
  playerData<StorageDataManage>()->RemoveEquip(piece);
  playerData<StorageDataManage>()->AddGood(Item::Stone, stones);
}
