/*
 * Plays the rules of alliances against a running server, with one client for each player. A test
 * sends a request, waits for the answer, whose action is the request's plus one, and compares the
 * reason of a refusal. It also looks into the server's world directly, to prepare gold, levels and
 * members, to move the time on, and to check what a request has left behind. Clients keep unread
 * messages in order, so the order in which a test listens matters as much as the order in which it
 * asks.
 */
#include <gmock/gmock.h>

#include "GameClass/Rules/Days.h"
#include "ServerTest.h"

using namespace server;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int kGroup = 0x100c;

struct AllianceTest : ServerTest {
  template <class Use>
  auto world(Use use) {
    // `auto` drops references, so callers get a copy. Changing what `alliance()` returns doesn't
    // reach the server; changes have to be made within `use`.
    return server->game().use(use);
  }
  void change(const std::string& text) {
    // Fields that the text doesn't name keep their value, so a test can set the gold alone.
    world([&](World& world) { world.change(text); });
  }
  void skip(int seconds) {
    // Moves the server's time on without waiting. Skips add up.
    world([&](World& world) { world.skipped += seconds; });
  }
  /// Somebody with a name, a lord of level 5 and 20000 gold.
  TestClient player(const std::string& name) {
    TestClient client = this->client();
    client.enter();
    // `text` opens the objects, the three last braces close them. 20000 gold pay for two
    // foundings.
    change(text(client) + R"("name": ")" + name +
           R"(", "lord": {"5301": 5}, "city": {"5002": 20000}, "effects": []}}})");
    return client;
  }
  static std::string text(const TestClient& client) {
    // Leaves three objects open: for player 12 it gives {"players": {"12": {. What is appended has
    // to close them after its own braces.
    return R"({"players": {")" + std::to_string(client.player) + R"(": {)";
  }
  static u32 id(const TestClient& client) { return u32(client.player); }

  /// The next message of this action; what else the server tells is passed over.
  static CommandMessage hear(TestClient& client, int action) {
    CommandMessage message;
    // Messages before the wanted one are lost for good. Whoever needs them has to hear them first
    // or read with `next`.
    do message = client.next();
    while (message.Cmd() != kGroup || message.Action() != action);
    return message;
  }
  /// 0, or why it was refused.
  template <class... Fields>
  static int refusal(TestClient& client, int action, const Fields&... fields) {
    client.tell(kGroup, u16(action), fields...);
    CommandMessage answer = hear(client, action + 1);
    // An answer is a 1, or another byte and then the reason. The reason is read only after a
    // refusal.
    return answer.ReadByte() == 1 ? 0 : answer.ReadByte();
  }
  /// Founds an alliance; its first has the id 1.
  static int found(TestClient& client, const std::string& name) {
    return refusal(client, 81, id(client), name);
  }
  static int apply(TestClient& client, u32 alliance = 1) {
    return refusal(client, 111, id(client), alliance);
  }
  /// A president's or manager's act on another.
  static int act(TestClient& client, int action, const TestClient& other, u32 alliance = 1) {
    // The fields are the one who acts, then the one acted on, then the alliance. Used below with
    // 85 to hand over the presidency, 87 to make a manager, 89 to demote, 91 to accept, 93 to
    // reject and 95 to expel.
    return refusal(client, action, id(client), id(other), alliance);
  }
  static int invite(TestClient& client, const TestClient& other) {
    // Names alliance 1 whoever asks; invitations to others are sent through `refusal`.
    return refusal(client, 115, id(other), u32(1));
  }
  Alliance alliance() {
    return world([](World& world) { return world.alliances.get(1); });
  }
  double gold(const TestClient& client) {
    return world([&](World& world) { return world.player(client.player)->city.get(Property::Gold); });
  }
  AllianceRules::Position position(const TestClient& client) { return alliance().positionOf(client.player); }
};

}  // namespace

