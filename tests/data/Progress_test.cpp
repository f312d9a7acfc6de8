// A player made of the rules alone plays the shipped tables from the first level to the top.

#include <gtest/gtest.h>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/LocalDataModule/TechnicData/LocalTechnicData.h"
#include "GameClass/Rules/BattleRules.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/LordRules.h"
#include "GameClass/Rules/Values.h"
#include "tests/data/StaticTables.h"
#include "tests/support/PackedResources.h"

using ArmyRules::Troops;

namespace {

// Runs a simulated player through the shipped tables by calling the game's own rule functions, and
// asserts that he keeps winning, keeps having something to fight for and finally finishes
// everything. Each step moves a clock of seconds, first settles what has fallen due and then
// spends on buildings, research, soldiers and marches, in that order. The spending goes through
// one property map for the city and one for the lord. The last test needs no player: it compares
// the soldier classes by strength and price.
constexpr int kHighestLord = 60, kHighestResearch = 10;
constexpr int kSoldiers[] = {5101, 5102, 5103, 5104, 5105, 5106};

int soldierValue(int soldier, int level, int property) {
  return localData<LocalMilitaryData>()->GetSingleProperty({soldier, level}, property);
}

/// What a class gives for each point of command.
double worth(const ArmyRules::Owner& owner, int soldier) {
  const auto value = [&](int property) { return double(ArmyRules::soldierValue(owner, soldier, property)); };
  // The mean is geometric, so attack and staying power count alike and neither fully makes up for
  // a lack of the other. Attack 100, defence 60 and life 40 at 2 recruits a soldier give sqrt(100
  // * 100) / 2 = 50.
  return std::sqrt(value(Property::Attack) * (value(Property::Defence) + value(Property::Life))) /
         soldierValue(soldier, 1, Property::RecruitsPerSoldier);
}

/// Looks at his city now and then, does what he can pay, and spends no diamond.
class Player {
 public:
  // Each copy of a building that the table permits gets its entry now, at level 0. The city is
  // left out because play raises it by its own rule. Headquarters and wall go through reach at
  // once, so they start at level 1.
  Player() {
    LordRules::changeCamp(lord_, city_, 1);
    for (const auto& [type, row] : table()->getAllBuildMaxLevelList()) {
      if (type.id == BuildingType::City) continue;
      for (int i = wholeValue(&row, Property::BuildLimit); i > 0; --i) buildings_.push_back({type.id});
    }
    for (Building& building : buildings_)
      if (building.type == BuildingType::Headquarters || building.type == BuildingType::Wall) reach(building);
  }

  void play(int minutes) {
    now_ += minutes * 60;
    // Income for the elapsed time comes before finished buildings are reached, so the stores still
    // hold the hourly rates of the old levels.
    CityRules::passMinutes(minutes, city_, lord_, stores_, {}, 0);
    CityRules::growActionPoints(minutes * 10, lord_);
    // An idle building has 0 in done, which is not later than now_ either; without the first
    // condition it would rise at each step.
    for (Building& building : buildings_)
      if (building.done && building.done <= now_) reach(building);
    // The exchange frees the place for the next research while it names the class just learnt; a
    // class without an entry starts from 0.
    if (research_ && researched_ <= now_) ++levels_[std::exchange(research_, 0)];
    // The comma runs comesHome as a side effect for marches that are due and then yields true, so
    // each is credited once and removed.
    std::erase_if(marches_,
                  [this](const March& march) { return march.back <= now_ && (comesHome(march), true); });
    if (LordRules::gainLevels(lord_, city_))
      LordRules::givePoints(lord_, city_, Property::AttackPoints, wholeValue(&lord_, Property::FreePoints));

    for (auto& [building, store] : stores_) {
      const bool gold = buildings_[building].type == BuildingType::GoldMine;
      CityRules::collect(city_, gold ? Property::Gold : Property::Magicka, store);
    }
    while (CityRules::cityUpgrade(city_, lord_, highest(BuildingType::Headquarters)) ==
           CityRules::CityMayRise)
      addTo(city_, Property::CityLevel, 1);
    build();
    research();
    train();
    while (march()) {
    }
  }

