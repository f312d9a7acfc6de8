/*
 * Walks through the mailbox as a player does: reading, paging, deleting, answering, writing and
 * claiming gifts. Most tests use MailTour's enterWith, which puts mails into the new player's
 * record as JSON before he logs in, and then tap by the visible text. Letters that come during
 * play are sent by a second client, bo. Two tests cut the connection on purpose to see that
 * nothing is sent or credited twice.
 */
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/Rules/BattleReport.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/LayerModule/EmailLayer/EmailLayer.h"
#include "GameLayer/LayerModule/FriendLayer/EmailFriendListLayer.h"
#include "GameLayer/LayerModule/FriendLayer/SinglePlayerLayer.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "tests/server/ServerTest.h"
#include "tests/tour/GameTour.h"

using namespace eng;

TEST_P(GameTour, ANewPlayerReadsTheGreetingAndClaimsTheGift) {
  constexpr int kGift = 24105;
  enterCity();
  const auto unread = [] { return playerData<PlayerMailData>()->GetNewMailSize(); };
  // Two mails wait for a new player, the gift above the greeting. Opening one makes it read, so
  // the count goes 2, 1, 0.
  EXPECT_TRUE(waitFor([&] { return unread() == 2; }));
  tap(any<MainCityLayer>()->getButtonMail());
  see("2/200");
  tap(see("欢迎您"));
  see("欢迎来到这片大陆");
  run(0.5f);
  picture("mail_greeting");
  EXPECT_EQ(unread(), 1);
  tap(see("上一封"));
  see("领取附件");
  run(0.5f);
  picture("mail_gift");
  tap(see("领取附件"));
  see("已领取");
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(kGift), 3);
  EXPECT_EQ(unread(), 0);
  tap(see("返回"));
  see("1/1");
  restart();
  enterCity();
  // After the restart this count comes from the server, so the claim was stored there and not just
  // shown.
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(kGift), 3);
}

TEST_P(GameLook, Mail) {
  enterCity();
  tap(any<MainCityLayer>()->getButtonMail());
  see("欢迎您");
  run(0.5f);
  picture("mail");
  tap(see("收信"));
  see("当前没有邮件");
  run(0.5f);
  picture("mail_letters");
  tap(see("写信"));
  run(0.5f);
  picture("mail_writing");
}

namespace {

/// The new player has the mails that a test gives him.
class MailTour : public GameTour {
 protected:
  static constexpr int kOwn = 1000100;

