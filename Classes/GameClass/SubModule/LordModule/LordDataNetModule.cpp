#include "GameClass/SubModule/LordModule/LordDataNetModule.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/LordModule/LordControl.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/EquipMessage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"

void LordDataNetModule::CTS_RemoveEquip(int slot) {
  ask(0x1013, 1, u8(slot));
}

void LordDataNetModule::CTS_AddEquip(int slot, const Equipment& piece) {
  const i32 own = GeneralDataManage::sharedInstance()->GetPlayID();
  ask(0x1013, 3, u8(slot), i32(piece.id), u8(piece.level), own, gemsOf(piece));
}

void LordDataNetModule::CTS_AssignProCount(int pointProperty, int count) {
  ask(0x1013, 5, i16(pointProperty), i16(count));
}

void LordDataNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<LordDataNetModule> kReplies[] = {
      {0x1013, 2, &LordDataNetModule::STC_RemoveEquipBack, kEndsWait},
      {0x1013, 4, &LordDataNetModule::STC_AddEquipBack, kEndsWait},
      {0x1013, 6, &LordDataNetModule::STC_AssginPropBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}

void LordDataNetModule::STC_RemoveEquipBack(CommandMessage* message) {
  constexpr int kNotWorn = 2;
  const int result = message->ReadByte(), slot = message->ReadByte();
  if (message->CheckError()) return;
  if (result != 1) {
    if (slot == kNotWorn) tell("玩家身上不存在该装备");
    return;
  }
  controlModule<LordControl>()->RemoveEquipInfo(slot);
}

void LordDataNetModule::STC_AddEquipBack(CommandMessage* message) {
  enum { Missing = 0, LevelTooLow = 1 };
  const int result = message->ReadByte(), slot = message->ReadByte();
  if (result != 1) {
    if (message->CheckError()) return;
    if (slot == Missing) tell("该装备不存在");
    if (slot == LevelTooLow) tell("玩家等级不足");
    return;
  }
  Equipment sent;
  sent.id = message->ReadInt();
  sent.level = message->ReadByte();
  message->ReadInt();  // the player himself
  ReadGems(*message, sent);
  if (message->CheckError()) return;
  if (EquipInfo* piece = playerData<StorageDataManage>()->GetEquipInfoInStorage(sent))
    controlModule<LordControl>()->AddEquipInfo(slot, piece);
}

void LordDataNetModule::STC_AssginPropBack(CommandMessage* message) {
  const int result = message->ReadByte(), property = message->ReadShort(), count = message->ReadShort();
  if (result != 1 || message->CheckError()) return tell("君主属性点分配失败");
  playerData<LordDataManage>()->AssignPropertyCount(property, count);
}
