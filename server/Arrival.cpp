#include "server/Arrival.h"

#include "server/Feature.h"

namespace server {

namespace {

void listGifts(const Call& call) {
  call.answer(u8(1), i32(0), i32(0), i32(call.player().diamondsBought));
}

}  // namespace

const Feature kArrival = {
    .commands =
        {
            {0x101c, 1, with(listGifts)},
        },
};

}  // namespace server