  /// Another player, and the new player's mails.
  void enterWith(const std::string& mails, const std::string& more = "") {
    order("world",
          R"({"newPlayer": {"city": {"5020": 0}, "effects": [], "lastMail": 500, "mails": [)" + mails +
              R"(]}, "players": {"1000099": {"name": "白狼", "accounts": [{"type": 0}], "x": 20, "y": 20}})" +
              more + "}");
    enterCity();
    ASSERT_EQ(GeneralDataManage::sharedInstance()->GetPlayID(), kOwn);
    tap(any<MainCityLayer>()->getButtonMail());
    waitUntilFree();
  }
  // Title and text go into the JSON as they are, so neither may hold a quotation mark or a
  // backslash.
  static std::string mail(int id, int type, const std::string& title, const std::string& text) {
    return R"({"id": )" + std::to_string(id) + R"(, "type": )" + std::to_string(type) +
           R"(, "sender": 1000099, "title": ")" + title + R"(", "text": ")" + text + R"("})";
  }
  static std::string mails(int first, int last) {
    std::string all;
    for (int id = first; id <= last; ++id)
      all += (id > first ? "," : "") +
             mail(id, 0, "第" + std::to_string(id) + "封", "内容" + std::to_string(id));
    return all;
  }
};

INSTANTIATE_TEST_SUITE_P(Window, MailTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

}  // namespace

TEST_P(MailTour, TwoHundredMailsAreReadByPagesAndByArrows) {
  enterWith(mails(1, 200));
  tap(see("收信"));
  see("第200封");
  // Six mails to a page, the newest first: 200 / 6 rounded up is 34, and page 1 holds 200 to 195.
  see("1/34");
  see("200/200");
  for (int page = 2; page <= 4; ++page) {
    drag(see("封"), {0, 120});
    see(std::to_string(page) + "/34");
    waitUntilFree();
    run(0.5f);
    // The first mail of the page: 206 - 12 = 194 on page 2, 206 - 24 = 182 on page 4.
    see("第" + std::to_string(206 - 6 * page) + "封");
  }
  tap(see("第177封"));
  see("内容177");
  // 177 is the last mail of page 4, so the first step already leaves the pages that the list has
  // shown. After 16 steps 161 is open.
  for (int id = 176; id > 160; --id) {
    tap(see("下一封"));
    see("内容" + std::to_string(id));
  }
  tap(see("上一封"));
  see("内容162");
  tap(see("返回"));
  // Page 7 holds 164 to 159, so the list has followed the arrows to the mail read last, 162.
  see("7/34");
  run(0.5f);
  picture("mail_many");
  tap(beside(see("第162封"), "删除"));
  run(0.5f);
  tap(see("确认"));
  see("199/200");
  EXPECT_FALSE(showing("第162封"));
  run(0.5f);
  tap(see("全部删除"));
  run(0.5f);
  tap(see("确认"));
  see("当前没有邮件");
  see("0/200");
}

TEST_P(MailTour, AFriendRequestIsAnsweredAmongOtherMails) {
  enterWith(mail(1, 400, "1", "1") + "," + mail(2, 101, "1000099", "1000099") + "," +
            mail(3, 200, "1000099", "1000099"));
  // The record of 1000100 exists only once the role has been made, hence after enterWith.
  order("world", R"({"players": {"1000100": {"friends": {"askers": [1000099]}}}})");
  tap(see("白狼请求加您为好友"));
  see("白狼想和您成为好友");
  run(0.5f);
  picture("mail_friend");
  tap(showing("同意"));
  run(0.5f);
  tap(see("确认"));
  EXPECT_TRUE(waitFor([this] { return !showing("同意"); }));
  // The answered request is gone, so mails 3 and 1 are left. Next leads to 1, and back from there
  // goes straight to 3.
  see("2/200");
  waitUntilFree();
  tap(see("下一封"));
  see("君主任务");
  tap(see("上一封"));
  see("已向您宣战");
}

TEST_P(MailTour, ReportsOfScoutsAndBattlesOpen) {
  BattleReport battle{.target = kOwn, .begin = "2014-03-05 08:07:06"};
  battle.attacker.playerID = 1000099;
  battle.defender.playerID = kOwn;
  battle.defender.won = true;
  // The newest is read first, so the test meets these from 6 down to 1. In the scouts' texts a
  // list follows its length, as in 6,100,200,300,400,500,60000.
  enterWith(
      mail(1, 206, "1000099,24106", "1000099,24106,6,100,200,300,400,500,60000") + "," +
      mail(2, 206, "1000099,24107", "1000099,24107,6,100,200,300,400,500,60000,3,10,20,30") + "," +
      mail(
          3, 206, "1000099,24108",
          "1000099,24108,3,10,20,30,6,1,2,3,4,5,6,100,200,300,400,500,60000,11,12,13,14,15,16,21,22,23,24,25,"
          "26,120,7") +
      "," + mail(4, 201, "1000099", "1000099") + "," +
      mail(5, 204, "1000099,1", "1000099,1,1,3,3,2,1,1,1,50,20,0,0,5,0") + "," +
      mail(6, 203, "1000099,1", writeBattleReport(battle) + ",1000099,1"));
  tap(see("白狼来犯，防守胜利"));
  tap(showing("查看详情"));
  see("您胜利了!");
  see("守方:");
  run(0.5f);
  tap(named("close"));
  run(0.5f);
  tap(see("返回"));
  tap(see("支援白狼的战斗胜利"));
  tap(showing("查看详情"));
  see("盟军详情");
  run(0.5f);
  tap(named("close"));
  run(0.5f);
  tap(see("下一封"));
  tap(showing("请求支援"));
  see("您还未加入联盟");
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  for (const char* scout : {"master", "veteran", "soldier"}) {
    tap(see("下一封"));
    see("矮人步兵");
    see("60000");
    run(0.5f);
    picture(std::string("mail_scout_") + scout);
  }
}

TEST_P(MailTour, MailThatComesIsShownAndNeverDeletedUnseen) {
  enterWith(R"({"id": 1, "type": 100, "title": "24105", "text": "24105", "gift": 24105, "count": 3},)" +
            mail(2, 400, "1", "1"));
  TestClient bo(LOGIN_PORT);
  bo.enter();
  bo.tell(0x1012, 3, "Bo", u8(1), u8(3));
  const auto write = [&bo](const char* title) {
    bo.tell(0x100a, 5, bo.player, List<u16, i32>{kOwn}, title, "内容", i16(1), i32(0));
  };
  // Leaves the question open, so that a test can let a letter come in before it is confirmed.
  const auto deleteAll = [this] {
    run(0.5f);
    tap(see("全部删除"));
    run(0.5f);
  };
  tap(see("收信"));
  see("当前没有邮件");
  write("第一封");
  see("第一封");
  waitUntilFree();
  deleteAll();
  write("第二封");
  see("第二封");
  waitUntilFree();
  // The second letter came while the question was open. Confirming must not delete what he had not
  // seen when he asked, so the 2 first mails and the 2 letters still make 4.
  tap(see("确认"));
  run(0.5f);
  tap(see("取消"));  // he is asked once more
  run(0.5f);
  see("4/200");
  deleteAll();
  tap(see("确认"));
  see("当前没有邮件");
  tap(see("消息"));
  deleteAll();
  tap(see("确认"));
  // Of the two messages the one with the unclaimed gift stays.
  see("1/200");
  see("获得侦察鹰");
}

TEST_P(MailTour, WhatComesIntoAFullMailboxTakesThePlaceOfTheOldest) {
  std::string all = mails(1, 5);
  // 5 letters and 195 messages fill the box to its 200. Letter 1 is the oldest of all.
  for (int id = 6; id <= 200; ++id) all += "," + mail(id, 400, "1", "1");
  enterWith(all);
  tap(see("收信"));
  see("第5封");
  TestClient bo(LOGIN_PORT);
  bo.enter();
  bo.tell(0x1012, 3, "Bo", u8(1), u8(3));
  bo.next(), bo.next();
  const auto write = [&bo](const std::string& title) {
    bo.ask(0x100a, 5, bo.player, List<u16, i32>{kOwn}, title, "内容", i16(1), i32(0));
  };
  write("来信");
  see("来信");
  see("200/200");
  EXPECT_TRUE(waitFor([this] { return !showing("第1封"); }));

  for (int i = 1; i <= 12; ++i) write("来信" + std::to_string(i));
  see("来信12");
  waitUntilFree();
  drag(see("来信12"), {0, 120});
  // 13 letters have come: page 1 holds 来信12 to 来信7, and page 2 ends with 来信1.
  EXPECT_TRUE(showing("来信1", 5));
}

TEST_P(MailTour, ALetterIsAnsweredWhateverTheConnectionDoes) {
  enterWith(mail(1, 0, "今晚八点一起守城吧", "内容1"));
  tap(see("收信"));
  drag(see("今晚八点"), {80, 0});
  EXPECT_FALSE(showing("内容1"));
  tap(see("今晚八点"));
  see("白狼");
  tap(see("回复"));
  see("回复：今晚八点");
  run(0.5f);
  picture("mail_reply");
  tap(showing("好友"));
  see("当前没有好友!");
  EXPECT_FALSE(mentioning("添加好友"));
  run(0.5f);
  tap(see("取消"));
  run(0.5f);

  const Weak<EmailLayer> window = EmailLayer::getInstance();
  order("misbehave?cut=0&times=1");
  tap(see("发送"));
  // The weak reference turns null when the window is destroyed, which shows that the lost
  // connection was noticed.
  ASSERT_TRUE(waitFor([&] { return !window && any<MainCityLayer>(); }, 20));
  waitUntilFree();
  tap(any<MainCityLayer>()->getButtonMail());
  waitUntilFree();
  tap(see("写信"));
  see("白狼");
  tap(see("发送"));
  see("发送成功!");
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  tap(see("发送"));
  see("该邮件已发送成功!");
  // The title is cut to ten characters: the prefix takes 3, which leaves 7 of the original 9. The
  // quotation mark proves that it ends there.
  EXPECT_NE(order("world").find("回复：今晚八点一起守\""), std::string::npos);
}

TEST_P(MailTour, AFriendIsChosenAndGetsALetter) {
  order("world", R"({"newPlayer": {"friends": {"players": [1000099]}}})");
  enterWith("");
  tap(see("写信"));
  tap(see("发送"));
  see("收信人不能为空!");
  run(0.5f);
  tap(see("确认"));
  run(0.5f);
  tap(showing("好友"));
  run(0.5f);
  picture("mail_picker");
  tap(any<SinglePlayerLayer>());
  EXPECT_TRUE(waitFor([this] { return !any<EmailFriendListLayer>(); }));
  tap(showing("请输入"));
  type("守城");
  tap(see("请输入内容"));
  type("今晚八点一起守城。");
  run(0.2f);
  picture("mail_typed");
  tap(see("发送"));
  see("发送成功!");
  const std::string world = order("world");
  EXPECT_NE(world.find("今晚八点一起守城。"), std::string::npos);
}

TEST_P(MailTour, AGiftIsCreditedOnceWhateverTheConnectionDoes) {
  constexpr int kGift = 24105;
  std::string goods = R"("29000": 1)";
  // 200 kinds of goods, 29000 to 29199, leave no room for another.
  for (int id = 29001; id < 29200; ++id) goods += ", \"" + std::to_string(id) + "\": 1";
  order("world", R"({"newPlayer": {"goods": {)" + goods + "}}}");
  enterWith(R"({"id": 1, "type": 100, "title": "24105", "text": "24105", "gift": 24105, "count": 3})");
  const auto openGift = [this] {
    tap(see("获得侦察鹰"));
    see("x3");
  };
  openGift();
  tap(see("领取附件"));
  see("背包空间不足");
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(kGift), 0);
  // Empties the bag at the server; the game learns of it at the login after the restart.
  order("world", R"({"players": {"1000100": {"goods": null}}})");
  restart();
  enterCity();
  tap(any<MainCityLayer>()->getButtonMail());
  openGift();
  const Weak<EmailLayer> window = EmailLayer::getInstance();
  order("misbehave?cut=0&times=1");
  tap(see("领取附件"));
  ASSERT_TRUE(waitFor([&] { return !window && any<MainCityLayer>(); }, 20));
  waitUntilFree();
  tap(any<MainCityLayer>()->getButtonMail());
  openGift();
  // The claim may or may not have reached the server before the cut. If the button is still there
  // it is tapped again, and both ways must end with 3.
  if (Node* claim = showing("领取附件")) tap(claim);
  see("已领取");
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(kGift), 3);
}
