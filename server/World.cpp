#include "server/World.h"

#include <sodium.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/LordData/LocalLordData.h"
#include "GameClass/LocalDataModule/MoreMoneyData/LocalMoreMoneyDataManage.h"
#include "GameDate.h"
#include "GameFunction.h"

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

namespace server {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Account, type, name, passwordHash)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Building, serial, type, x, y, level)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Effect, goods, target, properties, during, afterwards, begin,
                                                seconds)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Player, id, accounts, banned, name, camp, icon, x, y,
                                                tutorialStep, diamondsBought, city, lord, army, buildings,
                                                research, goods, effects)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Offer, id, kind, price, bonus)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(WebAnswers, checkVersion, ads, serverName, serverStatus)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(World, players, newPlayer, offers, web, skipped)

float Offer::amount() const {
  return localData<LocalMoreMoneyDataManage>()->GetRechargeToAmount(id) + bonus;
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
  for (auto& [id, player] : world.players) player.id = id;
  return world;
}

void World::change(const std::string& text) {
  json world = *this;
  world.merge_patch(json::parse(text, nullptr, true, true));
  *this = read(world.dump());
}

std::string World::write() const {
  return json(*this).dump(1) + "\n";
}

Player* World::player(int id) {
  const auto found = players.find(id);
  if (found == players.end()) return nullptr;
  found->second.settle(now());
  return &found->second;
}

template <class Fits>
static Player* findPlayer(ById<Player>& players, Fits fits) {
  const auto found =
      std::find_if(players.begin(), players.end(), [&](const auto& entry) { return fits(entry.second); });
  return found == players.end() ? nullptr : &found->second;
}

Player* World::playerNamed(const std::string& name) {
  return findPlayer(players, [&](const Player& player) { return player.name == name; });
}

Player* World::playerWith(int accountType, const std::string& name) {
  return findPlayer(players, [&](const Player& player) {
    const Account* account = player.account(accountType);
    return account && account->name == name;
  });
}

Player* World::addPlayer(const Account& account) {
  if (players.size() >= kMostPlayers) return nullptr;
  const int id = players.empty() ? kFirstPlayer : std::max(kFirstPlayer, players.rbegin()->first + 1);
  Player& player = players[id] = newPlayer;
  player.id = id;
  player.accounts = {account};
  for (Effect& effect : player.effects) effect.begin = now();
  // The first level's limits; the lord begins with all action points.
  const int level = static_cast<int>(player.lord.get(5301));
  for (const int limit : {5203, 5212, 5213, 5215})
    player.lord[limit] = localData<LocalLordData>()->GetSingleProperty({5300, level}, limit);
  player.lord[5309] = player.lord[5215];
  return &player;
}

const Offer* World::offer(int id) const {
  const auto found =
      std::find_if(offers.begin(), offers.end(), [&](const Offer& offer) { return offer.id == id; });
  return found == offers.end() ? nullptr : &*found;
}

std::pair<int, int> World::freeCell() const {
  for (;;) {
    const std::pair<int, int> cell(randombytes_uniform(kMapSize), randombytes_uniform(kMapSize));
    const bool taken = std::any_of(players.begin(), players.end(), [&](const auto& entry) {
      return std::pair(entry.second.x, entry.second.y) == cell;
    });
    if (!taken) return cell;
  }
}

std::string timeText(time_t time) {
  char text[20];
  return GameDate(time).to_str(text, sizeof(text));
}

}  // namespace server
