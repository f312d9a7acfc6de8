/*
 * Covers the way of a mail from the server's bytes to what the player reads. Text tests call the
 * formatter and the report readers directly with comma-separated fields, while the mailbox test
 * sends replies of group 0x100a through the modules and looks at the store. Both sides must bear
 * short, oversized and unexpected input without losing what is already held.
 */
#include "GameClass/LocalDataModule/PlistData/CLocalPlistOperator.h"
#include "GameClass/Rules/BattleReport.h"
#include "GameClass/SubModule/MailModule/MessageText.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/MailModule/SpyReport.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "tests/modules/GameModules.h"

using namespace server;
using testing::ElementsAre;

namespace {

constexpr int kKnown = 1000001, kUnknown = 1000002;

struct MailReplies : GameModules {
  MailReplies() {
    CLocalPlistOperator().InitModule();
    auto* players = playerData<GamePlayerInfoManage>();
    players->AddPlayInfo({.playerId = 500, .nickname = "自己", .cellX = 10, .cellY = 10});
    // The name has a format mark, a comma and brackets on purpose: it must reach the text as it
    // is, so it may neither serve as a format nor be joined to fields that are split at commas
    // afterwards.
    players->AddPlayInfo({.playerId = kKnown, .nickname = "阿%s,[烈]", .cellX = 13, .cellY = 14});
  }
  static PlayerMailData& store() { return *playerData<PlayerMailData>(); }

  /// The title, "|" and the content.
  static std::string textOf(int type, const std::string& title, const std::string& content) {
    const eng::Ref<eng::Dictionary> texts = eng::Dictionary::load("LocalPlists/Mail.plist");
    CMail message{.title = title, .content = content, .type = SystemMessages, .messageType = type};
    // Rewrites title and content in place, so both are read from the message only after this.
    FormatMessage(message, *texts);
    return message.title + "|" + message.content;
  }

  using Letter = std::tuple<i32, i32, std::string, std::string, i16, std::string, i32, i32, i16>;
  static List<u16, Letter> letters(int first, int count) {
    List<u16, Letter> letters;
    for (int id = first; id < first + count; ++id)
      letters.emplace_back(i32(id), kKnown, "信", "text", i16(0), "2014", i32(0), i32(0), i16(0));
    return letters;
  }
  // Counts the mails that are really here. GetMailSize gives the total the server has named, which
  // can be larger.
  static int held() { return int(store().GetMailbox(PlayerMail).mails.size()); }
};

}  // namespace

