#include <nlohmann/json.hpp>

#include "GameClass/Rules/CityRules.h"
#include "GameFunction.h"
#include "server/World.h"

// The world's file. Whatever the server keeps is named here, by the names of the members.

using nlohmann::json;

template <class Value>
struct nlohmann::adl_serializer<server::ById<Value>> {
  static void to_json(json& object, const server::ById<Value>& values) {
    object = json::object();
    for (const auto& [id, value] : values) object[std::to_string(id)] = value;
  }
  static void from_json(const json& object, server::ById<Value>& values) {
    values.clear();
    for (const auto& [id, value] : object.get<json::object_t>())
      values[StringToInteger(id)] = value.template get<Value>();
  }
};

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Equipment, id, level, owner, slot, gems)

namespace server {

// One a line, so that two new ones don't collide.
// clang-format off
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Account, type, name, passwordHash)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Alliance::Points, left, contributed)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Alliance, name, introduction, notice, president, managers, members, applicants, invited, level, construction, points, helpRequests)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Announcement, title, text, start, end)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Awards, levels, recharges, days, dayEnds, drawn)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(BattleCount, attacks, defences, won, lost)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Building, serial, type, x, y, level, stored)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Caravan, name, players, end)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Effect, goods, target, properties, during, afterwards, begin, seconds)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Friends, players, askers)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Errand, when, whom)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(ListedServer, id, name, status, isNew)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Mail, id, type, sender, title, text, gift, count, sent, read, claimed)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(March, type, target, state, begin, seconds, distance, troops)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Marches, out, drops, guests)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Membership, left, welfare, production)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Offer, id, kind, price, bonus)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Opponent, turn, nextWar, felledBy)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Sentences, greetings, answers, letters)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Quests::Errand, begin, spedUp, over)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Quests, finished, claimed, events, errands)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Smith, since, offer)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Troops, home, wall)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Vip, begin, end, points, nextDay, isRunning, gifts)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Wars, declared, challengers, enemies, bookmarks)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(WebAnswers, checkVersion, ads, servers, announcements)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Work, type, id, serial, count, begin, seconds)

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Player,
  asOf, accounts, banned, name, icon, x, y,
  city, lord, army, buildings, works, research, troops,
  marches, wars, battles, opponent, raided,
  membership, errand,
  friends, mails, lastMail, quests,
  goods, equipment, effects, smith, caravan,
  vip, diamondsBought, payments,
  awards,
  tutorialStep)

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(World,
  players, newPlayer, web, skipped,
  sentences,
  alliances, lastAlliance,
  dailyPrizes,
  offers)
// clang-format on

/// The file has a city's values without those that its buildings give: they follow the buildings and tables.
static void countBuildings(World& world, CityRules::RelationType relation) {
  const auto count = [relation](Player& player) {
    for (const Building& building : player.buildings)
      if (building.level > 0) CityRules::changeLevel(player.city, building.type, building.level, relation);
  };
  for (auto& [id, player] : world.players) count(player);
  count(world.newPlayer);
}

static json toJson(World world) {
  countBuildings(world, CityRules::RelationTaken);
  return world;
}

/// A wrong name would otherwise be a setting that does nothing.
static void checkNames(const json& text, const json& understood) {
  for (const auto& [name, value] : text.items()) {
    if (text.is_object() && !understood.contains(name))
      throw std::runtime_error("\"" + name + "\" is unknown");
    if (value.is_structured())
      checkNames(value, text.is_object() ? understood[name] : understood[std::stoul(name)]);
  }
}

World World::read(const std::string& text) {
  const json names = json::parse(text, nullptr, true, true);
  World world = names;
  checkNames(names, world);
  countBuildings(world, CityRules::RelationLoaded);
  for (auto& [id, player] : world.players) {
    player.id = id;
    if (player.asOf == 0) player.asOf = world.now();
    world.touched_.push_back(id);
  }
  updateMemberships(world);
  return world;
}

void World::change(const std::string& text) {
  json world = toJson(*this);
  world.merge_patch(json::parse(text, nullptr, true, true));
  *this = read(world.dump());
}

std::string World::write() const {
  return toJson(*this).dump(1) + "\n";
}

}  // namespace server
