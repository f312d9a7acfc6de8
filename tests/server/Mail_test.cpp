#include <gmock/gmock.h>

#include "ServerTest.h"

using namespace server;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr u16 kGroup = 0x100a;
constexpr int kNeighbour = 900001;
enum Kind { Messages = 0, Letters = 1 };

struct MailTest : ServerTest {
  template <class Use>
  auto world(Use use) {
    return server->game().use(use);
  }
  TestClient player(const std::string& name) {
    TestClient client = this->client();
    client.enter();
    world([&](World& world) {
      Player& player = *world.player(client.player);
      player.name = name;
      player.mails.clear();
    });
    return client;
  }
  std::vector<Mail> mails(const TestClient& client) {
    return world([&](World& world) { return world.player(client.player)->mails; });
  }
  /// As the system does.
  void file(const TestClient& client, int count, Mail mail = {.type = 999, .title = "x"}) {
    world([&](World& world) {
      for (int i = 0; i < count; ++i) fileMail(server->game(), *world.player(client.player), mail);
    });
  }
  /// The answer; pushes on the way to it are passed over.
  template <class... Fields>
  static CommandMessage ask(TestClient& client, u16 action, const Fields&... fields) {
    client.tell(kGroup, action, i32(client.player), fields...);
    return hear(client, action + 1);
  }
  static CommandMessage hear(TestClient& client, int action) {
    for (;;) {
      CommandMessage answer = client.next();
      if (answer.Cmd() == kGroup && answer.Action() == action) return answer;
    }
  }
  template <class... Fields>
  static bool done(TestClient& client, u16 action, const Fields&... fields) {
    return ask(client, action, fields...).ReadByte() == 1;
  }
  static bool write(TestClient& client, const List<u16, i32>& receivers, const std::string& title = "你好",
                    const std::string& text = "见信如面") {
    return done(client, 5, receivers, title, text, i16(1), i32(0));
  }
  static std::vector<int> idsIn(CommandMessage answer, Kind kind) {
    EXPECT_EQ(answer.ReadByte(), 1);
    std::vector<int> ids = answer.ReadList(answer.ReadUShort(), [&] {
      const int id = answer.ReadInt();
      answer.ReadInt();
      answer.ReadString();
      answer.ReadString();
      if (kind == Messages) answer.ReadInt();
      answer.ReadShort();
      answer.ReadString();
      answer.ReadInt();
      answer.ReadInt();
      answer.ReadShort();
      return id;
    });
    EXPECT_EQ(answer.CheckError(), 0);
    EXPECT_EQ(answer.BytesLeft(), 0);
    return ids;
  }
};

}  // namespace

TEST_F(MailTest, MailsAreListedFromTheOldestAndTheirIdsNeverComeAgain) {
  TestClient wire = player("甲");
  file(wire, 3);
  file(wire, 1, {.sender = 5, .title = "信"});
  CommandMessage total = ask(wire, 19, i32(Messages));
  EXPECT_EQ(total.ReadByte(), 1);
  EXPECT_EQ(total.ReadShort(), Messages);
  EXPECT_EQ(total.ReadInt(), 3);
  const std::vector<int> ids = idsIn(ask(wire, 3, i32(0), i32(10)), Messages);
  ASSERT_EQ(ids.size(), 3u);
  EXPECT_THAT(idsIn(ask(wire, 3, i32(1), i32(1)), Messages), ElementsAre(ids[1]));
  EXPECT_THAT(idsIn(ask(wire, 3, i32(INT32_MAX), i32(-1)), Messages), IsEmpty());
  EXPECT_THAT(idsIn(ask(wire, 1, i32(-5), i32(INT32_MAX)), Letters), ElementsAre(ids[2] + 1));

  EXPECT_TRUE(done(wire, 17, i32(ids[0])));
  EXPECT_FALSE(done(wire, 17, i32(77777)));
  EXPECT_TRUE(done(wire, 8, List<i16, i32>{ids[2] + 1, 77777}));
  file(wire, 1);
  EXPECT_EQ(mails(wire).back().id, ids[2] + 2);
  CommandMessage emptied = ask(wire, 23, u8(Letters));
  EXPECT_EQ(emptied.ReadByte(), 1);
  EXPECT_EQ(emptied.ReadShort(), 3) << "unread messages";
  EXPECT_EQ(mails(wire).size(), 4u);
}

