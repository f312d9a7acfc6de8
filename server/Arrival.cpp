#include "server/Arrival.h"

#include "server/Feature.h"

namespace server {

namespace {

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
            {0x100d, 1, with(listQuests)},
            {0x100d, 3, with(listQuests)},
            {0x100d, 5, with(listQuests)},
            {0x101c, 1, with(listGifts)},
        },
};

}  // namespace server
