// Walks the shipped tables and texts: every prerequisite can be met, and what one table names exists where it
// belongs.

#include <gmock/gmock.h>

#include <set>

#include "GameClass/LocalDataModule/CsvParserManager.h"
#include "GameClass/Rules/MarchRules.h"
#include "GameFunction.h"
#include "tests/data/StaticTables.h"
#include "tests/support/PackedResources.h"

using namespace eng;

namespace {

// Reads the shipped CSV tables as plain rows of text and the plists as dictionaries, and holds
// them against each other; one test runs the regular loader instead. Small helpers turn cells into
// numbers, lists and ids, and several of them report a bad one as a failure of the running test.
// The tables are unpacked by the SampleTables fixture, so the helpers are for use in its tests.
// The joined building tables and the creditable ids are read once and kept from test to test. The
// larger tests play through the requirements or add up prices.
constexpr int kCity = 1000, kMainBuilding = 1001, kWall = 1002, kWarehouse = 1005, kAcademy = 1007;
// What a city can hold before its first warehouse, and so the dearest price it can pay until then.
// The warehouse table has to begin with the same figure.
constexpr int kStoreWithoutWarehouse = 20000;

using Row = std::vector<std::string>;
using Rows = std::vector<Row>;

Rows rowsOf(const std::string& file) {
  Rows rows;
  CsvReader reader = CsvParserManager::sharedInstance()->GetParser(ParserComma, file.c_str());
  for (Row row; reader.next(row);) rows.push_back(row);
  // An empty table would let the loops over its rows pass without checking a thing.
  EXPECT_FALSE(rows.empty()) << file;
  return rows;
}

Rows table(const std::string& name) {
  return rowsOf("csv/" + name + ".csv");
}

std::vector<int> numbers(const std::string& text, char separator = ',') {
  std::vector<int> numbers;
  for (const std::string& part : SplitString(text, separator)) numbers.push_back(StringToInteger(part));
  return numbers;
}

int number(const std::string& text) {
  return StringToInteger(text);
}

std::set<int> idsOf(const std::string& name) {
  std::set<int> ids;
  // Insert gives false for an id seen before, so calling this for its own sake checks that a table
  // has no duplicate.
  for (const Row& row : table(name)) EXPECT_TRUE(ids.insert(number(row[0])).second) << name << " " << row[0];
  return ids;
}

/// A column that rises from row to row.
void expectRising(const Rows& rows, size_t column, const std::string& what) {
  for (size_t i = 1; i < rows.size(); ++i)
    EXPECT_GT(number(rows[i][column]), number(rows[i - 1][column])) << what << " " << rows[i][0];
}

// Where this holds with first at 1, the row of level n stands at index n - 1, which the tests rely
// on when they look up a level.
void expectSteps(const Rows& rows, int first, const std::string& what) {
  for (size_t i = 0; i < rows.size(); ++i) EXPECT_EQ(number(rows[i][0]), first + int(i)) << what;
}

Ref<Dictionary> plist(const std::string& name) {
  Ref<Dictionary> dictionary = Dictionary::load("LocalPlists/" + name + ".plist");
  EXPECT_TRUE(dictionary) << name;
  // The failure is already noted; an empty dictionary lets the caller go on and find its entries
  // missing instead of meeting null.
  return dictionary ? dictionary : Ref<Dictionary>(Dictionary::create());
}

void expectNamed(const std::set<int>& ids, const std::string& file) {
  const Ref<Dictionary> names = plist(file);
  for (const int id : ids) {
    const Dictionary* entry = names->dictionary(std::to_string(id));
    EXPECT_TRUE(entry && !entry->text("Name").empty() && !entry->text("Describe").empty())
        << file << " " << id;
  }
}

/// Whether a prize of that id can be credited.
bool exists(int id) {
  // Read at the first call and kept for the whole run. The five numbers in values count as
  // creditable without a row in the three tables.
  static const std::set<int> goods = idsOf("L_PropertyInfo"), gems = idsOf("L_GemInfo"),
                             equipment = idsOf("L_EquipmentInfo"), values = {5001, 5002, 5006, 5303, 5322};
  return goods.count(id) || gems.count(id) || equipment.count(id) || values.count(id);
}

void expectPrizes(const std::string& text, const std::string& where) {
  const std::vector<std::string> items = SplitString(text, ',');
  EXPECT_FALSE(items.empty()) << where;
  for (const std::string& item : items) {
    const std::vector<int> prize = numbers(item, '=');
    // An item is three numbers, of which the second is the id and the third the amount: 1=5001=100
    // passes, 5001=100 does not. The size is tested first because the rest reads by index.
    EXPECT_TRUE(prize.size() == 3 && exists(prize[1]) && prize[2] > 0) << where << " " << item;
  }
}

void expectPairs(const std::vector<int>& pairs, const std::string& where) {
  EXPECT_TRUE(!pairs.empty() && pairs.size() % 2 == 0) << where;
  for (size_t i = 1; i < pairs.size(); i += 2)
    EXPECT_TRUE(exists(pairs[i - 1]) && pairs[i] > 0) << where << " " << pairs[i - 1];
}

/// What a level of a building or research takes.
struct Step {
  int value, seconds, magicka, gold;
  std::vector<int> needs;  // a building type and its level by turns
};

std::vector<int> needsOf(const std::string& text) {
  std::vector<int> needs = numbers(text);
  // The text opens with the number of figures that follow: 2,1007,1 becomes 1007 and 1, a building
  // type and its level, and 0 becomes an empty list.
  EXPECT_TRUE(!needs.empty() && needs[0] == int(needs.size()) - 1 && needs[0] % 2 == 0) << text;
  if (!needs.empty()) needs.erase(needs.begin());
  return needs;
}

// The step at index i leads to level i + 1. The city is in top and count but has no entry in
// steps, as it rises by glory and not for a price.
struct Buildings {
  std::map<int, int> top, count;
  std::map<int, std::vector<Step>> steps;
};

const Buildings& buildings() {
  static const Buildings all = [] {
    Buildings all;
    // The column of the building time differs from table to table, but magicka and gold follow
    // right after it, and the requirements are in the last column. A listed building without an
    // entry here, the city aside, throws at the lookup below.
    const std::map<int, size_t> secondsColumn = {{1001, 2}, {1002, 4}, {1004, 3}, {1005, 2}, {1006, 3},
                                                 {1007, 2}, {1008, 2}, {1009, 2}, {1011, 3}};
    for (const Row& row : table("L_BuildList")) {
      const int type = number(row[0]);
      all.top[type] = number(row[1]);
      all.count[type] = number(row[2]);
      if (type == kCity) continue;
      const Rows rows = table("L_Build_" + row[0]);
      const size_t at = secondsColumn.at(type);
      expectSteps(rows, 1, "building " + row[0]);
      for (const Row& level : rows)
        all.steps[type].push_back({number(level[1]), number(level[at]), number(level[at + 1]),
                                   number(level[at + 2]), needsOf(level.back())});
    }
    return all;
  }();
  return all;
}

}  // namespace

