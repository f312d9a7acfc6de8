#include "ServerTest.h"

using server::Account;

namespace {

struct LoginTest : ServerTest {};

}  // namespace

TEST_F(LoginTest, GoesByTheseBytes) {
  TestClient wire = client();
  wire.send(wirePacket(1, wireCommand(0x1001, 1, bytes("04 00 08 00 30 00"))));  // a guest without a player
  const std::string answer = wire.receivePacket();
  EXPECT_EQ(answer.substr(4, 8), bytes("01 00 00 00 01 10 02 00"));
  EXPECT_EQ(answer.substr(34, 7), bytes("08 c1 84 3d 10 01 28")) << "player 1000001, success, then the key";

  TestClient other = client();
  const Login login = other.account(0x1001, Account::Guest);
  other.send(wirePacket(1, wireCommand(0x1004, 1, wireNumber(login.playerid()) + wireNumber(login.key()))));
  EXPECT_EQ(other.receivePacket(), wirePacket(1, wireCommand(0x1004, 2, bytes("01"))));
}

TEST_F(LoginTest, AccountsAreKeptApart) {
  TestClient wire = client();
  const auto errorOf = [&](uint16_t group, int type, const char* name, const char* password) {
    const Login answer = wire.account(group, type, name, password);
    return answer.actiontype() == 1 ? 0 : answer.errorcode();
  };
  constexpr uint16_t kLogin = 0x1001, kRegister = 0x1002;
  EXPECT_EQ(errorOf(kLogin, Account::Email, "bo@example.org", "secret"), 2) << "not registered";
  EXPECT_EQ(errorOf(kRegister, Account::Email, "", "secret"), 6);
  EXPECT_EQ(errorOf(kRegister, Account::Email, "bo@example.org", ""), 6);
  EXPECT_EQ(errorOf(kRegister, Account::Email, "bo@example.org", "secret"), 0);
  EXPECT_EQ(errorOf(kRegister, Account::Email, "bo@example.org", "secret"), 0) << "he may not have heard it";
  EXPECT_EQ(errorOf(kRegister, Account::Email, "bo@example.org", "other"), 1);
  EXPECT_EQ(errorOf(kLogin, Account::Email, "bo@example.org", "wrong"), 3);
  EXPECT_EQ(errorOf(kLogin, 2, "bo@example.org", "secret"), 2) << "no such kind of account";

  const auto enter = [&](int type, const char* name = "", int playerID = 0) {
    TestClient other = client();
    other.check(other.account(kLogin, type, name, type == Account::Email ? "secret" : name, playerID));
    return other.player;
  };
  const int registered = enter(Account::Email, "bo@example.org");
  const int social = enter(Account::Social, "bo@example.org");
  EXPECT_NE(registered, social);
  EXPECT_EQ(enter(Account::Social, "bo@example.org"), social);
  const int guest = enter(Account::Guest, "guest", registered);
  EXPECT_NE(guest, registered) << "a guest gets only a guest's player";
  EXPECT_EQ(enter(Account::Guest, "guest", guest), guest);

  const std::string world = server->game().use([](server::World& world) { return world.write(); });
  EXPECT_EQ(world.find("secret"), std::string::npos) << "passwords are not kept";

  server->game().use([&](server::World& world) { world.player(guest)->banned = true; });
  EXPECT_EQ(wire.account(kLogin, Account::Guest, "", "", guest).errorcode(), 5);
  server->game().use([](server::World& world) { world.web.servers[0].status = 3; });
  EXPECT_EQ(wire.account(kLogin, Account::Guest).errorcode(), 7);
}

TEST_F(LoginTest, CapitalsInAnAddressDontMatter) {
  TestClient wire = client();
  const auto answer = [&](uint16_t group, const char* name, const char* password) {
    return wire.account(group, Account::Email, name, password);
  };
  EXPECT_EQ(answer(0x1002, "Bo@example.org", "first").errorcode(), 0);
  EXPECT_EQ(answer(0x1002, "bo@example.org", "second").errorcode(), 1);
  const int first = answer(0x1001, "bo@example.org", "first").playerid();
  EXPECT_NE(first, 0);

  // An older world may have both spellings.
  EXPECT_EQ(answer(0x1002, "another@example.org", "second").errorcode(), 0);
  const int second = answer(0x1001, "another@example.org", "second").playerid();
  server->game().use(
      [&](server::World& world) { world.player(second)->accounts[0].name = "bo@example.org"; });
  EXPECT_EQ(answer(0x1001, "Bo@example.org", "first").playerid(), first);
  EXPECT_EQ(answer(0x1001, "bo@example.org", "second").playerid(), second);
}

TEST_F(LoginTest, NobodyFillsTheWorldAlone) {
  TestClient wire = client();
  const auto registered = [](TestClient& from, const char* name) {
    return from.account(0x1002, Account::Email, name, "secret").errorcode();
  };
  for (const char* name : {"a@example.org", "b@example.org", "c@example.org"})
    EXPECT_EQ(registered(wire, name), 0);
  EXPECT_EQ(registered(wire, "d@example.org"), 9);
  const Login guest = wire.account(0x1001, Account::Guest);
  EXPECT_EQ(wire.ask(0x1004, 1, guest.playerid(), guest.key()).ReadByte(), 0) << "a guest is a player too";
  TestClient other = client();
  EXPECT_EQ(registered(other, "d@example.org"), 0);
}