TEST_F(AllianceTest, AFounderPaysOnceAndIsRefusedForEachReason) {
  TestClient founder = player("founder"), second = player("second");
  EXPECT_EQ(found(founder, "Lion"), AllianceRules::CantFound) << "too short";
  // Blank names, one of them in wide spaces, a space in front and a line break are refused.
  for (const char* name : {"       ", "\u3000\u3000\u3000", " Lions", "Lions\nTigers"})
    EXPECT_EQ(found(founder, name), AllianceRules::CantFound) << name;
  EXPECT_EQ(found(founder, std::string(25, 'x')), AllianceRules::CantFound);
  // From here one condition fails at a time: first the lord's level with enough gold, then the
  // gold, one short of 10000, with the level restored.
  change(text(founder) + R"("lord": {"5301": 4}}}})");
  EXPECT_EQ(found(founder, "Lions%d"), AllianceRules::CantFound);
  change(text(founder) + R"("lord": {"5301": 5}, "city": {"5002": 9999}}}})");
  EXPECT_EQ(found(founder, "Lions%d"), AllianceRules::CantFound);
  EXPECT_EQ(gold(founder), 9999);
  // Founding costs 10000, which leaves 500 of 10500. The refusals before have taken nothing.
  change(text(founder) + R"("city": {"5002": 10500}}}})");
  EXPECT_EQ(found(founder, "Lions%d"), 0);
  EXPECT_EQ(gold(founder), 500);
  EXPECT_EQ(found(founder, "Tigers"), AllianceRules::CantFound) << "he has one";
  EXPECT_EQ(found(second, "Lions%d"), AllianceRules::NameTaken);
  EXPECT_EQ(apply(second), 0);
  EXPECT_EQ(found(second, "Tigers"), AllianceRules::CantFound) << "he has applied";

  CommandMessage record = second.ask(0x1012, 20, List<i32, i32>{founder.player});
  // The braces make the reads run from left to right. With parentheses their order would be open
  // and the fields could be mixed up.
  EXPECT_EQ((std::tuple{record.ReadInt(), record.ReadInt(), record.ReadString()}),
            std::tuple(1, founder.player, std::string("founder")));
  record.ReadUByte();
  // The percent sign has to come back as it was sent, not be taken for a format.
  EXPECT_EQ(record.ReadString(), "Lions%d");
}

TEST_F(AllianceTest, APlayerHasOneApplicationOrOneInvitation) {
  TestClient founder = player("founder"), other = player("other"), third = player("third");
  ASSERT_EQ(found(founder, "Lions!"), 0);
  ASSERT_EQ(found(third, "Tigers"), 0);
  // There is no alliance 7, which is answered like one that was dissolved.
  EXPECT_EQ(apply(other, 7), AllianceRules::Dissolved);
  EXPECT_EQ(apply(other), 0);
  EXPECT_EQ(apply(other, 2), AllianceRules::NotAllowed);
  EXPECT_EQ(invite(founder, other), AllianceRules::HasApplied);
  EXPECT_EQ(act(founder, 93, other), 0);
  // A repeated rejection succeeds, so a client that asks twice gets no error.
  EXPECT_EQ(act(founder, 93, other), 0) << "rejected already";
  EXPECT_EQ(invite(founder, other), 0);
  EXPECT_EQ(invite(founder, other), AllianceRules::IsInvited);
  EXPECT_EQ(invite(founder, third), AllianceRules::HasAlliance);
  // An open invitation blocks applications, even to another alliance.
  EXPECT_EQ(apply(other, 2), AllianceRules::NotAllowed);
  CommandMessage invitedBy = other.ask(kGroup, 21, id(other));
  EXPECT_EQ((std::tuple{invitedBy.ReadByte(), invitedBy.ReadInt(), invitedBy.ReadInt()}),
            std::tuple(1, other.player, 1));
  // 99 declines an invitation, 97 accepts it. Once declined it can't be accepted any more.
  EXPECT_EQ(refusal(other, 99, id(other), u32(1)), 0);
  EXPECT_EQ(refusal(other, 99, id(other), u32(1)), 0) << "gone already";
  EXPECT_EQ(refusal(other, 97, id(other), u32(1)), AllianceRules::NotAllowed);
}

