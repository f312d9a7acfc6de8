#include <gmock/gmock.h>

#include "GameClass/DefineModule/Property.h"
#include "ServerTest.h"
#include "server/WorldMap.h"

using namespace server;
using testing::ElementsAre;

namespace {

struct Inhabited : ServerTest {
  Inhabited() { start({}, true); }
};

/// Two players who have their roles and places.
struct NeighboursTest : Inhabited {
  NeighboursTest() {
    play(ann, "Ann");
    play(bo, "Bo");
  }
  static void play(TestClient& client, const char* name) {
    client.enter();
    client.tell(0x1012, 3, name, u8(1), u8(3));
    EXPECT_EQ(hear(client, 0x1012, 4).ReadByte(), 1);
  }
  /// Passes over what else the server tells.
  static CommandMessage hear(TestClient& client, int group, int action) {
    for (;;) {
      CommandMessage message = client.next();
      if (message.Cmd() == group && message.Action() == action) return message;
    }
  }
  template <class... Fields>
  static CommandMessage ask(TestClient& client, u16 group, u16 action, const Fields&... fields) {
    client.tell(group, action, fields...);
    return hear(client, group, action + 1);
  }
  template <class Use>
  auto world(Use use) {
    return server->game().use(use);
  }
  template <class Use>
  auto player(const TestClient& client, Use use) {
    return world([&](World& world) { return use(*world.player(client.player)); });
  }

  TestClient ann = client(), bo = client();
};

// The map

using Cell = std::pair<int, int>;

struct MapTest : NeighboursTest {
  static Cell readCell(CommandMessage& answer) {
    const int x = answer.ReadShort();
    return {x, answer.ReadShort()};
  }
  Cell cellOf(const TestClient& client) {
    return player(client, [](Player& player) { return Cell(player.x, player.y); });
  }
  /// As the server tells everybody; (−9, −9) when it refuses.
  Cell find(int id) {
    CommandMessage answer = ask(ann, 0x1011, 16, id);
    return answer.ReadByte() == 1 ? readCell(answer) : Cell(-9, -9);
  }
  int move(int x, int y) { return ask(ann, 0x1011, 3, i16(x), i16(y)).ReadByte(); }
};

}  // namespace

TEST_F(MapTest, EachPlayerIsInHisBlock) {
  size_t players = 0;
  for (int column = 0; column < 30; ++column) {
    for (int row = 0; row < 30; ++row) {
      CommandMessage answer = ask(ann, 0x1011, 7, i16(column), i16(row));
      const int count = answer.ReadInt();
      if (count == 0) {
        EXPECT_EQ(readCell(answer), Cell(column, row));
      }
      for (int i = 0; i < count; ++i, ++players) {
        const int id = answer.ReadInt();
        const Cell cell = readCell(answer);
        EXPECT_EQ(Cell(cell.first / 10, cell.second / 10), Cell(column, row));
        EXPECT_EQ(world([id](World& world) { return world.player(id)->x; }), cell.first);
      }
      EXPECT_EQ(answer.BytesLeft(), 0);
    }
  }
  EXPECT_EQ(players, world([](World& world) { return world.players.size(); }));
  EXPECT_EQ(ask(ann, 0x1011, 7, i16(-5), i16(INT16_MAX)).ReadInt(), 0);
}

TEST_F(MapTest, ACityMovesToAFreeCellForAnItem) {
  const Cell before = cellOf(ann), taken = cellOf(bo);
  EXPECT_EQ(move(0, 0), 0) << "she has no item for it";
  player(ann, [](Player& player) { player.goods[24103] = 2; });
  for (const auto& [x, y] : {taken, Cell(-5, 3), Cell(300, 3), Cell(3, INT16_MAX)}) EXPECT_EQ(move(x, y), 0);
  EXPECT_EQ(cellOf(ann), before);
  EXPECT_EQ(player(ann, [](Player& player) { return player.goods[24103]; }), 2);

  CommandMessage free = ask(ann, 0x1011, 1);
  EXPECT_EQ(free.ReadByte(), 1);
  const auto [x, y] = readCell(free);
  EXPECT_EQ(move(x, y), 1);
  EXPECT_EQ(move(299, 299), 1);
  EXPECT_EQ(find(ann.player), Cell(299, 299));
  EXPECT_EQ(player(ann, [](Player& player) { return player.goods.count(24103); }), 0u);
}

TEST_F(MapTest, APlayerIsFoundUnlessHeIsAnExile) {
  EXPECT_EQ(find(bo.player), cellOf(bo));
  player(bo, [](Player& player) { exile(player); });
  EXPECT_EQ(find(bo.player), Cell(-1, -1));
  EXPECT_EQ(find(5), Cell(-9, -9));
  EXPECT_EQ(ask(bo, 0x1011, 16).ReadByte(), 0) << "no id";
}

// Friends

