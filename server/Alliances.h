#pragma once

#include <ctime>
#include <string>
#include <vector>

#include "GameClass/LocalDataModule/AllianceData/LocalAllianceData.h"
#include "GameClass/Rules/AllianceRules.h"
#include "server/Values.h"

namespace server {

struct Player;
class GameServer;
class World;

struct Alliance {
  struct Points {
    int left = 0, contributed = 0;
  };

  std::string name = {}, introduction = {}, notice = {};
  int president = 0;
  std::vector<int> managers = {}, members = {};  ///< without the president
  std::vector<int> applicants = {}, invited = {};
  int level = 1, construction = 0;
  ById<Points> points = {};        ///< by player
  ById<time_t> helpRequests = {};  ///< by player

  AllianceRules::Position positionOf(int player) const;
  bool has(int player) const { return positionOf(player) != AllianceRules::Outside; }
  /// The president first.
  std::vector<int> everybody() const;
  int count() const { return int(managers.size() + members.size()) + 1; }
  bool isFull() const;
};

/// What a player has to do with alliances.
struct Membership {
  time_t left = 0;     ///< when he last left one by himself
  time_t welfare = 0;  ///< when he last took it
  int production = 0;  ///< percent that his city produces more

  // These follow from the alliances.
  int alliance = 0, appliedTo = 0, invitedBy = 0;

  bool isFree() const { return alliance == 0 && appliedTo == 0 && invitedBy == 0; }
  bool hasLeftToday(time_t now) const { return left + AllianceRules::kWaitAfterLeaving > now; }
};

/// Whether he has taken today's welfare.
bool hasWelfare(const Player& player, time_t now);
ALevelDataStr levelOf(const Alliance& alliance);

/// Brings all memberships up to date after a change of the alliances.
void updateMemberships(World& world);

/// Their ids, the strongest first.
std::vector<int> allianceRanking(const World& world);
/// Its people hear of a change as if they had asked, but for who is behind with reading.
void spreadDetails(GameServer& game, int id);
/// The id of the player's alliance, or 0.
int allianceOf(const World& world, int player);
/// Empty without one.
std::string allianceName(const World& world, const Player& player);
bool areAllies(const World& world, int player, int other);

extern const struct Feature kAlliances;

}  // namespace server