TEST_F(MailReplies, MessagesOfTheSystemNameWhatTheyAreAbout) {
  const std::string known = std::to_string(kKnown), unknown = std::to_string(kUnknown);
  // Title and content are parsed separately and may have different fields. In the battle types the
  // number behind the id is 0 when the attacker won: 202 with 0 is a won attack, 203 with 0 a lost
  // defence, 204 with 1 a won defence. A player without info, like kUnknown, is named by his id,
  // and type 999 passes through untouched.
  const std::tuple<int, std::string, std::string, std::string> cases[] = {
      {100, "24105", "24105", "获得侦察鹰|系统赠送给您的侦察鹰已随信附上，请点击领取。"},
      {101, known, known, "阿%s,[烈]请求加您为好友|阿%s,[烈]想和您成为好友，是否同意？"},
      {102, "0", "0,一。,二。", "欢迎您，自己|自己大人，欢迎来到这片大陆！一。二。"},
      {102, "0", "0", "欢迎您，自己|自己大人，欢迎来到这片大陆！"},
      {130, "24105,1", "24105,1,x", "团购侦察鹰失败|您参加的侦察鹰团购失败。x"},
      {200, unknown, unknown,
       "有人向您宣战|1000002（ID：1000002）已向您宣战，3分钟后即可攻打您的城池，请做好准备！"},
      {201, known, known, "敌军来袭|阿%s,[烈]（ID：1000001）的军队正向您的城池进发，约15分钟后到达！"},
      {202, known + ",0", "1,2," + known + ",0",
       "攻打阿%s,[烈]胜利|您攻打阿%s,[烈]的战斗胜利，点击查看详细战报。"},
      {202, "14001,1", "14001,1", "攻打野狼失败|您攻打野狼的战斗失败，点击查看详细战报。"},
      {203, known + ",0", known + ",0",
       "阿%s,[烈]来犯，防守失败|阿%s,[烈]攻打您的城池，您的防守失败，点击查看详细战报。"},
      {204, known + ",1", known + ",1,0",
       "支援阿%s,[烈]的战斗胜利|您支援阿%s,[烈]的战斗胜利。您的部队没有剩余。"},
      {205, known, known, "您已被阿%s,[烈]流放|阿%s,[烈]攻破了您的城池，您已被流放。"},
      {206, known + ",24105", known + ",24105,5",
       "阿%s,[烈]的军情|您对阿%s,[烈]使用侦察鹰，侦察结果:\n敌方有巨量军队驻扎"},
      {206, known + ",24106", known + ",24106,6,1,2",
       "阿%s,[烈]的军情|您对阿%s,[烈]使用中级侦察鹰，侦察结果:\n6 1 2"},
      {207, known, known + ",24105",
       "阿%s,[烈]侦察了您的城池|阿%s,[烈]使用侦察鹰侦察了您的城池，请小心提防。"},
      {208, known + ",0", known + ",0,50,120,0",
       "竞技场挑战阿%s,[烈]胜利|您在竞技场挑战阿%s,[烈]，结果胜利,您获得了荣誉+50,经验+120。"},
      {999, "a,b", "c", "a,b|c"},
  };
  for (const auto& [type, title, content, text] : cases) EXPECT_EQ(textOf(type, title, content), text);
  // Goes through known and unknown types with empty, missing and senseless fields. A title of 2000
  // commas that is left alone puts the bar at index 2000, so the limit is the longest raw title.
  for (int type = 0; type < 410; ++type)
    for (const std::string& raw :
         {std::string(), std::string(",,,"), std::string(2000, ','), std::string("-1,%s")})
      EXPECT_LE(textOf(type, raw, raw).find('|'), size_t(2000)) << "whatever comes is read";
}

TEST_F(MailReplies, TheBetterScoutsReportIsATable) {
  SpyReport report;
  const auto read = [&report](const std::string& fields) {
    report = {};
    return ReadSpyReport(eng::split(fields, ','), report);
  };
  // Behind the item id each group starts with its length: 6 and six numbers for row 1, then 3 and
  // three numbers for row 3.
  ASSERT_TRUE(read("24107,6,1,2,3,4,5,600000000,3,7,8,9"));
  EXPECT_THAT(report.rows[1], ElementsAre("1", "2", "3", "4", "5", "600000000"));
  EXPECT_THAT(report.rows[3], ElementsAre("7", "8", "9"));
  // This item's report starts with the three traps, which go into the line above the table. The 6
  // then gives the columns for four rows of numbers, 24 in all, and the last two fields go below.
  // Row 4 gets the fours behind its label.
  ASSERT_TRUE(read("24108,3,7,8,9,6,1,1,1,1,1,1,2,2,2,2,2,2,3,3,3,3,3,3,4,4,4,4,4,4,55,6"));
  EXPECT_EQ(report.above, "城防 陷阱(7)  礌石(8)  火炮(9)  ");
  EXPECT_THAT(report.rows[4], ElementsAre("防御", "4", "4", "4", "4", "4", "4"));
  EXPECT_THAT(report.below, ElementsAre("驻扎盟军数 55", "城墙等级 6"));
  // Refused are no fields at all, an item whose report is no table, a group of 6 with five
  // numbers, a length far beyond the fields, and a second group of 3 with two.
  for (const char* fields :
       {"", "24105,1", "24106,6,1,2,3,4,5", "24106,65535,1,2,3,4,5,6", "24107,6,1,2,3,4,5,6,3,7,8"})
    EXPECT_FALSE(read(fields)) << fields;
}

