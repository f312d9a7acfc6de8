#pragma once

namespace server {

/// What a scout tells of another player's city.
extern const struct Feature kScouting;

}  // namespace server
