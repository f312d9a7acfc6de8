#pragma once

#include "server/WebHost.h"

namespace server {

/// Reads the static tables that prices, limits and times come from, as the game finds them: see
/// `eng::files::setSearchPaths` and `setWritablePath`. Throws without them.
void loadTables();

/// The game server and its web host, at work on threads of their own while it lives. In one process with the
/// game it serves tests that don't log in through the game's own login: that reads the tables anew.
class StandIn {
 public:
  /// Throws when a port is taken.
  explicit StandIn(World world, int gamePort = 0, WebHost::Options web = {});
  ~StandIn();

  GameServer& game() { return game_; }
  const WebHost& web() const { return web_; }

 private:
  World world_;
  GameServer game_;
  WebHost web_;
  std::thread thread_;
};

}  // namespace server
