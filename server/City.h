#pragma once

namespace server {

struct Building {
  int serial = 0, type = 0, x = 0, y = 0, level = 0;
};

extern const struct Feature kCity;

}  // namespace server
