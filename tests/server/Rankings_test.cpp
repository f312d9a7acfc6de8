#include "server/Rankings.h"

#include <nlohmann/json.hpp>

#include "server/World.h"
#include "tests/server/ServerTest.h"

using server::Rankings;
using server::World;

namespace {

enum { Lords, Cities, Alliances, Battles, Magicka, Gold };

struct RankingsTest : ServerTest {
  void SetUp() override {
    start();
    server->game().use([this](World& it) { world = it; });
    world.change(R"({"players": {
      "1000001": {"name": "Ann \"<b>Found</b>\"", "lord": {"5301": 9, "5303": 5}, "city": {"5002": 3000000000}},
      "1000002": {"name": "Bo", "lord": {"5301": 12}, "battles": {"attacks": 2, "won": 1, "lost": 1}},
      "1000003": {"name": "Cid", "lord": {"5301": 9, "5303": 6}, "battles": {"defences": 1, "won": 1}},
      "1000004": {"lord": {"5301": 30}}},
      "alliances": {"3": {"name": "Small", "president": 1000001},
                    "4": {"name": "Large", "level": 2, "president": 1000002, "members": [1000003]}}})");
  }
  nlohmann::json page(int board, int player = 0, int page = 1) {
    return nlohmann::json::parse(rankings.page(world, board, page, player));
  }
  std::string names(int board, const char* name = "Nickname") {
    std::string names;
    const auto rows = page(board)["data"];
    for (const auto& row : rows) names += row[name].get<std::string>().substr(0, 3) + " ";
    return names;
  }

  World world;
  Rankings rankings;
};

}  // namespace

TEST_F(RankingsTest, TheStrongestIsFirst) {
  EXPECT_EQ(names(Lords), "Bo Cid Ann ") << "who has no role yet isn't on it";
  EXPECT_EQ(names(Gold).substr(0, 3), "Ann");
  EXPECT_EQ(names(Battles), "Bo Cid ") << "who has fought nobody isn't on it";
  EXPECT_EQ(names(Alliances, "Name"), "Lar Sma ");

  EXPECT_EQ(page(Lords, 1000001)["pm"], "3");
  EXPECT_EQ(page(Battles, 1000001)["pm"], "0");
  EXPECT_EQ(page(Alliances, 1000003)["pm"], "1") << "his alliance's";

  const auto ann = page(Gold)["data"][0];
  EXPECT_EQ(ann["Nickname"], "Ann \"<b>Found</b>\"");
  EXPECT_EQ(ann["Gold"], 3000000000);
  const auto bo = page(Battles)["data"][0];
  EXPECT_EQ(bo["score"], 4);
  EXPECT_EQ(bo["AllianceName"], "Large");
  EXPECT_EQ(page(Alliances)["data"][0]["MemberNum"], 1) << "without the president";
}

TEST_F(RankingsTest, ABoardHoldsForAMinute) {
  const long reckoned = page(Lords)["refreshtime"];
  world.players[1000001].lord[5301] = 13;
  EXPECT_EQ(names(Lords), "Bo Cid Ann ");
  world.skipped += 60;
  EXPECT_EQ(names(Lords), "Ann Bo Cid ");
  EXPECT_GE(page(Lords)["refreshtime"], reckoned + 60);
}

TEST_F(RankingsTest, EachPageHasEightRows) {
  start({}, true);
  server->game().use([this](World& it) { world = it; });
  const int count = page(Lords)["count"], players = int(world.players.size());
  EXPECT_EQ(count, (players + 7) / 8);
  EXPECT_EQ(page(Lords, 0, 2)["data"].size(), 8u);
  EXPECT_EQ(int(page(Lords, 0, count)["data"].size()), players - 8 * (count - 1));
  for (const int beyond : {count + 1, INT_MAX}) EXPECT_EQ(page(Lords, 0, beyond)["data"].size(), 0u);
  EXPECT_EQ(page(Lords, 0, -5), page(Lords));
}
