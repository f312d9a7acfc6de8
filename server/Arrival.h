#pragma once

#include "server/Commands.h"

namespace server {

// What a client asks when it has come into its city. These features hold nothing yet, and say so.

void listFriends(const Call& call, Own, i32 start, i32 count);
void countUnreadMail(const Call& call);
void allianceOfPlayer(const Call& call, u32 player);
void rankAlliances(const Call& call, i32 first, i32 last);
void appliedTo(const Call& call, Own);
void invitedBy(const Call& call, Own);
void countAlliances(const Call& call);
void listEvents(const Call& call);
void listGrowthQuests(const Call& call);
void listMonarchQuests(const Call& call);
void vipInfo(const Call& call);
void listGifts(const Call& call);

}  // namespace server
