#pragma once

namespace server {

/// What a client asks when it has come into its city. These features hold nothing yet, and say so; each moves
/// to a file of its own when it does.
extern const struct Feature kArrival;

}  // namespace server