TEST_F(AllianceTest, TheLastPlaceGoesToWhoComesFirst) {
  TestClient founder = player("founder"), invited = player("invited"), applicant = player("applicant");
  ASSERT_EQ(found(founder, "Lions!"), 0);
  ASSERT_EQ(invite(founder, invited), 0);
  ASSERT_EQ(apply(applicant), 0);
  // The founder and these 18 make 19, so one of the 20 places is left. The ids from 900 on are
  // only entries in the list, no clients.
  world([](World& world) {
    for (int i = 0; i < 18; ++i) world.alliances[1].members.push_back(900 + i);
  });
  // The applicant takes the twentieth place, though the invitation was sent before he applied.
  EXPECT_EQ(act(founder, 91, applicant), 0);
  EXPECT_EQ(refusal(invited, 97, id(invited), u32(1)), AllianceRules::IsFull);
  EXPECT_THAT(alliance().invited, ElementsAre(invited.player)) << "he keeps the invitation";
  // One member fewer makes room, and the invitation that was kept can now be accepted. Accepting
  // uses it up.
  world([](World& world) { world.alliances[1].members.erase(world.alliances[1].members.begin()); });
  EXPECT_EQ(refusal(invited, 97, id(invited), u32(1)), 0);
  EXPECT_THAT(alliance().invited, IsEmpty());
}

TEST_F(AllianceTest, EachPositionHasItsRights) {
  TestClient president = player("president"), manager = player("manager"), member = player("member");
  ASSERT_EQ(found(president, "Lions!"), 0);
  for (TestClient* client : {&manager, &member}) {
    ASSERT_EQ(apply(*client), 0);
    // An applicant can't accept himself.
    EXPECT_EQ(act(*client, 91, *client), AllianceRules::NotAllowed) << "he isn't in it yet";
    ASSERT_EQ(act(president, 91, *client), 0);
  }
  ASSERT_EQ(act(president, 87, manager), 0);
  EXPECT_EQ(position(manager), AllianceRules::Manager);
  const auto write = [](TestClient& client, const std::string& text) {
    return refusal(client, 103, id(client), u32(1), text);
  };
  const auto upgrade = [](TestClient& client) { return refusal(client, 101, id(client), u32(1), 0); };
  // The upgrade costs 500 points, so the 600 are enough for one and leave 100.
  world([](World& world) { world.alliances[1].construction = 600; });
  // The president has to come last: his 89 demotes the manager, who would otherwise be tried
  // without his rights.
  for (TestClient* client : {&member, &manager, &president}) {
    const int may = position(*client);
    // The other is in the alliance already, so whoever may invite gets HasAlliance and nothing
    // changes. Whoever may not is refused for another reason.
    const TestClient& other = client == &member ? manager : member;
    EXPECT_EQ(write(*client, "hello") == 0, may >= AllianceRules::Manager);
    EXPECT_EQ(invite(*client, other) == AllianceRules::HasAlliance, may >= AllianceRules::Manager);
    EXPECT_EQ(upgrade(*client) == 0, may == AllianceRules::President);
    EXPECT_EQ(act(*client, 89, manager) == 0, may == AllianceRules::President);
  }
  // One character too many; 255 are accepted in a later test.
  EXPECT_NE(write(president, std::string(256, 'x')), 0);
  EXPECT_EQ(alliance().level, 2);
  EXPECT_EQ(alliance().construction, 100);
  EXPECT_NE(upgrade(president), 0) << "too few points";
  EXPECT_NE(refusal(president, 83, id(president), u32(1)), 0) << "he isn't alone";

  // The loop above has demoted him.
  ASSERT_EQ(act(president, 87, manager), 0);
  EXPECT_EQ(act(manager, 95, president), AllianceRules::NotAllowed);
  EXPECT_EQ(act(president, 95, manager), AllianceRules::NotAllowed) << "demoted first";
  // The presidency moves as a whole: the old president becomes a plain member, not a manager.
  EXPECT_EQ(act(president, 85, manager), 0);
  EXPECT_EQ(position(manager), AllianceRules::President);
  EXPECT_EQ(position(president), AllianceRules::Member);
  // With one expelled and the other gone, the new president is alone and may dissolve the
  // alliance.
  EXPECT_EQ(act(manager, 95, member), 0);
  EXPECT_EQ(refusal(president, 119, id(president), u32(1)), 0);
  EXPECT_EQ(refusal(manager, 83, id(manager), u32(1)), 0);
  EXPECT_TRUE(world([](World& world) { return world.alliances.empty(); }));

  // Only who has left by himself waits a day.
  EXPECT_EQ(found(president, "Tigers"), AllianceRules::LeftToday);
  // The expelled member founds at once, and his alliance gets the id 2 that the next requests
  // name.
  EXPECT_EQ(found(member, "Tigers"), 0);
  EXPECT_EQ(apply(president, 2), AllianceRules::LeftToday);
  EXPECT_EQ(refusal(member, 115, id(president), u32(2)), AllianceRules::LeftToday);
  skip(24 * 3600);
  EXPECT_EQ(apply(president, 2), 0);
}