namespace {

struct FriendsTest : NeighboursTest {
  /// An answer to a request that begins with the sender's id: 0, or the error.
  template <class... Fields>
  static int code(TestClient& client, u16 action, const Fields&... fields) {
    CommandMessage answer = ask(client, 0x1006, action, client.player, fields...);
    return answer.ReadByte() == 1 ? 0 : answer.ReadByte();
  }
  static std::vector<int> readPlayers(CommandMessage message) {
    EXPECT_EQ(message.ReadByte(), 1);
    std::vector<int> players(message.ReadUShort());
    for (int& id : players) id = message.ReadInt();
    EXPECT_TRUE(message.CheckError() == 0 && message.BytesLeft() == 0);
    return players;
  }
  static std::vector<int> friends(TestClient& client) {
    return readPlayers(ask(client, 0x1006, 1, client.player, 0, 100));
  }
};

}  // namespace

TEST_F(FriendsTest, BothHaveToAgreeAndBothHear) {
  EXPECT_EQ(code(ann, 3, bo.player), 0);
  EXPECT_EQ(code(ann, 3, bo.player), 8) << "asked already";
  player(bo, [&](Player& player) {
    EXPECT_EQ(player.mails.back().type, 101);
    EXPECT_EQ(player.mails.back().title, std::to_string(ann.player));
  });
  EXPECT_EQ(code(ann, 15, bo.player, u8(1)), 10) << "nobody answers for another";
  EXPECT_EQ(code(bo, 15, ann.player, u8(0)), 0);
  EXPECT_THAT(friends(ann), ElementsAre());
  EXPECT_EQ(code(bo, 15, ann.player, u8(1)), 10) << "the answer is given";
  EXPECT_EQ(code(bo, 15, ann.player, u8(0)), 0) << "what isn't open can be refused";

  EXPECT_EQ(code(ann, 3, bo.player), 0);
  EXPECT_EQ(code(bo, 15, ann.player, u8(1)), 0);
  EXPECT_THAT(readPlayers(hear(ann, 0x1006, 2)), ElementsAre(bo.player));
  EXPECT_THAT(friends(bo), ElementsAre(ann.player));
  EXPECT_EQ(code(ann, 3, bo.player), 7) << "friends already";
  world([](World& world) { world = World::read(world.write()); });
  EXPECT_EQ(code(bo, 7, ann.player), 0);
  EXPECT_THAT(readPlayers(hear(ann, 0x1006, 2)), ElementsAre());
  EXPECT_EQ(code(bo, 7, ann.player), 10);
}

TEST_F(FriendsTest, ARequestMayBeRepeatedWhenItsMailIsGoneAndTwoMayAskEachOther) {
  EXPECT_EQ(code(ann, 3, bo.player), 0);
  player(bo, [](Player& player) { player.mails.clear(); });
  EXPECT_EQ(code(ann, 3, bo.player), 0);
  EXPECT_EQ(code(ann, 3, bo.player), 8);
  EXPECT_EQ(code(bo, 3, ann.player), 0);
  EXPECT_EQ(code(bo, 15, ann.player, u8(1)), 0);
  EXPECT_EQ(code(ann, 15, bo.player, u8(1)), 0) << "friends already";
  EXPECT_THAT(friends(ann), ElementsAre(bo.player));
}

TEST_F(FriendsTest, InhabitantsAcceptAtOnceAndTheNearestAreProposed) {
  const std::vector<int> neighbours = readPlayers(ask(ann, 0x1006, 11, ann.player, 20));
  ASSERT_EQ(neighbours.size(), 20u);
  const int neighbour = neighbours[0] == bo.player ? neighbours[1] : neighbours[0];
  EXPECT_EQ(code(ann, 3, neighbour), 0);
  EXPECT_THAT(readPlayers(hear(ann, 0x1006, 2)), ElementsAre(neighbour));
  EXPECT_THAT(readPlayers(ask(ann, 0x1006, 11, ann.player, 20)), testing::Not(testing::Contains(neighbour)));
  for (const int count : {0, -1, INT32_MIN}) readPlayers(ask(ann, 0x1006, 11, ann.player, count));

  EXPECT_EQ(code(ann, 3, ann.player), 4);
  EXPECT_EQ(code(ann, 3, 14001), 3);
  player(ann, [](Player& player) {
    for (int id = 1; player.friends.players.size() < 100; ++id) player.friends.players.insert(id);
  });
  EXPECT_EQ(code(ann, 3, bo.player), 5);
  EXPECT_EQ(friends(ann).size(), 100u);
}

// Scouts

namespace {

struct ScoutTest : NeighboursTest {
  /// Whether the scout brought a report.
  bool scout(int item, int target) {
    const int self = ann.player;
    ann.player = target;  // the header names whom it's about
    ann.tell(0x1010, 11, self, i16(item));
    ann.player = self;
    return hear(ann, 0x1010, 11).BytesLeft() == 0;
  }
  int scouts(int item) {
    return player(ann, [item](Player& player) { return player.goods.get(item); });
  }
};

}  // namespace