  int lordLevel() const { return wholeValue(&lord_, Property::LordLevel); }
  // A victory is dated when the march sets out, and the count starts from 0 at the beginning.
  int minutesWithoutVictory() const { return int(now_ - lastVictory_) / 60; }
  /// Whether a monster is still too strong for the best that he has at home and under way.
  bool hasRival() const {
    // Troops on the march already have their losses taken off, so this is what he will have when
    // all are back.
    Troops all = home_;
    for (const March& march : marches_)
      for (const auto& [soldier, count] : march.troops) all[soldier] += count;
    const BattleRules::Side army = bestArmy(bestTroops(all));
    return std::ranges::any_of(monsters(), [&](const ArmyDataClass* monster) {
      return !BattleRules::fight(army, BattleRules::monsters(*monster)).attackerWon;
    });
  }
  /// What is not yet at its highest level.
  std::vector<int> unfinished() const {
    std::vector<int> ids;
    if (lordLevel() < kHighestLord) ids.push_back(Property::LordLevel);
    const auto top = [](int type) { return table()->GetBuildLimitProperty(type, Property::LordLevel); };
    if (wholeValue(&city_, Property::CityLevel) < top(BuildingType::City)) ids.push_back(BuildingType::City);
    for (const Building& building : buildings_)
      if (building.level < top(building.type)) ids.push_back(building.type);
    for (const int soldier : kSoldiers)
      if (levelOf(soldier) < kHighestResearch) ids.push_back(soldier);
    return ids;
  }

 private:
  struct Building {
    int type;
    int level = 0;
    time_t done = 0;  // 0 while nobody works on it
  };
  // The fight is settled at departure: troops holds the survivors, and monster tells what they
  // bring home.
  struct March {
    time_t back;
    Troops troops;
    const ArmyDataClass* monster;
  };

  static const LocalBuildData* table() { return localData<LocalBuildData>(); }
  static std::vector<const ArmyDataClass*> monsters() {
    std::vector<const ArmyDataClass*> monsters;
    for (const int type : {0, 1}) localData<LocalMilitaryData>()->GetArmyListFromType(type, monsters);
    return monsters;
  }

  ArmyRules::Owner owner() const { return {levels_, lord_, army_}; }
  int levelOf(int soldier) const {
    const int* level = find(levels_, soldier);
    return level ? *level : 0;
  }
  int highest(int type) const {
    int level = 0;
    for (const Building& building : buildings_)
      if (building.type == type) level = std::max(level, building.level);
    return level;
  }
  bool allowed(const std::vector<std::string>& needs, const PropertyMap* cost) const {
    return CityRules::missingResources(city_, cost).empty() &&
           CityRules::unmetNeeds(city_, needs, [this](int type) { return highest(type); }).empty();
  }

  // The one place where a building's level rises. It must be given an element of buildings_
  // itself, not a copy, since the place is worked out from the address and serves as the key of
  // the store.
  void reach(Building& building) {
    building.done = 0;
    CityRules::reachLevel(city_, lord_, building.type, ++building.level);
    if (building.type != BuildingType::GoldMine && building.type != BuildingType::MagickaValve) return;
    GrowStruct& store = stores_[int(&building - buildings_.data())];
    store.perHour = table()->GetSingleProperty({building.type, building.level}, Property::OutputPerHour);
    store.capacity = table()->GetSingleProperty({building.type, building.level}, Property::StorageCap);
  }

  /// The quickest next step of all, but the academy, without which there are no soldiers, first.
  void build() {
    for (;;) {
      const auto working = std::ranges::count_if(buildings_, [](const Building& b) { return b.done > 0; });
      if (!CityRules::queueHasRoom(city_, 0, int(working))) return;
      Building* next = nullptr;
      int seconds = 0;
      for (Building& building : buildings_) {
        const BuildKey key{building.type, building.level + 1};
        if (building.done || !table()->GetProperty(key)) continue;
        const bool first = key.id == BuildingType::Academy && key.level == 1;
        // Counting the academy as 0 seconds puts it before whatever was chosen so far, and no
        // later candidate can then displace it. Among equals the earlier one stays.
        const int needed = first ? 0 : CityRules::buildSeconds(city_, 0, key);
        if (next && needed >= seconds) continue;
        if (!allowed(table()->GetLimitProperty(key, Property::Requirement), table()->GetProperty(key)))
          continue;
        next = &building;
        seconds = needed;
      }
      if (!next) return;
      CityRules::pay(city_, table()->GetProperty({next->type, next->level + 1}));
      // Worked out anew, because seconds is 0 when the academy was chosen.
      next->done = now_ + CityRules::buildSeconds(city_, 0, {next->type, next->level + 1});
    }
  }

