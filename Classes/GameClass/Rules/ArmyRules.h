#pragma once

#include <array>
#include <cstdint>
#include <map>

#include "GameClass/LocalDataModule/LocalTable.h"

/// What soldiers and armies are worth, for the game and the server.
namespace ArmyRules {

/// Soldier class → how many.
using Troops = std::map<int, int>;
/// A number for each soldier class, in the order of the ids.
using ByClass = std::array<int, 6>;
/// Value id → total of an army.
using Totals = std::map<int, int64_t>;

/// The research {class, `kSoldierResearch`} holds the level of a soldier class.
inline constexpr int kSoldierResearch = 11101;
inline constexpr int kHighestLevel = 10;

/// What decides about an army's strength besides its soldiers.
struct Owner {
  std::map<int, int> levels;  ///< researched, by class
  const PropertyMap& lord;    ///< each soldier gets the lord's attributes
  const PropertyMap& army;    ///< `Property::ArmyAttack` and `ArmyDefence`, percent
  int favoured = 0;           ///< the class that the lord's weapon makes stronger
};

/// A value of one soldier; 0 for a class that isn't researched.
int soldierValue(const Owner& owner, int soldier, int property);
/// Attack, defence, life, stamina and recruits of a whole army: always all five.
Totals totals(const Owner& owner, const Troops& troops);

int count(const Troops& troops);
/// Recruits in each soldier. A march is limited by their sum, and so is the garrison.
int weight(int soldier);
int weight(const Troops& troops);
ByClass byClass(const Troops& troops);
/// How many more soldiers may be trained. The cap bounds only that: an army that comes home has room.
int trainingRoom(const Troops& atHome, int troopCap);

/// What training one soldier of a researched class takes.
struct Price {
  int magicka = 0, recruits = 1;
};
Price trainingPrice(int soldier, int level);

}  // namespace ArmyRules