/// The packed resources, with their tables unpacked.
class SampleTables : public testing::Test {
 protected:
  // Members are built before the constructor's body runs, so resources and folder are ready when
  // the tables are unpacked.
  SampleTables() { EXPECT_TRUE(files::extract("csv.zip", GameConfig().archivePassword())); }

  const PackedResources resources_;
  const WritableFolder folder_;
};

TEST_F(StaticTables, TheShippedOnesLoadWithoutAComplaint) {
  const PackedResources resources;
  SingleInstance<GameConfig>::destroy();
  EXPECT_EQ(load(), "");
}

TEST_F(SampleTables, BuildingsCostMoreAndGiveMoreWithEachLevel) {
  const Buildings& all = buildings();
  EXPECT_EQ(all.steps.size(), 9u);
  for (const auto& [type, steps] : all.steps) {
    SCOPED_TRACE(type);
    EXPECT_EQ(int(steps.size()), all.top.at(type));
    for (size_t i = 0; i < steps.size(); ++i) {
      const Step& step = steps[i];
      // Exactly one of the two is asked, which lets their sum below stand for the price.
      EXPECT_TRUE((step.magicka > 0) != (step.gold > 0)) << "level " << i + 1;
      EXPECT_GT(step.seconds, 0);
      if (i == 0) continue;
      EXPECT_GT(step.value, steps[i - 1].value);
      EXPECT_GE(step.seconds, steps[i - 1].seconds);
      EXPECT_GT(step.magicka + step.gold, steps[i - 1].magicka + steps[i - 1].gold);
    }
  }
  EXPECT_EQ(all.steps.at(kWarehouse)[0].value, kStoreWithoutWarehouse);
  const Rows city = table("L_Build_1000"), glory = table("L_BuildLevelGlory");
  expectSteps(city, 1, "city");
  EXPECT_EQ(int(city.size()), all.top.at(kCity));
  expectRising(city, 1, "city");
  expectSteps(glory, 1, "glory");
  expectRising(glory, 1, "glory");
  EXPECT_EQ(int(glory.size()), all.top.at(kWall));
}