TEST_F(AllianceTest, ItsPeopleAndWhoItRejectsHearOfAChangeAtOnce) {
  TestClient president = player("president"), member = player("member"), other = player("other");
  ASSERT_EQ(found(president, "Lions!"), 0);
  const auto countAndLevel = [](TestClient& client) {
    // The fields have to be read in their order, even those that don't matter here: a byte, three
    // numbers, the name, the count of members, two texts and the level.
    CommandMessage details = hear(client, 8);
    EXPECT_EQ(details.ReadByte(), 1);
    for (int i = 0; i < 3; ++i) details.ReadInt();
    EXPECT_EQ(details.ReadString(), "Lions!");
    const int count = details.ReadInt();
    details.ReadString(), details.ReadString();
    return std::pair(count, details.ReadInt());
  };
  ASSERT_EQ(invite(president, member), 0);
  ASSERT_EQ(refusal(member, 97, id(member), u32(1)), 0);
  for (TestClient* client : {&president, &member}) EXPECT_EQ(countAndLevel(*client), std::pair(2, 1));
  // Just enough for one upgrade.
  world([](World& world) { world.alliances[1].construction = 500; });
  ASSERT_EQ(refusal(president, 101, id(president), u32(1), 0), 0);
  EXPECT_EQ(countAndLevel(member), std::pair(2, 2));
  ASSERT_EQ(refusal(member, 119, id(member), u32(1)), 0);
  // This is still the message of the upgrade, which the president hasn't read yet. The one after
  // it tells that the member has left.
  EXPECT_EQ(countAndLevel(president), std::pair(2, 2));
  EXPECT_EQ(countAndLevel(president), std::pair(1, 2));

  const auto isFree = [&] {
    CommandMessage appliedTo = hear(other, 18);
    // The alliance applied to is 0 once the application is gone. `&&` keeps the reads in order.
    return appliedTo.ReadByte() == 1 && appliedTo.ReadInt() == other.player && appliedTo.ReadInt() == 0;
  };
  ASSERT_EQ(apply(other), 0);
  ASSERT_EQ(act(president, 93, other), 0);
  EXPECT_TRUE(isFree());
  ASSERT_EQ(apply(other), 0);
  // Dissolving works because the member has left, and it has to free the applicant as a rejection
  // does.
  ASSERT_EQ(refusal(president, 83, id(president), u32(1)), 0);
  EXPECT_TRUE(isFree());
}

TEST_F(AllianceTest, WhoDoesNotReadKeepsHisConnection) {
  TestClient president = player("president"), silent = player("silent");
  ASSERT_EQ(found(president, "Lions!"), 0);
  ASSERT_EQ(apply(silent), 0);
  ASSERT_EQ(act(president, 91, silent), 0);
  const std::string text(255, 'x');
  ASSERT_EQ(refusal(president, 103, id(president), u32(1), text), 0);
  // Some 4 million characters go through the server while the silent member reads nothing.
  for (int i = 0; i < 16000; ++i) ASSERT_EQ(refusal(president, 105, id(president), u32(1), text), 0);
  silent.tell(kGroup, 23, "nobody's");
  // The answer can only come over a connection that still stands. What has piled up before it is
  // passed over.
  hear(silent, 24);
}

