#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/Rules/CityRecords.h"

/// What building, growing and waiting in the city costs and gives, for the game and the server alike. `city`
/// and `lord` are the player's values by property id. What finishing work at once costs is
/// `GetSpeedUpTimeToMoney`.
namespace CityRules {

/// Why a player can't be attacked: the values of his `Property::CityState`.
enum CityState { Unprotected = 0, Newcomer = 1, Truce = 2, Exiled = 3 };

// Work

/// Whether another building may be worked on; `vipPlaces` is the player's VIP bonus 100.
bool queueHasRoom(const PropertyMap& city, int vipPlaces, int buildingsAtWork);
/// Seconds until the building has the level; `vipSpeed` is the VIP bonus 107.
int buildSeconds(const PropertyMap& city, int vipSpeed, const BuildKey& building);
int researchSeconds(const PropertyMap& city, const PrimaryKey& research);
int defenceSeconds(const PropertyMap& city, int defence, int count);

/// Takes a table row's price in magicka, gold and diamonds; a null row costs nothing.
void pay(PropertyMap& city, const PropertyMap* cost, int count = 1);
/// What of a row's price in magicka and gold the player hasn't got: the resource and the price.
std::map<int, int> missingResources(const PropertyMap& city, const PropertyMap* cost);
/// The needs of a list text (id and level by turns) that are not reached yet. The level of the city is its
/// own value, that of everything else tells `levelOf`.
std::vector<BuildKey> unmetNeeds(const PropertyMap& city, const std::vector<std::string>& needs,
                                 const std::function<int(int id)>& levelOf);

// Levels

/// Why a level's values change the city's.
enum RelationType {
  RelationGained = 0,  ///< the step from the level before
  RelationTaken = 1,   ///< the whole level is gone
  RelationLoaded = 2,  ///< the whole level
};
/// Brings the city's values up to date with a building's or research's level.
void changeLevel(PropertyMap& city, int id, int level, RelationType relation);
/// A building is done: its values, and the glory and experience that any building of the level gives.
void reachLevel(PropertyMap& city, PropertyMap& lord, int buildType, int level);
/// The glory that a building of the level has brought.
int gloryOf(int level);
/// The glory that isn't damaged; the city's level and its civilisation follow it.
int soundGlory(const PropertyMap& city);
/// The endurance of the undamaged wall.
int wallEndurance(const PropertyMap& city, int wallLevel);

enum CityUpgrade { CityMayRise, CityIsHighest, CityNeedsGlory, CityNeedsLord, CityNeedsHeadquarters };
/// What keeps the city from its next level.
CityUpgrade cityUpgrade(const PropertyMap& city, const PropertyMap& lord, int headquartersLevel);
/// Takes away the levels that the city's glory no longer supports.
void lowerCityLevel(PropertyMap& city);

// Growth

/// Percent more that mines and valves produce, for each point of the lord's intelligence.
constexpr float kProductionPerPoint = 0.02f;
/// Percent more, by the VIP bonus 106 and by the alliance's level.
struct Bonus {
  int recruits = 0, production = 0;
};
/// What some minutes change: recruits, damaged glory, the wall, what lies in mines and valves (by the
/// building's serial), and resources beyond the storage. Nothing grows in exile.
void passMinutes(int minutes, PropertyMap& city, const PropertyMap& lord, std::map<int, GrowStruct>& stores,
                 Bonus bonus, int wallEndurance, bool gloryRecovers = true);
/// What each six seconds add to the lord's action points.
void growActionPoints(int times, PropertyMap& lord);
/// Empties a mine or valve into `money`. What the storage can't take is lost.
void collect(PropertyMap& city, int money, GrowStruct& store);

}  // namespace CityRules