// Builds, raises and researches whatever the city allows until nothing is left.
TEST_F(SampleTables, EveryBuildingAndResearchCanBeReached) {
  const Buildings& all = buildings();
  const Rows city = table("L_Build_1000"), glory = table("L_BuildLevelGlory"),
             research = table("L_GraduateSchool");
  // Time and income are left out: only the room in the store and the requirements can stop a step.
  // Buildings not named here start from 0 at their first lookup.
  std::map<int, int> levels = {{kCity, 1}, {kMainBuilding, 1}, {kWall, 1}};
  std::set<size_t> learnt;
  // A price counts as payable once it fits into the store, so at warehouse level 3 the limit is
  // the value at index 2.
  const auto allowed = [&](const Step& step) {
    const int store = levels[kWarehouse] > 0 ? all.steps.at(kWarehouse)[levels[kWarehouse] - 1].value
                                             : kStoreWithoutWarehouse;
    bool met = std::max(step.magicka, step.gold) <= store;
    for (size_t i = 1; i < step.needs.size(); i += 2) met = met && levels[step.needs[i - 1]] >= step.needs[i];
    return met;
  };
  // One pass is not enough, since a building late in the list may open an earlier one. The loop
  // ends because levels and learnt only grow and both have a limit.
  for (bool more = true; more;) {
    more = false;
    int gloryNow = 0;
    for (const auto& [type, steps] : all.steps) {
      int& level = levels[type];
      while (level < int(steps.size()) && allowed(steps[level])) ++level, more = true;
      // All copies of a type are taken to stand at the same level: at level 3 with 2 copies and
      // glory of 10, 20 and 30 they give (10 + 20 + 30) * 2 = 120.
      for (int i = 0; i < level; ++i) gloryNow += number(glory[i][1]) * all.count.at(type);
    }
    for (size_t i = 0; i < research.size(); ++i) {
      const Row& row = research[i];
      // Only a first insertion counts as progress; without that, what is learnt already would keep
      // the loop going forever. The leading 0 and 1 fill value and seconds, which allowed does not
      // look at.
      if (allowed({0, 1, number(row[5]), number(row[6]), needsOf(row[7])})) more |= learnt.insert(i).second;
    }
    // Index level is the row of the next level: a city at level 1 is measured by city[1], the row
    // for level 2. It rises at most once in a pass, and more then brings another pass with the
    // glory counted anew.
    if (int& level = levels[kCity]; level < int(city.size()) && gloryNow >= number(city[level][1]) &&
                                    levels[kMainBuilding] >= number(city[level][3]))
      ++level, more = true;
  }
  EXPECT_EQ(levels, all.top);
  EXPECT_EQ(learnt.size(), research.size());
}