TEST_F(ScoutTest, TellsWhatHisPriceIsWorth) {
  player(bo, [](Player& player) {
    player.research = {{5101, 2}};
    player.troops = {{5101, {300, 120}}, {5103, {9, 0}}};
    player.city[Property::Traps] = 7;
  });
  player(ann, [](Player& player) { player.goods = {{24105, 1}, {24106, 1}, {24107, 1}, {24108, 1}}; });
  const std::pair<int, const char*> reports[] = {
      {24105, "1"},
      {24106, "6,120,0,0,0,0,0"},
      {24107, "6,120,0,0,0,0,0,3,7,0,0"},
      {24108, "3,7,0,0,6,2,0,0,0,0,0,120,0,0,0,0,0,178,0,0,0,0,0,327,0,0,0,0,0,0,1"},
  };
  for (const auto& [item, report] : reports) {
    EXPECT_EQ(ask(ann, 0x1010, 9, i16(item)).ReadByte(), 1);
    EXPECT_EQ(scouts(item), 1) << "so far nobody was sent out";
    EXPECT_TRUE(scout(item, bo.player));
    EXPECT_EQ(scouts(item), 0);
    const std::string id = std::to_string(item), target = std::to_string(bo.player) + "," + id;
    player(ann, [&, report = report](Player& player) {
      EXPECT_EQ(player.mails.back().type, 206);
      EXPECT_EQ(player.mails.back().title, target);
      EXPECT_EQ(player.mails.back().text, target + "," + report);
    });
    player(bo, [&](Player& player) {
      EXPECT_EQ(player.mails.back().type, 207);
      EXPECT_EQ(player.mails.back().text, std::to_string(ann.player) + "," + id);
    });
  }
  EXPECT_FALSE(scout(24105, bo.player)) << "she has none left";
  EXPECT_EQ(ask(ann, 0x1010, 9, i16(24105)).ReadByte(), 0);
}

TEST_F(ScoutTest, WhoFindsNoCityIsNotTaken) {
  player(ann, [](Player& player) { player.goods = {{24105, 1}, {24103, 1}}; });
  EXPECT_FALSE(scout(24103, bo.player)) << "no scout";
  EXPECT_FALSE(scout(24105, ann.player));
  EXPECT_FALSE(scout(24105, 14001));
  player(bo, [](Player& player) { exile(player); });
  EXPECT_FALSE(scout(24105, bo.player));
  EXPECT_EQ(scouts(24105), 1);
  const auto countScouts = [](Player& player) { return std::ranges::count(player.mails, 207, &Mail::type); };
  EXPECT_EQ(player(bo, countScouts), 0);
}

// The world

TEST_F(Inhabited, TheyReplaceTheOpponentsOfAnOlderWorld) {
  World world = World::read(R"({
    "players": {
      "900001": {"opponent": {"turn": 1}, "name": "阿烈", "x": 150, "y": 150},
      "1000001": {"accounts": [{"type": 0}], "name": "苍龙", "x": 151, "y": 150, "goods": {"20102": 7},
        "marches": {"out": [{"type": 1, "target": 900001, "begin": 1, "seconds": 9, "troops": {"5101": 30}}],
                    "guests": [900001]},
        "wars": {"declared": {"900001": 5}, "challengers": [900001], "enemies": {"900001": 2},
                 "bookmarks": [900001]}}},
    "alliances": {"1": {"name": "北境联盟", "president": 900001}},
    "newPlayer": {"lord": {"5301": 1}, "city": {"5010": 1, "5204": 20000}}
  })");
  populate(world);
  EXPECT_EQ(world.players.size(), 66u);
  EXPECT_GE(world.players.begin()->first, World::kFirstPlayer);
  const Player& own = *world.player(1000001);
  EXPECT_EQ(own.goods.get(20102), 7);
  EXPECT_TRUE(own.wars.declared.empty() && own.wars.challengers.empty() && own.wars.enemies.empty() &&
              own.wars.bookmarks.empty() && own.marches.guests.empty());
  std::set<std::string> names;
  std::set<std::pair<int, int>> cells;
  for (const auto& [id, player] : world.players) {
    names.insert(player.name);
    cells.emplace(player.x, player.y);
  }
  EXPECT_EQ(names.size(), 66u);
  EXPECT_EQ(cells.size(), 66u);
  for (const auto& [id, alliance] : world.alliances) EXPECT_TRUE(world.player(alliance.president));

  populate(world);
  EXPECT_EQ(world.players.size(), 66u) << "they move in once";
  server = std::make_unique<StandIn>(std::move(world));
  server->game().use([](World& world) { world.skipped += 60; });
  server->game().use([](World& world) {
    EXPECT_EQ(world.player(1000001)->troops[5101].home, 30) << "his army has found nobody";
  });
}
