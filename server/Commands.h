#pragma once

#include <functional>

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

  /// With the command's group.
  template <class... Fields>
  void answer(const Fields&... fields) const {
    if (!session.tell(command.Cmd(), answerAction(), fields...)) refuse();
  }
  /// The answer that the command can't be followed, with what else belongs to it.
  template <class... Fields>
  void refuse(const Fields&... fields) const {
    session.tell(command.Cmd(), answerAction(), u8(0), fields...);
  }
  /// The body holds something else than the handler takes.
  void refuseBody() const;
  /// The next one, but for the two that clients expect otherwise.
  u16 answerAction() const;
};

enum Rights {
  Players,      ///< logged in, and named by the header
  AboutOthers,  ///< logged in; the header names whom it's about
  Everybody,
};

struct Command {
  u16 group, action;
  std::function<void(const Call&)> run;
  Rights rights = Players;
};

/// A handler's parameters are the fields of the body. It isn't called when the body holds anything else.
template <class... Fields>
std::function<void(const Call&)> with(void (*handler)(const Call&, Fields...)) {
  return [handler](const Call& call) {
    Reader reader(call.command, call.session.player);
    std::tuple<const Call&, std::decay_t<Fields>...> arguments{call, reader.read<std::decay_t<Fields>>()...};
    if (reader.valid()) {
      std::apply(handler, std::move(arguments));
    } else {
      call.refuseBody();
    }
  };
}

void handleCommand(const Call& call);

/// Does for somebody whom the server plays what his own game would send. Nobody hears the answer.
template <class... Fields>
void act(GameServer& game, const Player& self, u16 group, u16 action, const Fields&... fields) {
  Misbehaviour none;
  Session nobody(-1, none);
  nobody.end();
  nobody.player = self.id;
  CommandMessage command(group);
  command.PutAction(action).SetTargetID(u32(self.id));
  (write(command, fields), ...);
  handleCommand({game, game.world(), nobody, command});
}

}  // namespace server
