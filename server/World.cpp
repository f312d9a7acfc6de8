#include "server/World.h"

#include <sodium.h>
#include <strings.h>

#include <algorithm>
#include <cstring>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/LordData/LocalLordData.h"
#include "GameDate.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "server/Feature.h"

namespace server {

/// As the computer's clock was set at the start: nothing jumps or stands still when somebody sets it.
static time_t clockTime() {
  static const time_t ahead = time(nullptr) - gameSeconds();
  return gameSeconds() + ahead;
}

time_t World::now() const {
  return moment_ ? moment_ : clockTime() + skipped;
}

void World::resume() {
  skipped = 0;
  for (const auto& [id, player] : players) skipped = std::max(skipped, player.asOf - clockTime());
}

Player* World::player(int id) {
  const auto found = players.find(id);
  if (found == players.end()) return nullptr;
  Player& player = found->second;
  touched_.push_back(id);
  if (player.asOf < now()) {
    for (const Feature* feature : features())
      if (feature->grow) feature->grow(player, player.asOf, now());
    player.asOf = now();
  }
  return &player;
}

void World::letHappen(GameServer& game) {
  const time_t until = now();
  for (;; moment_ = 0) {
    for (const int id : std::exchange(touched_, {})) {
      const auto found = players.find(id);
      if (found == players.end()) continue;
      Player& player = found->second;
      queue_.erase({player.nextDue, id});
      player.nextDue = kNever;
      for (const Feature* feature : features())
        for (const Due& due : feature->dues) player.nextDue = std::min(player.nextDue, due.when(player));
      if (player.nextDue != kNever) queue_.insert({player.nextDue, id});
    }
    if (queue_.empty() || queue_.begin()->first > until) return;

    int id;
    std::tie(moment_, id) = *queue_.begin();
    queue_.erase(queue_.begin());
    if (const auto late = players.find(id); late != players.end())
      moment_ = std::max(moment_, late->second.asOf);
    Player* player = this->player(id);
    for (const Feature* feature : features())
      for (const Due& due : feature->dues)
        if (player && due.when(*player) <= moment_) due.happen(game, *player);
  }
}

Player* World::findPlayer(const std::function<bool(const Player&)>& fits) {
  const auto found =
      std::find_if(players.begin(), players.end(), [&](const auto& entry) { return fits(entry.second); });
  return found == players.end() ? nullptr : player(found->first);
}

Player* World::playerNamed(const std::string& name) {
  return findPlayer([&](const Player& player) { return player.name == name; });
}

Player* World::playerWith(int accountType, const std::string& name) {
  const auto playerWhose = [&](const auto& compare) {
    return findPlayer([&](const Player& player) {
      const Account* account = player.account(accountType);
      return account && compare(account->name.c_str(), name.c_str()) == 0;
    });
  };
  Player* exact = playerWhose(strcmp);
  // Capitals in an address don't matter, but older worlds may have it in two spellings.
  return exact || accountType != Account::Email ? exact : playerWhose(strcasecmp);
}

int World::nextID() const {
  return players.empty() ? kFirstPlayer : std::max(kFirstPlayer, players.rbegin()->first + 1);
}

Player* World::addPlayer(const Account& account, int id) {
  const bool known = account.type != Account::Guest && playerWith(account.type, account.name);
  if (known || players.size() >= kMostPlayers || players.contains(id)) return nullptr;
  Player& player = players[id] = newPlayer;
  player.id = id;
  player.asOf = now();
  player.accounts = {account};
  for (Mail& mail : player.mails) mail.sent = now();
  for (const Effect& effect : newPlayer.effects) startEffect(player, effect, now());
  // The first level's limits. The lord lacks the action points of the potion that the tutorial has him drink.
  constexpr int kPotion = 5;
  const int level = static_cast<int>(player.lord.get(Property::LordLevel));
  for (const int limit : {Property::TroopCap, Property::Command, Property::Marches, Property::ActionPointCap})
    player.lord[limit] = localData<LocalLordData>()->GetSingleProperty({Property::LordTable, level}, limit);
  player.lord[Property::ActionPoints] = player.lord[Property::ActionPointCap] - kPotion;
  // A test's world may have an alliance waiting for him.
  if (std::ranges::any_of(alliances, [id](const auto& entry) { return entry.second.has(id); }))
    updateMemberships(*this);
  return this->player(id);
}

World::Cell World::freeCell(Cell middle, int radius) const {
  const auto near = [&radius](int place) {
    const int first = std::max(place - radius, 0), end = std::min(place + radius, kMapSize);
    return first + int(randombytes_uniform(uint32_t(end - first)));
  };
  for (;; ++radius) {
    const Cell cell(near(middle.first), near(middle.second));
    if (isFree(cell)) return cell;
  }
}

bool World::isFree(Cell cell) const {
  return std::ranges::none_of(
      players, [cell](const auto& entry) { return Cell(entry.second.x, entry.second.y) == cell; });
}

std::string timeText(time_t time) {
  return GameDate(time).text();
}

}  // namespace server