TEST_F(MailReplies, ABattleReportInAMailIsTheOneOfThePush) {
  BattleReport report{.target = kKnown, .begin = "2014-03-05 08:07:06"};
  report.attacker = {
      .playerID = 500, .attacker = true, .won = true, .magicka = 500, .gold = 300, .experience = 120};
  report.attacker.counts = {10, 20, 30, 40, 50, 60};
  report.attacker.prizes = {{4, 67001, 1}};
  report.defender = {
      .playerID = kKnown, .wallBefore = 100, .wallAfter = 80, .magicka = 500, .gold = 300, .gloryLost = 7};
  report.allies = {{.playerID = kUnknown}};
  // Writing and splitting gives the same fields a mail would carry, so writer and reader have to
  // agree on their order.
  const std::vector<std::string> fields = eng::split(writeBattleReport(report), ',');
  const auto read = readBattleReport(fields);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->attacker.counts, report.attacker.counts);
  EXPECT_EQ(read->attacker.experience, 120);
  EXPECT_EQ(read->attacker.prizes.at(0).id, 67001);
  EXPECT_EQ(read->defender.gloryLost, 7);
  EXPECT_EQ(read->defender.wallAfter, 80);
  EXPECT_EQ(read->allies.at(0).playerID, kUnknown);
  // Stops one short of the full size: each shorter beginning, even the empty one, must give no
  // report rather than a half-filled one.
  for (size_t size = 0; size < fields.size(); ++size)
    EXPECT_FALSE(readBattleReport({fields.begin(), fields.begin() + ptrdiff_t(size)})) << size;
}

TEST_F(MailReplies, AMailboxHoldsEachMailOnceUntilANewTotalBeginsItAnew) {
  answer(0x100a, 20, u8(1), i16(1), i32(25));
  EXPECT_EQ(store().GetMailSize(PlayerMail), 25);
  // Ids 16 to 25 come first, then 10 to 19. The four from 16 to 19 are in both lists and count
  // once, which leaves 10 to 25, or 16 mails, with the newest at index 0.
  answer(0x100a, 2, u8(1), letters(16, 10));
  answer(0x100a, 2, u8(1), letters(10, 10));
  EXPECT_EQ(held(), 16);
  EXPECT_EQ(store().GetMail(PlayerMail, 0)->id, 25);
  EXPECT_EQ(store().GetMail(PlayerMail, 15)->id, 10);
  EXPECT_FALSE(store().GetMail(PlayerMail, 16));
  EXPECT_TRUE(store().GetAllMail(PlayerMail, 6, 6));
  // Six mails from index 12 would reach index 17, but only 0 to 15 are held while the total
  // promises 25. Behind the total nothing is missing, so the next call is true.
  EXPECT_FALSE(store().GetAllMail(PlayerMail, 12, 6));
  EXPECT_TRUE(store().GetAllMail(PlayerMail, 25, 6)) << "there are no more";

  // A copy of the whole mailbox, not a reference, or it would change along with what it is
  // compared to.
  const PlayerMailData::Mailbox before = store().GetMailbox(PlayerMail);
  const auto unchanged = [&] { return store().GetMailbox(PlayerMail) == before; };
  answerCut(unchanged, 0x100a, 2, u8(1), letters(1, 2));
  answerCut(unchanged, 0x100a, 20, u8(1), i16(1), i32(7));
  answerCut(unchanged, 0x100a, 9, u8(1));
  answerCut(unchanged, 0x100a, 13, u8(1));
  answerCut(unchanged, 0x100a, 24, u8(1), i16(3));
  answer(0x100a, 2, u8(0), u8(1));
  // Claims 65535 entries but brings only the first id; what was read before the end must not be
  // stored.
  answer(0x100a, 2, u8(1), u16(65535), i32(1));
  // These three are whole and successful, yet they name no mail. Without a request before them
  // there is nothing they could apply to.
  answer(0x100a, 9, u8(1));
  answer(0x100a, 13, u8(1));
  answer(0x100a, 24, u8(1), i16(3));
  EXPECT_TRUE(unchanged()) << "nothing was asked";

  // A negative total counts as zero, and like any new total it empties the box.
  answer(0x100a, 20, u8(1), i16(1), i32(-3));
  EXPECT_EQ(held(), 0);
  EXPECT_EQ(store().GetMailSize(PlayerMail), 0);
}
