#include "server/Arrival.h"

#include "server/Feature.h"

namespace server {

namespace {

void listFriends(const Call& call, Own, i32, i32) {
  call.answer(u8(1), u16(0));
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

void countAlliances(const Call& call) {
  call.answer(u8(1), u32(0));
}

void listQuests(const Call& call) {
  call.answer(u8(1), i16(0));
}

void listGifts(const Call& call) {
  call.answer(u8(1), i32(0), i32(0), i32(call.player().diamondsBought));
}

}  // namespace

const Feature kArrival = {
    .commands =
        {
            {0x1006, 1, with(listFriends)},
            {0x100c, 1, with(allianceOfPlayer)},
            {0x100c, 11, with(rankAlliances)},
            {0x100c, 17, with(appliedTo)},
            {0x100c, 21, with(appliedTo)},  // invited by
            {0x100c, 27, with(countAlliances)},
            {0x100d, 1, with(listQuests)},
            {0x100d, 3, with(listQuests)},
            {0x100d, 5, with(listQuests)},
            {0x101c, 1, with(listGifts)},
        },
};

}  // namespace server