TEST_F(AllianceTest, ANewOneNeverHasTheIdOfADissolvedOne) {
  TestClient founder = player("founder");
  // `this->` is needed, as the parameter hides the method `id`.
  const auto dissolve = [&](u32 id) { return refusal(founder, 83, this->id(founder), id); };
  // Writes the world and reads it back as a restart would, so only what is in the saved text
  // survives.
  const auto restart = [&] { world([](World& world) { world = World::read(world.write()); }); };
  change(text(founder) + R"("city": {"5002": 20000}}}})");
  ASSERT_EQ(found(founder, "Lions!"), 0);
  EXPECT_EQ(dissolve(1), 0);
  restart();
  EXPECT_EQ(apply(founder, 1), AllianceRules::Dissolved);
  ASSERT_EQ(found(founder, "Lions!"), 0);
  // Succeeds only if the new alliance has the id 2, although no other was left when it was
  // founded.
  EXPECT_EQ(dissolve(2), 0);

  // The files of before don't tell which was the last.
  world([&](World& world) {
    world.alliances[7] = {.name = "Bears!", .president = founder.player};
    // With 0 for the last id, the count has to go on from the alliance that exists: after 7 comes
    // 8.
    world.lastAlliance = 0;
  });
  restart();
  EXPECT_EQ(dissolve(7), 0);
  change(text(founder) + R"("city": {"5002": 20000}}}})");
  ASSERT_EQ(found(founder, "Lions!"), 0);
  EXPECT_EQ(dissolve(8), 0);
}

TEST_F(AllianceTest, WhatAMemberGivesBuysDrawsAndTheDaysWelfare) {
  TestClient member = player("member");
  ASSERT_EQ(found(member, "Lions!"), 0);
  const auto contribute = [&](int gold) {
    // One point for 100 gold: 10000 give 100 points and 2500 give 25, to the member and to the
    // alliance's construction alike.
    return refusal(member, 107, id(member), u32(1), i32(gold), i32(0));
  };
  const auto draw = [&] { return refusal(member, 149, u32(1), i32(1)); };
  // Asks for level 9 unless told otherwise, more than the alliance has.
  const auto takeWelfare = [&](int level = 9) {
    return refusal(member, 109, id(member), u32(1), i32(level));
  };
  const auto state = [&] {
    member.tell(kGroup, 25, id(member), u32(1));
    CommandMessage state = hear(member, 26);
    state.ReadByte(), state.ReadInt(), state.ReadInt();
    const int points = state.ReadInt();
    return std::pair(points, state.ReadInt());
  };
  // Without points there is neither a draw nor welfare.
  EXPECT_NE(draw(), 0);
  EXPECT_NE(takeWelfare(), 0);
  // Refused are less than 100, negative amounts and more than the 10000 that founding has left
  // him. None of them changes his gold.
  EXPECT_NE(contribute(99), 0);
  EXPECT_NE(contribute(-500), 0);
  EXPECT_NE(contribute(10100), 0);
  EXPECT_EQ(gold(member), 10000);
  EXPECT_EQ(contribute(10000), 0);
  EXPECT_EQ(gold(member), 0);
  EXPECT_EQ(contribute(100), AllianceRules::NotAllowed);
  change(text(member) + R"("city": {"5002": 2500}}}})");
  EXPECT_EQ(contribute(2500), 0);
  EXPECT_EQ(state(), std::pair(125, 0));
  EXPECT_EQ(alliance().construction, 125);

  EXPECT_EQ(takeWelfare(), 0);
  // Level 9 was asked for and level 1 paid: 1000 gold for 10 points, 125 becoming 115.
  EXPECT_EQ(gold(member), 1000) << "at most of the alliance's level";
  EXPECT_EQ(state(), std::pair(115, 6));
  EXPECT_NE(takeWelfare(), 0);
  // A draw costs 100 points and leaves 15.
  EXPECT_EQ(draw(), 0);
  EXPECT_NE(draw(), 0) << "15 points are too few";
  EXPECT_EQ(state().first, 15);
  // Goes exactly to the start of the next day, where the second number is 0 again and the points
  // stay.
  skip(int(nextDay(world([](World& world) { return world.now(); })) -
           world([](World& world) { return world.now(); })));
  EXPECT_EQ(state(), std::pair(15, 0));
  world([](World& world) { world.alliances[1].level = 3; });
  const int before = gold(member);  // the draw may have brought some
  EXPECT_EQ(takeWelfare(1), 0);
  EXPECT_EQ(gold(member), before + 1000) << "of the level that he has seen";
  // Spending lowers the points that are left, not the sum contributed.
  EXPECT_EQ(alliance().points.get(member.player).contributed, 125);
}