TEST_F(SampleTables, TheTutorialCanBePlayedFromTheStart) {
  for (const int type : {1005, 1006, 1011, 1007, 1004}) {
    const Step& step = buildings().steps.at(type)[0];
    EXPECT_TRUE(step.needs.empty() || step.needs == std::vector({kMainBuilding, 1})) << type;
    EXPECT_LE(step.magicka + step.gold, 1000) << type;
    EXPECT_LE(step.seconds, 60) << type;
  }
  EXPECT_EQ(table("L_GraduateSchool")[0][7], "2,1007,1");
  EXPECT_EQ(table("L_Task")[0][4], "3=1005=0=1");
  EXPECT_EQ(table("L_LevelAward")[0][1], "1");
  const Row wolf = table("L_MonsterList")[0];
  EXPECT_EQ(wolf[0], "14001");
  EXPECT_LE(number(wolf[3]), 10);
}

TEST_F(SampleTables, TheMapHasAPictureForEachBuildingAndLevel) {
  std::map<int, int> covered;
  std::set<std::pair<std::string, std::string>> tiles;
  for (const Row& row : rowsOf("BuildsData/L_Builds.csv")) {
    const int type = number(row[0]);
    const std::vector<int> range = numbers(row[1], '~'), tile = numbers(row[2]);
    ASSERT_TRUE(row.size() == 8 && range.size() == 2 && tile.size() == 2) << row[0];
    // The ranges of a type have to join without a gap. A type not met before starts from -1, so
    // its first range must begin at 0; after 0~3 the next has to begin at 4.
    EXPECT_EQ(range[0], covered.try_emplace(type, -1).first->second + 1) << type;
    covered[type] = range[1];
    EXPECT_TRUE(tiles.insert({row[2], row[5]}).second) << row[2];
    EXPECT_TRUE(std::ranges::any_of(tile, [](int at) { return at < 4 || at > 23; })) << row[2];
  }
  std::map<int, int> expected = buildings().top;
  expected.erase(kCity);
  EXPECT_EQ(covered, expected);
}

TEST_F(SampleTables, SoldiersLordsAndMonstersAreComplete) {
  const std::map<std::string, std::pair<size_t, size_t>> perClass = {{"L_GraduateSchool", {1, 0}},
                                                                     {"L_ArmyProperty", {1, 0}}};
  for (const auto& [name, columns] : perClass) {
    std::set<std::pair<int, int>> keys;
    for (const Row& row : table(name)) keys.insert({number(row[columns.first]), number(row[columns.second])});
    EXPECT_EQ(keys.size(), 60u) << name;
    EXPECT_EQ(*keys.begin(), std::pair(5101, 1)) << name;
    EXPECT_EQ(*keys.rbegin(), std::pair(5106, 10)) << name;
  }
  for (const Row& row : table("L_ArmyProperty"))
    for (const std::string& cell : row) EXPECT_GT(number(cell), 0) << row[1];
  // The prefix has seven characters, so of 2,1007,12 the remainder is 12, the level asked of the
  // academy.
  for (const Row& row : table("L_GraduateSchool"))
    EXPECT_TRUE(row[7].starts_with("2,1007,") && number(row[7].substr(7)) <= buildings().top.at(kAcademy));
  EXPECT_EQ(idsOf("L_ArmyCounteraction"), (std::set{5101, 5102, 5103, 5104, 5105, 5106}));
  EXPECT_EQ(idsOf("L_CityDefenceProperty"), (std::set{5108, 5109, 5110}));
  EXPECT_EQ(idsOf("L_CountryClass"), (std::set{1, 2, 3, 4}));

  Rows lord = table("L_PeopleInitData");
  expectSteps(lord, 1, "lord");
  EXPECT_EQ(lord.back()[1], "1000000000");
  expectRising(lord, 1, "lord");
  expectRising(lord, 2, "lord");
  // Each table is paired with its column for the lord level; a figure above the last row of the
  // lord's table could never be met.
  for (const auto& [name, column] : std::map<std::string, size_t>{{"L_EquipmentInfo", 1},
                                                                  {"L_MonarchTask", 2},
                                                                  {"L_LevelAward", 1},
                                                                  {"L_Build_1000", 4},
                                                                  {"L_AllianceLevelData", 10}})
    for (const Row& row : table(name)) EXPECT_LE(number(row[column]), int(lord.size())) << name;

  const Rows peerage = table("L_PeerageInfo");
  expectSteps(peerage, 0, "peerage");
  expectRising(peerage, 1, "peerage");

  std::set<std::string> types;
  bool farAway = false;
  for (const Row& row : table("L_MonsterList")) {
    types.insert(row[1]);
    farAway |= number(row[3]) > 600;
    EXPECT_LT(number(row[0]), 1000000);
  }
  EXPECT_EQ(types, (std::set<std::string>{"0", "1"}));
  EXPECT_TRUE(farAway);
}

