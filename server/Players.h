#pragma once

namespace server {

/// Names, pictures and what everybody may know of a player.
extern const struct Feature kPlayers;

}  // namespace server