TEST_F(AllianceTest, WhoseConnectionIsLostBeforeTheAnswerHasPaidOnce) {
  // Only the id is kept; the client itself is gone at the end of this statement.
  const int player = this->player("player").player;
  const u32 id = u32(player);
  // The client goes out of scope without reading its answer, which cuts the connection.
  const auto send = [&](int action, const auto&... fields) {
    TestClient client = this->client();
    client.enter(player);
    client.tell(kGroup, u16(action), fields...);
  };
  const auto state = [&] {
    this->client().enter(player);  // comes after what was sent before
    return world([&](World& world) {
      const Alliance::Points points = world.alliances.get(1).points.get(player);
      return std::tuple(int(world.player(player)->city.get(Property::Gold)), points.left,
                        world.alliances.size());
    });
  };
  send(81, id, "Lions!");
  EXPECT_EQ(state(), std::tuple(10000, 0, 1u));
  // The 10000 gold left from founding become 100 points.
  send(107, id, u32(1), i32(10000), i32(0));
  EXPECT_EQ(state(), std::tuple(0, 100, 1u));
  send(109, id, u32(1), i32(1));
  EXPECT_EQ(state(), std::tuple(1000, 90, 1u));
  // The same request again, as from a player who never saw the answer: neither gold nor points
  // change.
  send(109, id, u32(1), i32(1));
  EXPECT_EQ(state(), std::tuple(1000, 90, 1u));
}

TEST_F(AllianceTest, ArmiesOfAnExpelledPlayerGoHome) {
  TestClient president = player("president"), member = player("member");
  ASSERT_EQ(found(president, "Lions!"), 0);
  ASSERT_EQ(apply(member), 0);
  ASSERT_EQ(act(president, 91, member), 0);
  // Each has an army with the other.
  world([&](World& world) {
    Player &host = *world.player(president.player), &guest = *world.player(member.player);
    // Puts the army into both lists, the owner's marches and the host's guests, as each side is
    // checked at the end.
    const auto station = [&](Player& owner, Player& host) {
      owner.marches.out = {{.type = 3,
                            .target = host.id,
                            .state = 4,
                            .begin = world.now(),
                            .seconds = 86400,
                            .distance = 60,
                            .troops = {{5101, 5}}}};
      host.marches.guests = {owner.id};
    };
    station(host, guest);
    station(guest, host);
  });
  // He can't leave by himself while armies are away, but he can be expelled.
  EXPECT_EQ(refusal(member, 119, id(member), u32(1)), AllianceRules::ArmiesAway);
  // Takes the message about his joining out of the way, so that the list below begins with the
  // expulsion.
  hear(president, 8);
  // Sent with `tell`, because `act` would drop the messages that come before the answer.
  president.tell(kGroup, 95, id(president), id(member), u32(1));
  const auto hearUntil = [](TestClient& client, int last) {
    std::vector<int> told;
    while (told.empty() || told.back() != last) told.push_back(client.next().Action());
    return told;
  };
  // 96 is the answer to 95, so the president has been told of the armies before it.
  EXPECT_THAT(hearUntil(president, 96), ElementsAre(37, 38, 96));
  EXPECT_THAT(hearUntil(member, 52), ElementsAre(39, 52));
  // The stay would last 86400 seconds. That the armies are home after 61 shows that they were sent
  // back early.
  skip(61);
  for (const TestClient* client : {&president, &member}) {
    const Player player = world([&](World& world) { return *world.player(client->player); });
    EXPECT_TRUE(player.marches.out.empty());
    EXPECT_TRUE(player.marches.guests.empty());
    EXPECT_EQ(player.troops.get(5101).home, 5);
  }
}

TEST_F(AllianceTest, TheCityProducesMoreFromTheMomentOfJoining) {
  TestClient founder = player("founder");
  change(text(founder) + R"("buildings": [{"serial": 1, "type": 1006, "level": 1}]}}})");
  const auto stored = [&] {
    return world([&](World& world) { return world.player(founder.player)->buildings.at(0).stored; });
  };
  skip(3600);
  const float before = stored();
  // With nothing stored the comparison at the end would hold without proving anything.
  ASSERT_GT(before, 0);
  ASSERT_EQ(found(founder, "Lions!"), 0);
  skip(3600);
  // The first hour counts once and the second 1.02 times. A bonus that reached back to the first
  // hour would give 2.04.
  EXPECT_FLOAT_EQ(stored(), before * 2.02f);
}