TEST_F(SampleTables, TheShopOffersSomethingOnEachPage) {
  std::map<int, int> offered;
  for (const Row& row : table("L_PropertyInfo")) {
    // Column 11 tells whether a good is on sale, column 9 its page and column 7 its price.
    if (row[11] != "0") {
      ++offered[number(row[9])];
      EXPECT_GT(number(row[7]), 0) << row[0];
    }
    const std::vector<int> items = numbers(row[1], '|');
    EXPECT_TRUE(items.empty() || items[0] == int(items.size()) - 1) << row[0];
    // The thousands of the id give the kind: 25110 is of kind 25, which holds pairs of id and
    // amount; 27001 is of kind 27, where one more id stands before the pairs.
    const int itemClass = number(row[0]) / 1000;
    if (itemClass == 25) expectPairs({items.begin() + 1, items.end()}, row[0]);
    if (itemClass == 27) {
      EXPECT_TRUE(exists(items.at(1))) << row[0];
      expectPairs({items.begin() + 2, items.end()}, row[0]);
    }
  }
  for (const int page : {0, 1, 3, 4}) EXPECT_GT(offered[page], 0) << page;
  EXPECT_GT(offered[0], 6);

  const std::set<int> goods = idsOf("L_PropertyInfo"), gems = idsOf("L_GemInfo"),
                      equipment = idsOf("L_EquipmentInfo");
  for (const int first : {20001, 20104, 20108, 22000, 24101, 24105, 24109, 24112, 26101, 27001})
    for (int id = first; id < first + 3; ++id) EXPECT_TRUE(goods.count(id)) << id;
  for (const int id : {20102, 20103, 22101, 22107, 22108, 23105, 24119, 26005, 26010})
    EXPECT_TRUE(goods.count(id)) << id;
  // Type and level are built into the id: type 2 at level 3 is 21023.
  for (int type = 1; type <= 4; ++type)
    for (int level = 1; level <= 7; ++level) EXPECT_TRUE(gems.count(21000 + 10 * type + level));
  for (int slot = 1; slot <= 7; ++slot) EXPECT_TRUE(equipment.count(60001 + 1000 * slot)) << slot;
  for (int weapon = 0; weapon <= 4; ++weapon) EXPECT_TRUE(equipment.count(87001 + 100 * weapon)) << weapon;

  std::set<std::pair<int, int>> strengthening;
  for (const Row& row : table("L_IntensifyObj")) {
    strengthening.insert({number(row[0]), number(row[1])});
    const std::vector<int> materials = numbers(row[4]);
    EXPECT_EQ(materials.at(0), int(materials.size()) - 1);
    if (row[0] != "0") expectPairs({materials.begin() + 1, materials.end()}, "strengthening");
  }
  EXPECT_EQ(strengthening.size(), 33u);
}

