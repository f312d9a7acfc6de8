#include "server/Scouting.h"

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/Rules/GoodsRules.h"
#include "server/Feature.h"
#include "server/Ledger.h"
#include "server/Mail.h"
#include "server/Support.h"

namespace server {

namespace {

enum Scout { Recruit = Item::FirstScout, Soldier, Veteran, Master };

/// From −1, nobody, to 5.
int size(int soldiers) {
  int size = -1;
  for (const int least : {1, 100, 500, 1500, 4000, 10000}) size += soldiers >= least;
  return size;
}

/// The numbers of the report, as docs/protocol.md lists them for each item.
std::string report(World& world, const Player& player, int item) {
  std::string text;
  const auto add = [&text](int number) { text += "," + std::to_string(number); };
  const auto addClasses = [&add](const auto& value) {
    for (int soldier = Property::FirstSoldier; soldier <= Property::LastSoldier; ++soldier)
      add(value(soldier));
  };
  const auto guards = [&player](int soldier) { return player.troops.get(soldier).wall; };
  const auto addDefences = [&] {
    add(3);
    for (int defence = Property::Traps; defence <= Property::Cannons; ++defence)
      add(int(player.city.get(defence)));
  };
  if (item == Recruit) {
    int soldiers = 0;
    for (const auto& [soldier, troops] : player.troops) soldiers += troops.wall;
    add(size(soldiers));
  } else if (item != Master) {
    add(6);
    addClasses(guards);
    if (item == Veteran) addDefences();
  } else {
    const auto value = [&player](int property) {
      return [&player, property](int soldier) {
        return ArmyRules::soldierValue(armyOwner(player), soldier, property);
      };
    };
    addDefences();
    add(6);
    addClasses([&player](int soldier) { return player.research.get(soldier); });
    addClasses(guards);
    addClasses(value(Property::Attack));
    addClasses(value(Property::Defence));
    int allies = 0;
    for (const auto& [owner, march] : guestsOf(world, player))
      for (const auto& [soldier, count] : march->troops) allies += count;
    add(allies);
    add(buildingLevel(player, BuildingType::Wall));
  }
  return text;
}

void scout(const Call& call, Own, i16 item) {
  Player& player = call.player();
  Player* target = call.world.player(int(call.command.TargetID()));
  if (!GoodsRules::isScout(item) || !target || target == &player || target->x < 0 || !pay(player, item))
    return call.refuse();
  const std::string own = std::to_string(player.id), other = std::to_string(target->id),
                    used = "," + std::to_string(item);
  fileMail(call.game, player,
           {.type = MessageType::SpyReport,
            .title = other + used,
            .text = other + used + report(call.world, *target, item)});
  fileMail(call.game, *target, {.type = MessageType::Scouted, .title = own, .text = own + used});
  call.answer();
}

}  // namespace

const Feature kScouting = {.commands = {{0x1010, 11, with(scout), AboutOthers}}};

}  // namespace server
