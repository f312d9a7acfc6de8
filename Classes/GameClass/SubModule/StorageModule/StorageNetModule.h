#pragma once

#include <string>

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/SubModule/StorageModule/StorageControl.h"

/// The bag's requests: buying and selling, using goods, gems, and the smith's work. Stores change only when
/// the server has agreed. The screens hear "OPERATE_EQUIP_BACK" when equipment has come or gone, and
/// "CREATE_GEM_ANIMATE" when a gem was made.
class StorageNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Storage;
  StorageNetModule() : CmdHandleDelegate(kModuleID) {}

  void CTS_CombinationGem(int gem);
  void CTS_EquipWithGem(EquipInfo* piece, GoodsOperateType operation, int gem, int socket);
  /// Taking a gem out needs a tool.
  void CTS_EquipWithGemNew(EquipInfo* piece, GoodsOperateType operation, int gem, int socket, int tool);
  /// Buys goods or equipment, unless the player has too little of the money.
  void CTS_OperateGoods(int id, int count, int money);
  /// The gems in it go too; the player is asked first.
  void CTS_SellEquipment(const Equipment& piece);
  void CTS_RechargePKTicket(int property, int count);
  void CTS_DiscardProGood(int id, int count);
  void CTS_LevelEquipment(const Equipment& piece, int item);
  void CTS_EquipmentSplit(const Equipment& piece);

  /// Uses an item. Where something would be lost or replaced, the player is asked first.
  void CTS_UseProperty(int item);
  /// Uses a scouting item on another player.
  void CTS_SpyBattleInfo(int item, int target);
  void CTS_OpenChest(int chest);

  void cmdHandle(CommandMessage* message) override;

 private:
  void CTS_Property(int item);
  void sendGemRequest(int action, EquipInfo* piece, GoodsOperateType operation, int gem, int socket,
                      int tool);
  /// Whether the item may be used now; else the player was asked or told why not.
  bool fits(int item, double held, double cap, const char* full, const char* question);
  /// Uses it if the player says yes.
  void askBeforeUse(int item, const std::string& question);

  void STC_CombinationGemBack(CommandMessage* message);
  void STC_EquipWithGemBack(CommandMessage* message);
  void STC_OperateGoodsBack(CommandMessage* message);
  void STC_SellEquipmentBack(CommandMessage* message);
  void STC_UsePropertyBack(CommandMessage* message);
  /// The scouts are on their way; what they find comes by mail.
  void STC_SpyBattleInfoBack(CommandMessage* message);
  void STC_OpenChestBack(CommandMessage* message);
  void STC_RechargePKTicketBack(CommandMessage* message);
  void STC_DiscardProGoodBack(CommandMessage* message);
  void STC_LevelEquipmentBack(CommandMessage* message);
  void STC_EquipmentSplitBack(CommandMessage* message);

  int usedItem_ = 0;  // of the last request
  int scout_ = 0;
  int openedChest_ = 0;
};
