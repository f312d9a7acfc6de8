#pragma once

namespace server {

extern const struct Feature kWorldMap;

}  // namespace server
