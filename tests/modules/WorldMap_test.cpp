/*
 * Sends replies of command 0x1011 and checks the grid of castles against the players' own records.
 * A place names a player and a cell; cells run from 0 to 299, and ten by ten of them make a block,
 * so cell (123, 45) lies in block (12, 4). The grid and the records have to agree after each move,
 * which is why the tests look at both.
 */
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapDataManage.h"
#include "tests/modules/GameModules.h"

using namespace server;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct WorldMap : GameModules {
  using Places = List<i32, std::tuple<i32, i16, i16>>;

  WorldMap() {
    // Players 501 and 502 need a record before a place can be written into it; 999 is left out on
    // purpose. Player 500 is the one whom ResetPlayerPosition moves.
    for (const int id : {500, 501, 502}) playerData<GamePlayerInfoManage>()->AddPlayInfo({.playerId = id});
  }
  static WorldMapDataManage& grid() { return *playerData<WorldMapDataManage>(); }
  static std::pair<int, int> cellOf(int player) {
    const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player);
    return {info->cellX, info->cellY};
  }
};

}  // namespace

TEST_F(WorldMap, WhatWasHeardLastHolds) {
  const Places first{{501, i16(123), i16(45)}, {502, i16(129), i16(49)}};
  // Two places are announced but the second lacks its last coordinate, and the next reply has an
  // empty list with half a block behind it. Neither may mark block (12, 4) as requested.
  answer(0x1011, 8, i32(2), 501, i16(123), i16(45), 502, i16(129));
  answer(0x1011, 8, i32(0), i16(12));
  EXPECT_FALSE(grid().IsBlockRequested(12, 4)) << "an answer that ends early";
  answer(0x1011, 8, first);
  EXPECT_TRUE(grid().IsBlockRequested(12, 4));
  EXPECT_THAT(grid().GetBlockPlayers(12, 4), ElementsAre(501, 502));

  answer(0x1011, 8, Places{{501, i16(0), i16(299)}, {999, i16(1), i16(299)}});
  EXPECT_THAT(grid().GetBlockPlayers(12, 4), ElementsAre(502)) << "a player has one castle";
  EXPECT_EQ(grid().GetGridPlayerID(0, 299), 501);
  EXPECT_EQ(cellOf(501), std::pair(0, 299));
  EXPECT_FALSE(playerData<GamePlayerInfoManage>()->GetPlayInfo(999)) << "a place alone is no record";

  // Cell (0, 299) changes hands, so 501 loses it in the grid and in his record, where -1 stands
  // for an unknown place.
  answer(0x1011, 8, Places{{502, i16(0), i16(299)}});
  EXPECT_EQ(grid().GetGridPlayerID(0, 299), 502);
  EXPECT_EQ(cellOf(501), std::pair(-1, -1)) << "until his record tells where he went";
  // An empty list has no place that tells the block, so the block's own coordinates follow: (0,
  // 29) holds cell (0, 299) and is cleared.
  answer(0x1011, 8, i32(0), i16(0), i16(29));
  EXPECT_THAT(grid().GetBlockPlayers(0, 29), IsEmpty());
}

TEST_F(WorldMap, PlacesOutsideTheWorldAreNoPlaces) {
  // Coordinates outside the world and the player id 0 are refused, and so are counts that the body
  // can't fulfil or that are negative.
  answer(0x1011, 8, Places{{501, i16(-5), i16(3)}, {502, i16(32767), i16(-32768)}, {0, i16(1), i16(1)}});
  answer(0x1011, 8, i32(INT32_MAX), 501, i16(1), i16(1));
  answer(0x1011, 8, i32(-7), i16(1), i16(1));
  answer(0x1011, 8, i32(0), i16(-1), i16(32767));
  EXPECT_FALSE(grid().IsBlockRequested(0, 0));
  EXPECT_EQ(grid().GetGridPlayerID(1, 1), 0);
  EXPECT_EQ(grid().GetGridPlayerID(300, -1), 0);
  EXPECT_FALSE(grid().IsBlockRequested(30, 0));
}

TEST_F(WorldMap, ARelocationCostsAnItemWhenItIsDone) {
  grid().ResetPlayerPosition(7, 8);
  for (const auto& [action, item] : {std::pair(4, 24103), std::pair(12, 24102)}) {
    bag().AddGood(item, 1);
    const auto unchanged = [item = item] {
      return cellOf(500) == std::pair(7, 8) && grid().GetGridPlayerID(7, 8) == 500 &&
             bag().GetGoodCount(item) == 1 && lord().GetModuleProperty(Property::MapX) == 7;
    };
    answerCut(unchanged, 0x1011, action, u8(1), i16(20), i16(30));
    answer(0x1011, action, u8(0));
    // Column 300 is one past the last, so even a reply that reports success must neither move the
    // castle nor take the item.
    answer(0x1011, action, u8(1), i16(300), i16(0));
    EXPECT_TRUE(unchanged()) << action;
    answer(0x1011, action, u8(1), i16(20), i16(30));
    EXPECT_EQ(cellOf(500), std::pair(20, 30));
    EXPECT_EQ(grid().GetGridPlayerID(7, 8), 0);
    EXPECT_EQ(lord().GetModuleProperty(Property::MapY), 30);
    EXPECT_EQ(bag().GetGoodCount(item), 0);
    // Puts the castle back to (7, 8), where the next round's unchanged expects it.
    grid().ResetPlayerPosition(7, 8);
  }
}
