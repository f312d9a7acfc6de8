#include "server/Arrival.h"

namespace server {

void listFriends(const Call& call, Own, i32, i32) {
  call.answer(u8(1), u16(0));
}

void countUnreadMail(const Call& call) {
  call.answer(i16(0));
}

void allianceOfPlayer(const Call& call, u32 player) {
  call.answer(u8(1), player, u32(0));
}

void rankAlliances(const Call& call, i32 first, i32 last) {
  call.answer(u8(1), first, last, i32(0));
}

void appliedTo(const Call& call, Own) {
  call.answer(u8(1), u32(call.session.player), u32(0));
}

void invitedBy(const Call& call, Own) {
  appliedTo(call, {});
}

void countAlliances(const Call& call) {
  call.answer(u8(1), u32(0));
}

void listEvents(const Call& call) {
  call.answer(u8(1), i16(0));
}

void listGrowthQuests(const Call& call) {
  listEvents(call);
}

void listMonarchQuests(const Call& call) {
  listEvents(call);
}

void vipInfo(const Call& call) {
  const std::string now = timeText(call.world.now());
  call.answer(u8(1), u8(0), i32(0), now, now, i32(0), u8(0));
}

void listGifts(const Call& call) {
  call.answer(u8(1), i32(0), i32(0), i32(call.player().diamondsBought));
}

}  // namespace server
