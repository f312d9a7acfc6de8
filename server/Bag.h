#pragma once

#include "GameClass/Rules/Equipment.h"
#include "server/Fields.h"

namespace server {

struct Player;

/// By their sockets.
std::map<int, int> gemsOf(const Gems& gems);
/// The piece as the client names it, or null.
Equipment* findPiece(Player& player, const Equipment& piece);

extern const struct Feature kBag;

}  // namespace server