TEST_F(AllianceTest, AMemberCallsHisAllianceForHelp) {
  TestClient client = this->client();
  client.enter();
  const u32 id = u32(client.player);
  // Refused, as he belongs to no alliance yet.
  EXPECT_EQ(client.ask(0x100c, 145, id, u32(3)).ReadByte(), 0);
  // Writes two alliances straight into the world, with him as a member of the one with the id 3.
  server->game().use([&](World& world) {
    world.change(R"({"alliances": {"3": {"name": "Lions", "level": 2, "president": 5, "members": [)" +
                 std::to_string(id) + R"(]}, "4": {"name": "Bears", "level": 3, "president": 6}}})");
  });
  CommandMessage of = client.ask(0x100c, 1, id);
  EXPECT_EQ((std::tuple{of.ReadByte(), of.ReadInt(), of.ReadInt()}), std::tuple(1, client.player, 3));
  CommandMessage rank = client.ask(0x100c, 9, u32(3));
  EXPECT_EQ((std::tuple{rank.ReadByte(), rank.ReadInt(), rank.ReadInt()}), std::tuple(1, 3, 2));

  EXPECT_EQ(client.ask(0x100c, 145, id, u32(3)).ReadByte(), 1);
  CommandMessage requests = client.ask(0x100c, 147, u32(3));
  // The list starts with its length: one request, his own.
  EXPECT_EQ((std::tuple{requests.ReadUShort(), requests.ReadInt()}), std::tuple(1, client.player));
  EXPECT_EQ(client.ask(0x100c, 147, u32(4)).ReadUShort(), 0);  // not his
}

struct NeighboursAlliances : AllianceTest {
  // Starts the server with the alliances that the tests below expect to find.
  NeighboursAlliances() { start({}, true); }
  // `which` selects the field, so one method serves `alliance`, `appliedTo` and `invitedBy`.
  int membership(const TestClient& client, int Membership::*which) {
    return world([&](World& world) { return world.player(client.player)->membership.*which; });
  }
};

TEST_F(NeighboursAlliances, APresidentTakesOrRejectsAndAnotherAllianceInvites) {
  const auto all = world([](World& world) { return world.alliances; });
  ASSERT_EQ(all.size(), 7u);
  EXPECT_EQ(std::ranges::count_if(all, [](const auto& entry) { return entry.second.isFull(); }), 1);

  TestClient newcomer = player("newcomer");
  ASSERT_EQ(apply(newcomer, 1), 0);  // the greatest
  skip(100);
  // The application is gone after 100 seconds, which leaves him free to be invited.
  EXPECT_EQ(membership(newcomer, &Membership::appliedTo), 0);
  skip(100);
  const int invitedBy = membership(newcomer, &Membership::invitedBy);
  ASSERT_EQ(invitedBy, 7);
  // He declines first, since an open invitation would block his application.
  EXPECT_EQ(refusal(newcomer, 99, id(newcomer), u32(invitedBy)), 0);
  ASSERT_EQ(apply(newcomer, 7), 0);
  skip(100);
  EXPECT_EQ(membership(newcomer, &Membership::alliance), 7);
}

TEST_F(NeighboursAlliances, NeighboursJoinWhoInvitesThemAndApplyToANewAlliance) {
  TestClient founder = player("founder");
  ASSERT_EQ(found(founder, "Lions!"), 0);
  // Looks the alliance up through the founder's membership, so it doesn't depend on the id. The
  // result is a copy and has to be fetched again after each skip.
  const auto own = [&] {
    return world(
        [&](World& world) { return world.alliances[world.player(founder.player)->membership.alliance]; });
  };
  skip(100);
  EXPECT_EQ(own().applicants.size(), 2u);
  const int neighbour = 1000001 + 4;
  // Seven alliances exist already, so the new one is 8. `invite` would name alliance 1.
  ASSERT_EQ(refusal(founder, 115, u32(neighbour), u32(8)), 0);
  skip(100);
  EXPECT_TRUE(own().has(neighbour));
  skip(30 * 24 * 3600);
  // The founder and the invited neighbour. The applicants aren't taken in without the president,
  // not even after 30 days.
  EXPECT_EQ(own().count(), 2) << "nothing else happens by itself";
}
