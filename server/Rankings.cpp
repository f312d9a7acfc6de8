#include "server/Rankings.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "server/World.h"

namespace server {

namespace {

using nlohmann::json;

constexpr int kAllianceBoard = 2, kRowsOnPage = 8;
constexpr time_t kSeconds = 60;

long whole(const Values& values, int id) {
  return long(values.get(id));
}

std::string text(const json& row) {
  return row.dump(-1, ' ', false, json::error_handler_t::replace);
}

json playerRow(const Player& player) {
  return {{"pid", player.id},
          {"Nickname", player.name},
          {"Magicka", whole(player.city, Property::Magicka)},
          {"Gold", whole(player.city, Property::Gold)},
          {"CoordinateX", player.x},
          {"CoordinateY", player.y}};
}

json lordRow(const World&, const Player& player) {
  json row = playerRow(player);
  row["Level"] = whole(player.lord, Property::LordLevel);
  row["Exp"] = whole(player.lord, Property::Experience);
  return row;
}

json cityRow(const World&, const Player& player) {
  json row = playerRow(player);
  row["CityLevel"] = whole(player.city, Property::CityLevel);
  row["Glory"] = whole(player.city, Property::Glory);
  return row;
}

json battleRow(const World& world, const Player& player) {
  const BattleCount& battles = player.battles;
  const std::string alliance = allianceName(world, player);
  return {{"pid", player.id},          {"Nickname", player.name},
          {"atc", battles.attacks},    {"batc", battles.defences},
          {"win", battles.won},        {"lost", battles.lost},
          {"score", battles.points()}, {"AllianceName", alliance.empty() ? "null" : alliance}};
}

using Strength = std::pair<double, double>;  // the second decides between equals

struct PlayerBoard {
  Strength (*strength)(const Player&);
  json (*row)(const World&, const Player&);
  bool (*has)(const Player&) = [](const Player&) { return true; };
};

template <int kProperty>
Strength stock(const Player& player) {
  return {player.city.get(kProperty), player.lord.get(Property::LordLevel)};
}

const PlayerBoard kPlayerBoards[Rankings::kBoards] = {
    {[](const Player& player) {
       return Strength(player.lord.get(Property::LordLevel), player.lord.get(Property::Experience));
     },
     lordRow},
    {[](const Player& player) {
       return Strength(player.city.get(Property::CityLevel), player.city.get(Property::Glory));
     },
     cityRow},
    {},  // the alliances'
    {[](const Player& player) { return Strength(player.battles.points(), player.battles.won); }, battleRow,
     [](const Player& player) { return player.battles.points() > 0; }},
    {stock<Property::Magicka>, lordRow},
    {stock<Property::Gold>, lordRow},
};

/// Calls `add` for all that have a role, the strongest first.
template <class Add>
void rankPlayers(const World& world, const PlayerBoard& board, Add add) {
  std::vector<std::pair<Strength, const Player*>> players;
  for (const auto& [id, player] : world.players)
    if (!player.name.empty() && board.has(player)) players.emplace_back(board.strength(player), &player);
  std::ranges::stable_sort(players, std::greater(), &std::pair<Strength, const Player*>::first);
  for (const auto& [strength, player] : players) add(player->id, board.row(world, *player));
}

template <class Add>
void rankAlliances(const World& world, Add add) {
  for (const int id : allianceRanking(world)) {
    const Alliance& alliance = world.alliances.at(id);
    add(id, json{{"aid", id},
                 {"Level", alliance.level},
                 {"Name", alliance.name},
                 {"Development", alliance.construction},
                 {"MemberNum", alliance.count() - 1}});
  }
}

}  // namespace

std::string Rankings::page(const World& world, int type, int page, int player) {
  Board& board = boards_[type];
  if (board.reckoned + kSeconds <= world.now()) {
    board = {world.now(), {}};
    const auto add = [&board](int id, const json& row) { board.entries.push_back({id, text(row)}); };
    type == kAllianceBoard ? rankAlliances(world, add) : rankPlayers(world, kPlayerBoards[type], add);
  }

  const std::vector<Entry>& entries = board.entries;
  const int own = type == kAllianceBoard ? allianceOf(world, player) : player;
  const auto found = std::ranges::find(entries, own, &Entry::id);
  const size_t rank = found == entries.end() ? 0 : size_t(found - entries.begin()) + 1;

  std::string rows;
  const size_t first = size_t(std::max(page, 1) - 1) * kRowsOnPage;
  for (size_t i = first; i < std::min(first + kRowsOnPage, entries.size()); ++i)
    rows += (rows.empty() ? "" : ",") + entries[i].row;
  return R"({"data":[)" + rows + R"(],"count":)" +
         std::to_string((entries.size() + kRowsOnPage - 1) / kRowsOnPage) + R"(,"pm":")" +
         std::to_string(rank) + R"(","refreshtime":)" + std::to_string(board.reckoned) + "}";
}

}  // namespace server
