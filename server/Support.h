#pragma once

#include <vector>

namespace server {

class GameServer;
class World;
struct March;
struct Player;

/// An army that defends the city of its owner's ally.
struct Guest {
  Player* owner;
  March* march;
};
/// Those that have arrived. Valid until an army comes or goes.
std::vector<Guest> guestsOf(World& world, const Player& host);

/// Whether he has an army with an ally, or allies' armies here.
bool hasSupport(const Player& player);
/// His allies are none any more: all these armies go home.
void endSupport(GameServer& game, Player& player);

/// The way to an ally or the stay there is over.
void goOn(GameServer& game, Player& owner, March& march);
/// The owner hears how the battle ended and who is left. Without anybody the march is over.
void hasDefended(GameServer& game, const Player& host, Guest guest, bool won);

extern const struct Feature kSupport;

}  // namespace server