TEST_F(SampleTables, PrizesExistAndQuestsHaveTheirTexts) {
  const Ref<Dictionary> texts = plist("Quest");
  const struct {
    const char *name, *kind;
    // The columns of the targets and the prizes. A 0 in targets means there are none, as column 0
    // holds the id.
    size_t targets, prizes;
    std::vector<const char*> needed;
  } quests[] = {
      {"L_Task", "Quest", 4, 5, {"Desc", "ShortName", "Guide"}},
      {"L_EventTask", "Event", 4, 5, {"Desc", "Time", "ShortName", "Rule"}},
      {"L_MonarchTask",
       "Monarch",
       0,
       6,
       {"Desc", "Action", "Time", "CD", "Name", "Level", "Detail", "Prize"}},
  };
  std::set<int> kinds;
  for (const auto& [name, kind, targets, prizes, needed] : quests) {
    // Called for its check on duplicate ids; the result is not needed.
    idsOf(name);
    for (const Row& row : table(name)) {
      const std::string where = std::string(name) + " " + row[0];
      EXPECT_LE(row[1].size(), 89u) << where;
      expectPrizes(row[prizes], where);
      const Dictionary* entry = texts->dictionary(kind)->dictionary(row[0]);
      ASSERT_TRUE(entry) << where;
      for (const char* key : needed) EXPECT_FALSE(entry->text(key).empty()) << where << " " << key;
      if (!targets) continue;
      const std::vector<std::string> items = SplitString(row[targets], ',');
      for (const std::string& item : items) {
        const std::vector<int> target = numbers(item, '=');
        ASSERT_EQ(target.size(), 4u) << where;
        kinds.insert(target[0]);
        EXPECT_TRUE(target[0] != 1 || exists(target[1])) << where;
        // A target is a kind, an id, one more number and the amount. Kind 2 asks for a building
        // level, kinds 3 and 7 for a number of buildings, and both must stay within the building
        // list's limits. The first half of each condition below keeps other ids away from at,
        // which would throw.
        const bool level = target[0] == 2, count = target[0] == 3 || target[0] == 7;
        EXPECT_TRUE(!level || target[3] <= buildings().top.at(target[1])) << where;
        EXPECT_TRUE(!count || target[3] <= buildings().count.at(target[1])) << where;
      }
      EXPECT_EQ(entry->dictionary("Target")->count(), items.size()) << where;
      std::string shown;
      for (size_t i = 0; i < entry->dictionary("Prize")->count(); ++i) {
        const Dictionary* prize = entry->dictionary("Prize")->dictionary(std::to_string(i));
        shown += "=" + prize->text("id") + "=" + prize->text("num") + ",";
      }
      std::string paid;
      // Cuts off the number before the first = sign, which the texts do not have: 1=5001=100
      // becomes =5001=100 and a comma. Compared as one string, the order of the prizes has to
      // agree as well.
      for (const std::string& item : SplitString(row[prizes], ',')) paid += item.substr(item.find('=')) + ",";
      EXPECT_EQ(shown, paid) << where;
    }
  }
  EXPECT_EQ(kinds, (std::set{0, 1, 2, 3, 4, 5, 6, 7, 8, 9}));

  for (const char* name : {"L_LevelAward", "L_RechargeAward"}) {
    const Rows rows = table(name);
    expectSteps(rows, 1, name);
    expectRising(rows, 1, name);
    for (const Row& row : rows) expectPairs(numbers(row[2]), name);
  }
}

TEST_F(SampleTables, VipLevelsAndGiftsAgreeWithTheirTexts) {
  const Rows levels = table("L_VIPData"), gifts = table("L_VIPGift");
  expectSteps(levels, 1, "VIP");
  expectSteps(gifts, 25110, "VIP gift");
  ASSERT_TRUE(levels.size() == 6 && gifts.size() == 6);
  expectRising(levels, 1, "VIP");
  const Ref<Dictionary> shown = plist("vipLevels");
  for (int i = 0; i < 6; ++i) {
    EXPECT_EQ(levels[i][1], gifts[i][1]);
    EXPECT_EQ(levels[i][1], shown->dictionary("0")->dictionary("Values")->text(std::to_string(i)));
    expectPrizes(gifts[i][4], "VIP gift");
  }
  for (size_t row = 0; row < shown->count(); ++row)
    EXPECT_EQ(shown->dictionary(std::to_string(row))->dictionary("Values")->count(), 6u);

  // The way to a stronger monster stays the longer one.
  std::map<std::string, int> last;
  for (const Row& row : table("L_MonsterList")) {
    // Measured with column 8 of the highest VIP level. The exchange keeps the last time for each
    // monster type and starts from 0.
    const int seconds = MarchRules::withVip(number(row[3]), number(levels.back()[8]));
    EXPECT_GT(seconds, std::exchange(last[row[1]], seconds)) << row[0];
  }
}

