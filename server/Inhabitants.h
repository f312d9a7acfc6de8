#pragma once

namespace server {

class World;
struct Player;

/// Those who have lived around the world's middle from the start: players without an account. They are there
/// to be found, befriended and fought, but do nothing themselves, except the few that `Opponent` plays.
bool isInhabitant(const Player& player);
/// Lets them move in, unless they are there already. In a world of an older server they take the place of its
/// opponents.
void populate(World& world);

}  // namespace server
