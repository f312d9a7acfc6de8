#include "server/Commands.h"

#include <algorithm>
#include <functional>

#include "engine/base/Log.h"
#include "server/Accounts.h"
#include "server/Arrival.h"
#include "server/City.h"
#include "server/Players.h"

namespace server {

namespace {

enum Rights {
  Players,  ///< logged in, and named by the header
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
      eng::log("Command %x/%d has a wrong body", call.command.Cmd(), call.command.Action());
      call.refuse();
    }
  };
}

/// What the server can do. The texts of docs/protocol.md tell the fields.
const Command kCommands[] = {
    {0, 0, [](const Call&) {}, Everybody},  // the heartbeat

    {0x1001, 1, with(logIn), Everybody},
    {0x1001, 5, with(tellBinding)},
    {0x1001, 7, with(bindAccount)},
    {0x1001, 9, with(removeBinding)},
    {0x1002, 1, with(registerAccount), Everybody},
    {0x1004, 1, with(checkLogin), Everybody},

    {0x1006, 1, with(listFriends)},

    {0x1008, 1, with(enterCity)},

    {0x100a, 21, with(countUnreadMail)},

    {0x100c, 1, with(allianceOfPlayer)},
    {0x100c, 11, with(rankAlliances)},
    {0x100c, 17, with(appliedTo)},
    {0x100c, 21, with(invitedBy)},
    {0x100c, 27, with(countAlliances)},

    {0x100d, 1, with(listEvents)},
    {0x100d, 3, with(listGrowthQuests)},
    {0x100d, 5, with(listMonarchQuests)},

    {0x1012, 3, with(createRole)},
    {0x1012, 5, with(changeIcon)},
    {0x1012, 20, with(listRecords)},

    {0x1019, 1, with(vipInfo)},

    {0x101c, 1, with(listGifts)},
};

}  // namespace

void handleCommand(const Call& call) {
  const u16 group = call.command.Cmd(), action = call.command.Action();
  const auto known = std::find_if(std::begin(kCommands), std::end(kCommands), [&](const Command& command) {
    return command.group == group && command.action == action;
  });
  const u32 player = static_cast<u32>(call.session.player);
  const bool allowed = player != 0 && call.command.TargetID() == player;
  if (known != std::end(kCommands) && (allowed || known->rights == Everybody) && call.command.CheckSum()) {
    known->run(call);
  } else if (player != 0) {  // strangers get no answer
    eng::log("Command %x/%d is unknown or not allowed", group, action);
    call.refuse();
  }
}

}  // namespace server
