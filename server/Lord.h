#pragma once

namespace server {

/// What the lord wears, and the points that he gives to his attributes.
extern const struct Feature kLord;

}  // namespace server
