#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"

/// How a game server's state looks.
struct ServerState {
  eng::Color color;
  const char *name, *note;  ///< what stands behind a server's name in the two choosers
};
/// Null for a state that isn't known.
const ServerState* serverState(int status);

/// A way to log in that the store offers.
struct LoginTypeChoice {
  int type;
  std::string name;
};
/// In the store's order.
std::vector<LoginTypeChoice> offeredLoginTypes();
/// "" for a type that isn't offered.
std::string nameOfLoginType(int type);
