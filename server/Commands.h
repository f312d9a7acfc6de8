#pragma once

#include "server/GameServer.h"

namespace server {

/// A command on its way to its handler, which answers it.
struct Call {
  GameServer& game;
  World& world;
  Session& session;
  CommandMessage& command;

  /// Who sent it; only for commands of players that are logged in.
  Player& player() const { return *world.player(session.player); }

  /// The group is the command's, the action the next one.
  template <class... Fields>
  void answer(const Fields&... fields) const {
    const u16 group = command.Cmd(), action = command.Action() + 1;
    if (!session.tell(group, action, fields...)) refuse();
  }
  /// The answer that the command can't be followed, with what else belongs to it.
  template <class... Fields>
  void refuse(const Fields&... fields) const {
    session.tell(command.Cmd(), command.Action() + 1, u8(0), fields...);
  }
};

void handleCommand(const Call& call);

}  // namespace server