TEST_F(SampleTables, AlliancesCanGrowAndDraw) {
  const Row founding = table("L_AllianceInitData").back();
  const Rows levels = table("L_AllianceLevelData");
  expectSteps(levels, 1, "alliance");
  EXPECT_EQ(number(founding[6]), int(levels.size()));
  EXPECT_LE(number(founding[7]), kStoreWithoutWarehouse);
  EXPECT_GT(number(founding[8]), 0);
  for (const size_t column : {1, 2, 5, 6, 7, 10}) expectRising(levels, column, "alliance");
  for (const Row& row : levels) EXPECT_TRUE(exists(number(row[4]))) << row[4];

  EXPECT_EQ(table("L_AllianceDrawConsume")[0][0], "1");
  std::set<int> gems, others;
  for (const Row& row : table("L_AllianceDrawPrize")) {
    expectPrizes(row[1], "lottery");
    const int id = numbers(row[1], '=')[1];
    // Only rows marked 1 in column 3 count here, and the sets count different ids, not rows. A gem
    // is known by the thousands of its id, 21.
    if (row[3] == "1") (id / 1000 == 21 ? gems : others).insert(id);
  }
  EXPECT_GE(others.size(), 9u);
  EXPECT_GE(gems.size(), 2u);
}

// Everything has a price in diamonds, and diamonds buy gold.
TEST_F(SampleTables, TheLotteryGivesLessThanItCosts) {
  // Ids 5001 and 5002 are the measure, at 1 each; the other prices are brought to the same scale.
  std::map<int, double> prices = {{5001, 1}, {5002, 1}};
  const Rows goods = table("L_PropertyInfo");
  const Row pack = *std::ranges::find_if(goods, [](const Row& row) { return row[0] == "20105"; });
  // The amount in the pack divided by its price in diamonds: 1000 for 5 diamonds would make a
  // diamond worth 200.
  const double diamond = prices[5006] = double(number(pack[2])) / number(pack[7]);
  for (const Row& row : goods) prices[number(row[0])] = number(row[7]) * diamond;
  for (const Row& row : table("L_GemInfo")) prices[number(row[0])] = number(row[3]) * diamond;
  for (const Row& row : table("L_EquipmentInfo")) prices[number(row[0])] = number(row[7]);

  double chances = 0, value = 0;
  for (const Row& row : table("L_AllianceDrawPrize")) {
    const std::vector<int> prize = numbers(row[1], '=');
    chances += std::stod(row[2]);
    // Adds up the mean gain of one draw: a chance of 0.1 for 5 pieces at 200 adds 100. A prize
    // without a price throws at the lookup.
    value += std::stod(row[2]) * prize[2] * prices.at(prize[1]);
  }
  EXPECT_NEAR(chances, 1, 0.001);
  EXPECT_LT(value, number(table("L_AllianceDrawConsume")[0][1]) * number(table("L_AllianceInitData")[0][8]));
}

TEST_F(SampleTables, EquipmentIsOfferedAtEachLordLevel) {
  for (int level = 1; level <= int(table("L_PeopleInitData").size()); ++level) {
    std::set<char> qualities;
    // The first digit of an id tells the two sorts apart; for lord level 25 the pieces from level
    // 16 to 34 count.
    for (const Row& row : table("L_EquipmentInfo"))
      if (std::abs(number(row[1]) - level) < 10) qualities.insert(row[0][0]);
    EXPECT_TRUE(qualities.count('6') && qualities.count('7')) << level;
  }
}