  /// The class that is behind.
  void research() {
    const auto* table = localData<LocalTechnicData>();
    PrimaryKey next;
    for (const int soldier : kSoldiers) {
      const PrimaryKey key{soldier, ArmyRules::kSoldierResearch, levelOf(soldier) + 1};
      // With levels 3, 2 and 2 the next ones are 4, 3 and 3, so the second class is taken and the
      // equal third does not replace it.
      if (key.third > kHighestResearch || (next.first && next.third <= key.third)) continue;
      if (allowed(table->GetGraduateLimitProperty(key), table->GetGraduateProperty(key))) next = key;
    }
    if (research_ || !next.first) return;
    CityRules::pay(city_, table->GetGraduateProperty(next));
    research_ = next.first;
    researched_ = now_ + CityRules::researchSeconds(city_, next);
  }

  std::vector<int> bestSoldiersFirst() const {
    std::vector<int> soldiers;
    for (const int soldier : kSoldiers)
      if (levelOf(soldier)) soldiers.push_back(soldier);
    std::ranges::sort(soldiers, std::greater(), [this](int soldier) { return worth(owner(), soldier); });
    return soldiers;
  }

  /// For half of his magicka.
  void train() {
    for (const int soldier : bestSoldiersFirst()) {
      const int recruits = soldierValue(soldier, 1, Property::RecruitsPerSoldier);
      const int price = soldierValue(soldier, levelOf(soldier), Property::Magicka);
      // Each class may take half of what the one before it has left: with 8000 magicka the best
      // gets up to 4000 and the next up to 2000. The divisions round down, so neither recruits nor
      // magicka are overspent.
      const int count = std::min({ArmyRules::trainingRoom(home_, wholeValue(&lord_, Property::TroopCap)),
                                  wholeValue(&city_, Property::Recruits) / recruits,
                                  wholeValue(&city_, Property::Magicka) / 2 / price});
      addTo(city_, Property::Recruits, -count * recruits);
      addTo(city_, Property::Magicka, -count * price);
      home_[soldier] += count;
    }
  }

  Troops bestTroops(const Troops& available) const {
    Troops troops;
    int command = wholeValue(&lord_, Property::Command);
    for (const int soldier : bestSoldiersFirst()) {
      const int recruits = soldierValue(soldier, 1, Property::RecruitsPerSoldier);
      const int* count = find(available, soldier);
      // Filled from the best class down. With command 140, 30 soldiers of 3 recruits take 90, and
      // the next class draws on the remaining 50; what is too little for one class may still do
      // for the next.
      troops[soldier] = std::min(count ? *count : 0, command / recruits);
      command -= troops[soldier] * recruits;
    }
    return troops;
  }
  BattleRules::Side bestArmy(const Troops& troops) const {
    BattleRules::Side army;
    BattleRules::addArmy(army, owner(), troops);
    return army;
  }

  /// To the monster that teaches him most among those that cost him less than a third of his army.
  bool march() {
    if (int(marches_.size()) >= wholeValue(&lord_, Property::Marches) ||
        wholeValue(&lord_, Property::ActionPoints) < 1)
      return false;
    Troops troops = bestTroops(home_);
    const BattleRules::Side army = bestArmy(troops);
    const ArmyDataClass* target = nullptr;
    double loss = 0;
    for (const ArmyDataClass* monster : monsters()) {
      if (!BattleRules::isWorthy(*monster, lordLevel())) continue;
      const BattleRules::Outcome outcome = BattleRules::fight(army, BattleRules::monsters(*monster));
      if (!outcome.attackerWon || outcome.winnersLoss > 0.3) continue;
      if (target && target->GetArmyExp() >= monster->GetArmyExp()) continue;
      target = monster;
      loss = outcome.winnersLoss;
    }
    if (!target) return false;
    for (auto& [soldier, count] : troops) {
      home_[soldier] -= count;
      // The whole number has left home, and rounding down turns a broken soldier into a lost one:
      // 10 at a loss of 0.25 come back as 7.
      count = int(count * (1 - loss));
    }
    addTo(lord_, Property::ActionPoints, -1);
    marches_.push_back({now_ + 2 * target->GetArmyTime(), troops, target});
    lastVictory_ = now_;
    return true;
  }
  void comesHome(const March& march) {
    for (const auto& [soldier, count] : march.troops) home_[soldier] += count;
    addTo(city_, Property::Gold, march.monster->GetArmyMoney());
    addTo(city_, Property::Magicka, march.monster->GetArmyMagicka());
    addTo(lord_, Property::Experience, march.monster->GetArmyExp());
  }

