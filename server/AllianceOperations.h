#pragma once

namespace server {

/// What players do in, to and for alliances.
extern const struct Feature kAllianceOperations;

}  // namespace server
