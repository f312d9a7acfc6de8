#include "server/Commands.h"

#include "engine/base/Log.h"
#include "server/Feature.h"

namespace server {

void Call::refuseBody() const {
  eng::log("Command %x/%d has a wrong body", command.Cmd(), command.Action());
  refuse();
}

u16 Call::answerAction() const {
  const u16 group = command.Cmd(), action = command.Action();
  if (group == 0x100e && action == 30) return 32;
  if (group == 0x1010 && action == 11) return 11;
  return action + 1;
}

static const Command* findCommand(u16 group, u16 action) {
  for (const Feature* feature : features())
    for (const Command& command : feature->commands)
      if (command.group == group && command.action == action) return &command;
  return nullptr;
}

void handleCommand(const Call& call) {
  const u16 group = call.command.Cmd(), action = call.command.Action();
  if (group == 0) return;  // the heartbeat
  const Command* known = findCommand(group, action);
  const u32 player = static_cast<u32>(call.session.player);
  const bool allowed =
      player != 0 && (call.command.TargetID() == player || (known && known->rights == AboutOthers));
  if (known && (allowed || known->rights == Everybody) && call.command.CheckSum()) {
    known->run(call);
  } else if (player != 0) {  // strangers get no answer
    eng::log("Command %x/%d is unknown or not allowed", group, action);
    call.refuse();
  }
}

}  // namespace server