TEST_F(SampleTables, EverythingHasAName) {
  expectNamed(idsOf("L_PropertyInfo"), "Tools");
  expectNamed(idsOf("L_GemInfo"), "Tools");
  expectNamed(idsOf("L_EquipmentInfo"), "EquipDescribe");
  expectNamed(idsOf("L_MonsterList"), "Monster");
  expectNamed(idsOf("L_CountryClass"), "Country");
  expectNamed({5001, 5002, 5006, 5212, 5303, 5304, 5305, 5306, 5307, 5101, 5102, 5103, 5104, 5105, 5106, 5108,
               5109, 5110},
              "GameIDName");
  expectNamed(idsOf("L_BuildList"), "GameIDName");
  for (const char* defence : {"5108", "5109", "5110"}) {
    // There must be exactly one %d and no further percent sign, which leaves room for one number
    // and nothing else.
    const std::string text = plist("GameIDName")->dictionary(defence)->text("Describe");
    EXPECT_TRUE(occurrences(text, "%d") == 1 && occurrences(text, "%") == 1) << text;
  }
  // The scouting report is read back by these.
  const char* const grades[] = {"中级", "高级", "特级"};
  for (int id = 24105; id <= 24108; ++id) {
    const std::string name = plist("Tools")->dictionary(std::to_string(id))->text("Name");
    // 24106 to 24108 each begin with their own grade and with no other, and 24105 begins with
    // none.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(name.starts_with(grades[i]), id == 24106 + i) << name;
  }
}

TEST_F(SampleTables, MessagesHaveAPlaceForEachField) {
  const Ref<Dictionary> mail = plist("Mail"), chat = plist("Chat");
  const std::map<const char*, std::pair<int, int>> mails = {
      {"100", {1, 1}}, {"101", {1, 1}}, {"102", {1, 3}}, {"130", {2, 3}}, {"200", {0, 3}},
      {"201", {0, 3}}, {"202", {2, 2}}, {"203", {2, 2}}, {"204", {2, 3}}, {"205", {1, 3}},
      {"206", {1, 3}}, {"207", {1, 2}}, {"208", {2, 3}}, {"209", {2, 3}}, {"400", {1, 1}}};
  for (const auto& [type, fields] : mails) {
    const Dictionary* entry = mail->dictionary(type);
    ASSERT_TRUE(entry) << type;
    EXPECT_EQ(occurrences(entry->text("Title"), "%s"), fields.first) << type;
    EXPECT_EQ(occurrences(entry->text("Content"), "%s"), fields.second) << type;
  }
  const std::string report = mail->dictionary("206")->text("Content");
  const size_t colon = report.find(':');
  EXPECT_EQ(occurrences(report, ":"), 1);
  // Also fails when the words are missing, because find then gives npos, which is above any place
  // in the text.
  EXPECT_LT(report.find("使用%s"), colon);
  // Past spaces and line breaks the last %s must follow the colon directly, so its value can be
  // found again by the colon.
  EXPECT_EQ(report.find_first_not_of(" \n", colon + 1), report.rfind("%s"));
  for (const auto& [type, fields] :
       std::map<const char*, int>{{"102", 8}, {"103", 9}, {"106", 1}, {"111", 4}})
    EXPECT_EQ(occurrences(chat->dictionary(type)->text("content"), "%s"), fields) << type;
  for (const char* step : {"0", "44", "50", "55"}) EXPECT_TRUE(plist("Guide")->dictionary(step)) << step;
  EXPECT_GT(plist("DayTips")->array("0")->count(), 0u);
  for (const char* store : {"0", "100", "102", "103", "107"})
    EXPECT_TRUE(plist("LoginType")->dictionary(store));
  EXPECT_GE(plist("LoginType")->dictionary("102")->count(), 2u);
}