  // As a new player's are in `server/world/start.json`.
  PropertyMap city_ = {{Property::Magicka, 20000},   {Property::Gold, 20000},   {Property::CityLevel, 1},
                       {Property::BuildQueue, 1},    {Property::Recruits, 500}, {Property::RecruitCap, 500},
                       {Property::StorageCap, 20000}};
  PropertyMap lord_ = {{Property::LordLevel, 1},       {Property::Command, 140},
                       {Property::TroopCap, 500},      {Property::Marches, 1},
                       {Property::ActionPointCap, 20}, {Property::ActionPoints, 20}};
  PropertyMap army_;
  // Neither grows nor gets reordered after the constructor, as stores_ is keyed by the places in
  // it.
  std::vector<Building> buildings_;
  std::map<int, GrowStruct> stores_;  // by the building's place
  std::map<int, int> levels_;         // researched, by class
  // The class under research, 0 when there is none; researched_ only counts while this is set.
  int research_ = 0;
  time_t researched_ = 0, now_ = 0, lastVictory_ = 0;
  Troops home_;
  std::vector<March> marches_;
};

/// The shipped tables, loaded as after a login.
class Progress : public StaticTables {
 protected:
  // The packed resources are a member and so in place before this body runs. The old GameConfig
  // goes first, so load does not work with one left by an earlier test.
  Progress() {
    SingleInstance<GameConfig>::destroy();
    EXPECT_EQ(load(), "");
  }
  const PackedResources resources_;
};

}  // namespace

TEST_F(Progress, LeadsFromTheFirstLevelToTheTopWithoutADeadEnd) {
  constexpr int kDays = 120;
  Player player;
  for (int hour = 0; hour < 24 * kDays && !player.unfinished().empty(); ++hour) {
    player.play(60);
    ASSERT_LT(player.minutesWithoutVictory(), 60 * 24) << "lord " << player.lordLevel() << ", hour " << hour;
    // From lord level 50 on he may be stronger than all monsters; before that the list must still
    // hold something to grow for.
    ASSERT_TRUE(player.lordLevel() >= 50 || player.hasRival()) << "lord " << player.lordLevel();
  }
  EXPECT_EQ(player.unfinished(), std::vector<int>());
}

TEST_F(Progress, TheFirstHourHasVictoriesAndMoreToCome) {
  Player player;
  for (int minute = 1; minute <= 60; ++minute) {
    player.play(1);
    ASSERT_LT(player.minutesWithoutVictory(), 12) << "minute " << minute;
    ASSERT_TRUE(player.hasRival()) << "minute " << minute;
  }
  EXPECT_GE(player.lordLevel(), 5);
}

// Dearer soldiers are stronger, cheaper ones give more for the magicka; so each has its use at any level.
TEST_F(Progress, EachSoldierClassAndResearchIsWorthItsPrice) {
  const auto* table = localData<LocalMilitaryData>();
  const struct {
    int level, attack, defence;
  } lords[] = {{1, 9, 2}, {5, 275, 80}, {5, 80, 275}, {10, 630, 250}, {10, 250, 700}};
  for (const auto& [level, attack, defence] : lords) {
    const PropertyMap lord = {{Property::Attack, attack}, {Property::Defence, defence}}, army;
    ArmyRules::Owner beginner{{}, lord, army}, expert{{}, lord, army};
    std::map<double, double> worthByPrice;
    for (const int soldier : kSoldiers) {
      beginner.levels[soldier] = 1;
      expert.levels[soldier] = level;
      const double price = double(table->GetSingleProperty({soldier, level}, Property::Magicka)) /
                           table->GetSingleProperty({soldier, level}, Property::RecruitsPerSoldier);
      // The map sorts the classes from cheap to dear for the comparison below.
      worthByPrice[price] = worth(expert, soldier);
      // Each level past the first has to add 8 percent of the beginner's worth: 1.32 times at
      // level 5, 1.72 times at level 10.
      EXPECT_GE(worth(expert, soldier), worth(beginner, soldier) * (1 + 0.08 * (level - 1))) << soldier;
    }
    for (auto next = std::next(worthByPrice.begin()); next != worthByPrice.end(); ++next) {
      const auto& [price, worth] = *std::prev(next);
      // If 10 magicka buy a worth of 20 and 20 buy 30, both conditions hold: 30 is more than 20,
      // but 1.5 for each magicka is less than 2.
      EXPECT_GT(next->second, worth) << "lord's attack " << attack << ", price " << next->first;
      EXPECT_LT(next->second / next->first, worth / price)
          << "lord's attack " << attack << ", price " << next->first;
    }
  }
}
