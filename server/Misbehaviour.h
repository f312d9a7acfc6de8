#pragma once

#include <optional>

namespace server {

/// What the game server does wrong on request, so that tests can see how a client takes it.
struct Misbehaviour {
  bool close = false;              ///< ends each new connection at once
  bool silent = false;             ///< takes everything and sends nothing
  std::optional<int> cut = {};     ///< sends so many bytes of a packet, then ends the connection
  std::optional<int> length = {};  ///< gives packets this length
  int after = 0;                   ///< sends so many packets well before the first that is cut or wrong
  int pieces = 0;                  ///< sends so many bytes at a time
  int late = 0;                    ///< milliseconds before it looks at what came in
  int times = 0;                   ///< after so many closed, cut or wrong ones it behaves again; 0: never
};

}  // namespace server