TEST_F(MailTest, AFullMailboxDropsItsOldestMailButNoGift) {
  TestClient wire = player("甲");
  file(wire, 1, {.type = 100, .title = "24105", .gift = 24105, .count = 3});
  file(wire, 200);
  const std::vector<Mail> mails = this->mails(wire);
  ASSERT_EQ(mails.size(), 200u);
  EXPECT_EQ(mails[0].gift, 24105);
  EXPECT_EQ(mails[1].id, mails[0].id + 2);
  const auto count = [&] {
    return world([&](World& world) { return world.player(wire.player)->goods.get(24105); });
  };
  const int before = count();
  EXPECT_TRUE(done(wire, 12, i32(mails[0].id)));
  EXPECT_FALSE(done(wire, 12, i32(mails[0].id)));
  EXPECT_FALSE(done(wire, 12, i32(mails[1].id)));
  EXPECT_EQ(count(), before + 3);
}

TEST_F(MailTest, DeletingAllKeepsWhatWaitsForThePlayerAndWhatHeHasNotSeen) {
  TestClient wire = player("甲");
  file(wire, 2);
  file(wire, 1, {.type = MessageType::Gift, .title = "24105", .gift = 24105, .count = 3});
  for (const int asker : {5, 6}) file(wire, 1, {.type = MessageType::FriendRequest, .sender = asker});
  world([&](World& world) { world.player(wire.player)->friends.askers = {6}; });
  std::vector<int> ids = idsIn(ask(wire, 3, i32(0), i32(10)), Messages);
  file(wire, 1);
  EXPECT_EQ(ask(wire, 23, u8(Messages)).ReadByte(), 1);
  const std::vector<int> left = idsIn(ask(wire, 3, i32(0), i32(10)), Messages);
  EXPECT_THAT(left, ElementsAre(ids[2], ids[4], ids[4] + 1));
  file(wire, 200);
  EXPECT_EQ(mails(wire)[1].id, ids[4]) << "nor does a full mailbox drop them";
  EXPECT_EQ(mails(wire).size(), 200u);
}

TEST_F(MailTest, ABlockTooBigForOneAnswerComesInSeveral) {
  TestClient wire = player("甲");
  file(wire, 10, {.type = 203, .title = "x", .text = std::string(3000, '1')});
  std::vector<int> ids = idsIn(ask(wire, 3, i32(0), i32(10)), Messages);
  EXPECT_LT(ids.size(), 10u);
  EXPECT_EQ(ids.back(), mails(wire).back().id) << "the newest first";
  while (ids.size() < 10) {
    const std::vector<int> more = idsIn(hear(wire, 4), Messages);
    ids.insert(ids.end(), more.begin(), more.end());
  }
  EXPECT_EQ(std::set<int>(ids.begin(), ids.end()).size(), 10u);
}

TEST_F(MailTest, OnlyWhoLeadsAnAllianceWritesToAll) {
  TestClient president = player("甲"), member = player("乙"), stranger = player("丙");
  world([&](World& world) {
    world.alliances[9] = {.name = "盟", .president = president.player, .members = {member.player}};
    updateMemberships(world);
  });
  const auto received = [this](const TestClient& client) { return mails(client).size(); };
  EXPECT_TRUE(write(president, {president.player, member.player}));
  EXPECT_FALSE(write(president, {member.player, stranger.player}));
  EXPECT_FALSE(write(member, {president.player, member.player}));
  EXPECT_TRUE(write(stranger, {member.player, member.player})) << "the same one twice is one";
  EXPECT_EQ(received(president), 1u);
  EXPECT_EQ(received(member), 2u);
  EXPECT_EQ(mails(member).back().sender, stranger.player);

  EXPECT_FALSE(write(stranger, {}));
  EXPECT_FALSE(write(stranger, {member.player, 77777}));
  EXPECT_FALSE(write(stranger, {member.player}, ""));
  EXPECT_FALSE(write(stranger, {member.player}, std::string(33, 'x')));
  EXPECT_FALSE(write(stranger, {member.player}, "x", std::string(513, 'x')));
  EXPECT_TRUE(write(stranger, {member.player}, std::string(32, 'x'), std::string(512, 'x')));
  EXPECT_EQ(received(member), 3u);
}

TEST_F(MailTest, ANeighbourAnswersALetterOnce) {
  TestClient wire = player("甲");
  world([](World& world) {
    Player& neighbour = world.players[kNeighbour];
    neighbour.id = kNeighbour;
    neighbour.name = "阿烈";
  });
  EXPECT_TRUE(write(wire, {kNeighbour}, std::string(32, 'x')));
  const std::vector<Mail> mails = this->mails(wire);
  ASSERT_EQ(mails.size(), 1u);
  EXPECT_EQ(mails[0].sender, kNeighbour);
  EXPECT_EQ(mails[0].title, "回复：" + std::string(23, 'x'));
  EXPECT_FALSE(mails[0].text.empty());
}
