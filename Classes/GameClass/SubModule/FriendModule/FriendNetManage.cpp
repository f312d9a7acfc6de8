#include "GameClass/SubModule/FriendModule/FriendNetManage.h"

#include <algorithm>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "engine/base/Log.h"

namespace {

i32 own() {
  return GeneralDataManage::sharedInstance()->GetPlayID();
}

constexpr unsigned char kCut = 255;

/// The answer's result as the store counts it: 0 for success.
unsigned char readCode(CommandMessage* message) {
  if (message->ReadByte() == 1) return 0;
  const auto error = static_cast<unsigned char>(message->ReadByte());
  eng::log("Cmd:%x Action:%x Back:%d", message->Cmd(), message->Action(), error);
  return message->CheckError() ? kCut : error;
}

/// Of a success only when it is whole.
std::vector<int> readPlayers(CommandMessage* message, unsigned char& code) {
  std::vector<int> ids;
  if (code == 0) ids = message->ReadList(message->ReadUShort(), [message] { return message->ReadInt(); });
  if (code == 0 && message->CheckError()) code = kCut;
  return ids;
}

}  // namespace

void FriendNetManage::GetFriendList_size(int start, int count) {
  send(0x1006, 1, own(), i32(start), i32(count));
}

void FriendNetManage::AddFriend(int id) {
  ask(0x1006, 3, own(), i32(id));
}

void FriendNetManage::DelFriend(int id) {
  ask(0x1006, 7, own(), i32(id));
}

void FriendNetManage::GetNeighbors(bool wait) {
  constexpr i32 kWanted = 20;
  wait ? ask(0x1006, 11, own(), kWanted) : send(0x1006, 11, own(), kWanted);
}

void FriendNetManage::ValidateFriend_pass(int id, bool accept) {
  ask(0x1006, 15, own(), i32(id), u8(accept));
}

void FriendNetManage::GetFriendListByPeldaID(const std::vector<std::string>& accounts) {
  send(0x1006, 19, own(), u16(accounts.size()));
}

void FriendNetManage::InviteFriendWithFB(const std::string& text) {
  send(0x1006, 23, own(), text);
}

void FriendNetManage::GetFriendNum() {
  send(0x1006, 27, own());
}

void FriendNetManage::cmdHandle(CommandMessage* message) {
  static constexpr Reply<FriendNetManage> kReplies[] = {
      {0x1006, 2, &FriendNetManage::GetFriendListBack},
      {0x1006, 4, &FriendNetManage::AddFriendNetBack, kEndsWait},
      {0x1006, 8, &FriendNetManage::DelFriendBack, kEndsWait},
      {0x1006, 12, &FriendNetManage::GetNeighborsBack},
      {0x1006, 16, &FriendNetManage::ValidateFriendBack, kEndsWait},
      {0x1006, 28, &FriendNetManage::GetFriendNumBack},
  };
  parseReply(this, kReplies, message);
}

void FriendNetManage::GetFriendListBack(CommandMessage* message) {
  auto* store = playerData<FriendInfoDataManage>();
  unsigned char code = readCode(message);
  const std::vector<int> ids = readPlayers(message, code);
  if (code == 0) {
    store->clearData();
    for (const int id : ids) store->AddFriend(id, 0, 0);
    store->InitPlayerInfo(FriendInfoFriends);
  }
  store->LoadFriendListBack(code);
}

void FriendNetManage::AddFriendNetBack(CommandMessage* message) {
  playerData<FriendInfoDataManage>()->AddFriendBack(readCode(message));
}

void FriendNetManage::DelFriendBack(CommandMessage* message) {
  auto* store = playerData<FriendInfoDataManage>();
  if (readCode(message) != 0) {
    store->InitFriendList();  // he may be none any more
    return tell("删除玩家失败");
  }
  const int id = message->ReadInt();
  if (!message->CheckError()) store->DeleteFriendInLocate(id);
}

void FriendNetManage::GetNeighborsBack(CommandMessage* message) {
  auto* store = playerData<FriendInfoDataManage>();
  if (store->GetNeighborList().empty()) stopWaiting();  // else nobody waited for them
  unsigned char code = readCode(message);
  const std::vector<int> ids = readPlayers(message, code);
  if (code == 0) {
    store->ClearNeighbors();
    for (const int id : ids) store->AddNeighbor(id);
  }
  store->InitNeighborsBack(code);
}

void FriendNetManage::ValidateFriendBack(CommandMessage* message) {
  auto* store = playerData<FriendInfoDataManage>();
  if (const unsigned char code = readCode(message)) return store->AddFriendBack(code);  // it tells why
  const int id = message->ReadInt();
  const bool accepted = message->ReadByte() != 0;
  if (message->CheckError()) return;
  playerData<PlayerMailData>()->FriendValidated(id);
  if (!accepted) return;
  store->AddFriend(id, 0, 0);
  store->InitPlayerInfo(FriendInfoFriends);
}

void FriendNetManage::GetFriendNumBack(CommandMessage* message) {
  if (readCode(message) != 0) return;
  const int total = message->ReadInt();
  if (message->CheckError() == 0) playerData<FriendInfoDataManage>()->SetFriendSize(std::max(total, 0));
}