TEST_F(LoginTest, AGuestMayHaveAnEMailAccountToo) {
  constexpr uint16_t kAsk = 5, kBind = 7, kRemove = 9;
  const auto errorOf = [](const Login& answer) { return answer.actiontype() == 1 ? 0 : answer.errorcode(); };
  TestClient wire = client(), other = client();
  wire.enter();
  other.enter();
  const auto order = [&](uint16_t action, const char* name = "", const char* password = "") {
    return wire.account(0x1001, Account::Guest, name, password, wire.player, action);
  };
  EXPECT_EQ(errorOf(order(kAsk)), 4) << "not bound";
  EXPECT_EQ(errorOf(order(kRemove)), 4);
  EXPECT_EQ(errorOf(wire.account(0x1002, Account::Email, "taken@example.org", "secret")), 0);
  EXPECT_EQ(errorOf(order(kBind, "taken@example.org", "secret")), 1);
  EXPECT_EQ(errorOf(other.account(0x1001, Account::Guest, "bo@example.org", "secret", wire.player, kBind)), 2)
      << "another's player";

  const Login bound = order(kBind, "bo@example.org", "secret");
  EXPECT_EQ(errorOf(bound), 0);
  EXPECT_EQ(bound.username(), "bo@example.org");
  EXPECT_EQ(bound.strpassword(), *RC4Encrypt::Encrypt("secret"));
  EXPECT_EQ(errorOf(order(kBind, "second@example.org", "secret")), 3);
  EXPECT_EQ(order(kAsk).username(), "bo@example.org");
  EXPECT_EQ(other.account(0x1001, Account::Email, "bo@example.org", "secret").playerid(), wire.player);

  EXPECT_EQ(errorOf(order(kRemove, "bo@example.org", "wrong")), 6);
  EXPECT_EQ(errorOf(order(kRemove, "bo@example.org")), 0) << "as known after a restart";
  EXPECT_EQ(errorOf(other.account(0x1001, Account::Email, "bo@example.org", "secret")), 2);
  EXPECT_EQ(wire.account(0x1001, Account::Guest, "", "", wire.player).playerid(), wire.player);
}

TEST_F(LoginTest, TheCheckNeedsTheKeyOfThisConnection) {
  TestClient first = client(), second = client();
  const Login login = first.account(0x1001, Account::Guest);
  EXPECT_EQ(second.ask(0x1004, 1, login.playerid(), login.key()).ReadByte(), 0);
  EXPECT_TRUE(second.closed());
  EXPECT_EQ(first.ask(0x1004, 1, login.playerid(), login.key() + 1).ReadByte(), 0);
  EXPECT_TRUE(first.closed());

  TestClient unchecked = client();
  unchecked.tell(0x1008, 1);
  unchecked.enter();
  EXPECT_EQ(unchecked.ask(0x1008, 1).ReadByte(), 1) << "and the one before was not answered";
}

TEST_F(LoginTest, ASecondLoginEndsTheFirst) {
  TestClient first = client(), second = client();
  first.enter();
  second.enter(first.player);
  EXPECT_EQ(second.player, first.player);
  EXPECT_TRUE(first.closed());
  EXPECT_EQ(second.ask(0x1008, 1).ReadByte(), 1);
}

TEST_F(LoginTest, ANewPlayerCreatesTheRoleAndHasACity) {
  TestClient wire = client();
  wire.enter();
  const auto record = [&] {
    CommandMessage answer = wire.ask(0x1012, 20, 2, 5, wire.player);
    EXPECT_EQ(answer.ReadInt(), 1) << "player 5 doesn't exist";
    EXPECT_EQ(answer.ReadInt(), wire.player);
    return answer.ReadString();
  };
  EXPECT_EQ(record(), "");
  EXPECT_EQ(wire.ask(0x1012, 3, "Bo", u8(4), u8(1)).ReadByte(), 0) << "no such camp";

  wire.tell(0x1012, 3, "Bo", u8(1), u8(16));
  EXPECT_EQ(wire.next().Action(), 21) << "the finished record comes first";
  CommandMessage created = wire.next();
  EXPECT_EQ(created.Action(), 4);
  EXPECT_EQ(created.ReadByte(), 1);
  EXPECT_EQ(created.ReadString(), "Bo");
  EXPECT_EQ(record(), "Bo");

  TestClient other = client();
  other.enter();
  EXPECT_EQ(other.ask(0x1012, 3, "Bo", u8(1), u8(1)).ReadByte(), 0) << "the name is taken";
}

TEST_F(LoginTest, AsManyRecordsComeAsFitIntoOneAnswer) {
  TestClient wire = client();
  wire.enter();
  const auto recordsOf = [&](size_t count, const std::string& name) {
    List<i32, int> ids;
    server->game().use([&](server::World& world) {
      while (ids.size() < count) ids.push_back(world.addPlayer({})->id);
      for (const int id : ids) world.player(id)->name = name;
    });
    return wire.ask(0x1012, 20, ids).ReadInt();
  };
  EXPECT_EQ(recordsOf(100, "Bo"), 100) << "a whole block of the world map";
  EXPECT_EQ(recordsOf(300, std::string(64, 'o')), 78);
}
