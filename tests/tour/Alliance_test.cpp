#include <nlohmann/json.hpp>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/Days.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameLayer/GeneralLayer/Slider.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceLayer.h"
#include "GameLayer/LayerModule/AllianceLayer/DiplomacyLayer.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "engine/ui/EditBox.h"
#include "engine/ui/Menu.h"
#include "engine/ui/TextField.h"
#include "tests/server/ServerTest.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// A new player among others, who are in alliances or in none.
class AllianceTour : public GameTour {
 protected:
  static constexpr int kOwn = 1000100;  // the id after the last one

  /// `alliances` are those of the world's file; `own` goes into the player's record.
  void enterWith(const std::string& alliances, const std::string& own = "") {
    std::string players;
    const char* const names[] = {"晨星", "白狼", "黑骑士", "铁山", "Alexander the Great", "雪莲"};
    for (int i = 0; i < 6; ++i)
      players += "\"" + std::to_string(kOwn - 6 + i) + R"(": {"name": ")" + names[i] + R"(", "icon": )" +
                 std::to_string(i + 1) + R"(, "x": )" + std::to_string(20 + i) +
                 R"(, "y": 30, "accounts": [{"type": 0}], "lord": {"5301": )" + std::to_string(9 + i) + "}}" +
                 (i < 5 ? "," : "");
    order(
        "world",
        R"({"newPlayer": {"name": "Arthur", "icon": 3, "x": 30, "y": 31, "city": {"5020": 0, "5002": 15000}, "lord": {"5301": 12}, "effects": [])" +
            own + R"(}, "players": {)" + players + R"(}, "alliances": {)" + alliances + "}}");
    enterCity();
    ASSERT_EQ(GeneralDataManage::sharedInstance()->GetPlayID(), kOwn);
  }
  void openAlliance() {
    unsigned id;
    ASSERT_TRUE(waitFor([&id] { return AllianceInfoDataManage::GetIntance()->GetAID(id) == 0; }));
    run(1);
    tap(MainCityLayer::current()->getBottomMenu()->getChildByTag(14));
    run(0.5f);
    waitUntilFree();
  }
  void closeAlert() {
    waitUntilFree();
    tap(see("确认"));
    run(0.5f);
  }
  void openTab(const char* title) {
    tap(see(title));
    run(0.6f);
    waitUntilFree();
  }
  void closeWindow() {
    tap(named("close"));
    run(0.5f);
  }
  void loseAnswerTo(Node* button) {
    const Weak<ObliqueMap> city = any<ObliqueMap>();
    order("misbehave?cut=4&times=1");
    tap(button);
    ASSERT_TRUE(waitFor([&] { return !city && any<ObliqueMap>(); }, 30)) << "the city is loaded anew";
    openAlliance();
  }
  int points() {
    AMemberState state;
    EXPECT_TRUE(waitFor([&] { return AllianceInfoDataManage::GetIntance()->GetAMState(state) == 0; }));
    return state.points;
  }
  static unsigned ownAlliance() {
    unsigned id;
    AllianceInfoDataManage::GetIntance()->GetAID(id);
    return id;
  }
  static int gold() { return int(playerData<PlayerSceneData>()->GetModuleProperty(Property::Gold)); }
};
class AllianceLook : public AllianceTour {};

/// Another player, who acts by the protocol alone.
struct Other : TestClient {
  explicit Other(int id) : TestClient(LOGIN_PORT) { enter(id); }
  template <class... Numbers>
  void act(int action, Numbers... numbers) {
    tell(0x100c, uint16_t(action), u32(numbers)...);
  }
};
enum {
  Appoint = 87,
  Demote = 89,
  Approve = 91,
  Reject = 93,
  Expel = 95,
  Accept = 97,
  Upgrade = 101,
  Apply = 111,
  Invite = 115,
  CancelInvitation = 117
};

INSTANTIATE_TEST_SUITE_P(Window, AllianceTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);
INSTANTIATE_TEST_SUITE_P(Window, AllianceLook, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);

}  // namespace

TEST_P(AllianceLook, LookingForOne) {
  std::string alliances;
  for (int i = 1; i <= 7; ++i)
    alliances +=
        "\"" + std::to_string(i) + R"(": {"name": ")" + (i % 2 ? "北境守护者联盟" : "Lions of the North") +
        R"(", "level": )" + std::to_string(i) + R"(, "construction": )" + std::to_string(i * 20000) +
        R"(, "introduction": "守望相助。君主等级达到10级以上，欢迎加入！每天贡献，共同成长。", "president": )" +
        std::to_string(kOwn - 1 - i % 6) + "}" + (i < 7 ? "," : "");
  enterWith(alliances);
  openAlliance();
  see("点击联盟列表,申请联盟.");
  picture("no_alliance");
  tap(showing("联盟列表"));
  run(0.5f);
  see("1/2");
  see("雪莲");
  picture("alliance_list");
  tap(showing("查看"));
  run(0.5f);
  see("申请加入");
  picture("alliance_card");
}

TEST_P(AllianceLook, ThePresidentsWindow) {
  enterWith(
      R"("3": {"name": "雄狮盟", "introduction": "君主8级以上，欢迎加入！", "notice": "今晚八点一起出征。",
                     "level": 2, "construction": 1600, "president": 1000100, "managers": [1000094],
                     "members": [1000095, 1000098], "applicants": [1000096, 1000097], "invited": [1000099],
                     "points": {"1000100": {"left": 250, "contributed": 1250},
                                "1000094": {"left": 30, "contributed": 12500}}})");
  openAlliance();
  see("1600/1500");
  picture("alliance");
  openTab("联盟福利");
  picture("alliance_welfare");
  openTab("联盟成员");
  picture("alliance_members");
  tap(beside(see("Alexander"), "操作"));
  run(0.5f);
  picture("alliance_member");
  tap(see("取消"));
  openTab("联盟贡献");
  drag(any<Slider>()->getButton(), {60, 0});
  picture("alliance_contribution");
  openTab("抽奖");
  tap(named("card4"));
  waitUntilFree();
  run(0.2f);
  picture("alliance_lottery_first");
  run(3.2f);
  picture("alliance_lottery");

  openTab("联盟信息");
  tap(see("审核"));
  see("黑骑士");
  waitUntilFree();
  picture("alliance_applications");
  tap(named("1000096"));
  run(0.5f);
  picture("alliance_application");
  tap(see("同意"));
  run(0.5f);
  openTab("取消邀请");
  picture("alliance_invitations");
  openTab("邀请入盟");
  picture("alliance_invite");
}

TEST_P(AllianceTour, ANewPlayerIsRejectedInvitedAndTaken) {
  enterWith(R"("3": {"name": "雄狮盟", "level": 2, "president": 1000099},
               "4": {"name": "银鹿盟", "level": 1, "president": 1000098})");
  Other lion(1000099), stag(1000098);
  openAlliance();
  tap(see("联盟列表"));
  run(0.5f);
  tap(beside(see("雄狮盟"), "查看"));
  run(0.5f);
  tap(see("申请加入"));
  see("成功发送申请.");
  run(0.5f);
  closeAlert();
  tap(see("申请加入"));
  see("已经有联盟申请!");
  run(0.5f);
  closeAlert();
  closeWindow();
  closeWindow();
  see("您已申请加入 雄狮盟.");

  lion.act(Reject, 1000099, kOwn, 3);
  see("点击联盟列表,申请联盟.");
  stag.act(Invite, kOwn, 4);
  see("银鹿盟 联盟邀请你加入.");
  picture("invited");
  tap(see("拒绝"));
  see("点击联盟列表,申请联盟.");

  tap(see("联盟列表"));
  run(0.5f);
  tap(named("name"));
  type("银鹿");
  tap(showing("申请"));
  see("没有找到相应联盟!");
  run(0.5f);
  closeAlert();
  tap(named("name"));
  type("盟");
  tap(showing("申请"));
  see("成功发送申请.");
  run(0.5f);
  closeAlert();
  closeWindow();
  stag.act(Approve, 1000098, kOwn, 4);
  see("恭喜您！您的加入盟申请已经通过了审合");
  run(0.5f);
  closeAlert();
  EXPECT_FALSE(any<DiplomacyLayer>()) << "it has closed";
  openAlliance();
  see("银鹿盟");
  see("退出");
}

TEST_P(AllianceTour, WhoLooksForAnAllianceSeesWhatOthersHaveDoneMeanwhile) {
  enterWith(
      R"("3": {"name": "雄狮盟", "president": 1000099}, "4": {"name": "银鹿盟", "president": 1000098})");
  Other lion(1000099), falcon(1000097);
  openAlliance();
  lion.act(Invite, kOwn, 3);
  see("雄狮盟 联盟邀请你加入.");
  lion.act(CancelInvitation, kOwn, 3);
  run(1);
  tap(see("同意"));
  see("操作失败,请重试!");
  run(0.5f);
  closeAlert();
  see("点击联盟列表,申请联盟.");

  const auto applyTo = [this](const char* name, const char* answer) {
    tap(named("name"));
    type(name);
    tap(showing("申请"));
    see(answer);
    run(0.5f);
    closeAlert();
  };
  tap(see("联盟列表"));
  run(0.5f);
  see("银鹿盟");
  waitUntilFree();
  applyTo("游隼盟", "没有找到相应联盟!");
  order("world", R"({"alliances": {"4": null, "5": {"name": "游隼盟", "president": 1000097}}})");
  applyTo("", "成功发送申请.");
  falcon.act(Reject, 1000097, kOwn, 5);
  run(1);
  applyTo("", "成功发送申请.");
  closeWindow();
  see("您已申请加入 游隼盟.");
  order("world", R"({"alliances": {"5": {"applicants": []}}})");
  closeWindow();
  openAlliance();
  tap(see("联盟列表"));
  see("游隼盟");
  EXPECT_TRUE(waitFor([this] { return !showing("银鹿盟"); }));
  tap(beside(see("游隼盟"), "查看"));
  run(0.5f);
  tap(see("申请加入"));
  see("成功发送申请.");
  run(0.5f);
  closeAlert();
  falcon.act(Approve, 1000097, kOwn, 5);
  see("恭喜您！");
  run(0.5f);
  closeAlert();
  run(1);
  EXPECT_FALSE(any<WindowLayer>()) << "all windows for who has none";
}

TEST_P(AllianceTour, AMemberGivesDrawsAndCollectsOnceADay) {
  enterWith(R"("3": {"name": "雄狮盟", "level": 1, "president": 1000099, "members": [1000100]})");
  openAlliance();
  openTab("联盟贡献");
  EXPECT_FALSE(dynamic_cast<MenuItem*>(showing("贡献")->getParent())->isEnabled()) << "nothing is chosen";
  const int before = gold();
  drag(any<Slider>()->getButton(), {150, 0});
  tap(showing("贡献"));
  waitUntilFree();
  const int given = before - gold();
  EXPECT_GT(given, 11000);
  EXPECT_EQ(given % 100, 0);
  EXPECT_EQ(points(), given / 100);

  openTab("抽奖");
  tap(named("card8"));
  ASSERT_TRUE(waitFor([&] { return points() == given / 100 - 100; }));
  tap(showing("联盟福利"));
  run(0.6f);
  tap(showing("领取"));
  see("成功领取联盟福利!");
  run(0.5f);
  closeAlert();
  EXPECT_EQ(points(), given / 100 - 110);
  see("离下次领取:");
  picture("welfare_collected");
  openTab("抽奖");
  EXPECT_TRUE(mentioning("你所获得的奖励")) << "the board that was left while it turned";

  const int goldNow = gold(), pointsNow = points();
  restart();
  enterCity();
  EXPECT_EQ(gold(), goldNow);
  openAlliance();
  EXPECT_EQ(points(), pointsNow);
  openTab("联盟福利");
  see("离下次领取:");
  const time_t now = CGamePlayer::SharedIntance()->GetRemoteTime().time();
  skip(int(nextDay(now) - now) + 2);
  EXPECT_TRUE(waitFor([this] { return !showing("离下次领取:"); }, 20));
  tap(showing("领取"));
  see(points() < 10 ? "当前联盟贡献不足" : "成功领取联盟福利!");
}

TEST_P(AllianceTour, WhoIsExpelledIsToldAndHisArmyComesHome) {
  enterWith(
      R"("3": {"name": "雄狮盟", "level": 2, "president": 1000099, "members": [1000100, 1000098]})",
      R"(, "research": {"5101": 1}, "marches": {"out": [{"type": 3, "target": 1000098, "state": 4, "begin": )" +
          std::to_string(time(nullptr)) +
          R"(, "seconds": 86400, "distance": 600, "troops": {"5101": 120}}]})");
  Other president(1000099);
  openAlliance();
  tap(see("退出"));
  run(0.5f);
  closeAlert();
  see("您已支援盟友或您被友军驻扎,请先撤离驻军");
  run(0.5f);
  closeAlert();
  president.act(Expel, 1000099, kOwn, 3);
  see("您已经被联盟管理员移出联盟了。");
  run(0.5f);
  closeAlert();
  EXPECT_FALSE(any<AllianceLayer>());
  skip(1800);
  EXPECT_TRUE(
      waitFor([] { return playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsAtHome) == 120; }));
  openAlliance();
  see("点击联盟列表,申请联盟.");
}

TEST_P(AllianceTour, AFounderLeadsHisAlliance) {
  enterWith(R"("3": {"name": "雄狮盟", "president": 1000099})");
  auto* lord = playerData<LordDataManage>();
  auto* city = playerData<PlayerSceneData>();
  openAlliance();
  const auto isRefused = [this](const char* reason) {
    tap(named("found"));
    see(reason);
    run(0.5f);
    closeAlert();
  };
  lord->SetModuleProperty(OperateSet, Property::LordLevel, 4);
  isRefused("君主等级最少达到5级才能创建联盟!");
  lord->SetModuleProperty(OperateSet, Property::LordLevel, 12);
  city->SetModuleProperty(OperateSet, Property::Gold, 9999);
  isRefused("当前金币数量不足10,000不能创建联盟!");
  city->SetModuleProperty(OperateSet, Property::Gold, 15000);
  isRefused("联盟名必须大于6个英文或2个汉字!");
  any<EditBox>()->setText("　　　");
  isRefused("输入名字包含非法字符");
  any<EditBox>()->setText("");
  tap(any<EditBox>());
  type("雄狮盟");
  const auto found = [this] {
    tap(named("found"));
    see("这将花费10,000金币.");
    run(0.5f);
    closeAlert();
  };
  found();
  see("该联盟名称已存在!");
  run(0.5f);
  closeAlert();
  tap(any<EditBox>());
  type("%d");
  found();
  see("创建联盟成功!");
  run(0.5f);
  closeAlert();
  EXPECT_EQ(gold(), 5000);
  openAlliance();
  see("雄狮盟%d");

  // One is invited, one applies and is taken, one is rejected.
  const unsigned own = ownAlliance();
  Other invited(1000094), taken(1000095), rejected(1000096);
  tap(see("审核"));
  run(0.6f);
  openTab("邀请入盟");
  tap(any<EditBox>());
  type("1000094");
  tap(showing("邀请"));
  see("成功发送邀请!");
  run(0.5f);
  closeAlert();
  invited.act(Accept, 1000094, own);
  see("2/20");
  taken.act(Apply, 1000095, own);
  rejected.act(Apply, 1000096, own);
  run(1);
  openTab("批准入盟");
  const auto answer = [this](const char* player, const char* button) {
    ASSERT_TRUE(named(player, 5));
    tap(named(player));
    run(0.5f);
    tap(see(button));
    run(0.5f);
    waitUntilFree();
  };
  answer("1000095", "同意");
  answer("1000096", "拒绝");
  see("返回玩家列表为空!");
  closeWindow();
  see("3/20");
  order("world",
        R"({"players": {"1000093": {"name": "苍鹰", "x": 31, "y": 31, "accounts": [{"type": 0}]}}})");
  tap(see("审核"));
  run(0.6f);
  openTab("邀请入盟");
  see("苍鹰");
  closeWindow();

  openTab("联盟成员");
  const auto operate = [this](const char* name, const char* choice, const char* result) {
    tap(beside(see(name), "操作"));
    run(0.5f);
    tap(see(choice));
    tap(see("确定"));
    see(result);
    run(0.5f);
    closeAlert();
  };
  operate("白狼", "元老", "任命元老成功!");
  operate("晨星", "禅让", "你确定要把盟主的职位让给 晨星 吗?");
  see("禅让成功!");
  run(0.5f);
  closeAlert();
  openTab("联盟信息");
  tap(see("退出"));
  run(0.5f);
  closeAlert();
  EXPECT_TRUE(waitFor([this] { return !any<AllianceLayer>(); }));
  run(0.5f);
  city->SetModuleProperty(OperateSet, Property::Gold, 15000);
  openAlliance();
  tap(any<EditBox>());
  type("又一个联盟");
  found();
  see("您退出联盟未满一天,无法创建联盟!");
}

TEST_P(AllianceTour, TheLastPlaceIsGone) {
  enterWith(R"("3": {"name": "雄狮盟", "level": 1, "president": 1000099, "invited": [1000100], "members": [
               1000094, 1000095, 1000096, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26]})");
  order("world", "{}");  // where he is known now
  openAlliance();
  tap(see("同意"));
  see("联盟成员已满");
  run(0.5f);
  closeAlert();
  see("雄狮盟 联盟邀请你加入.");
}

TEST_P(AllianceTour, ALostAnswerCostsNothingTwice) {
  enterWith(R"("3": {"name": "雄狮盟", "president": 1000099})");
  openAlliance();
  tap(any<EditBox>());
  type("银鹿盟");
  tap(named("found"));
  see("这将花费10,000金币.");
  run(0.5f);
  loseAnswerTo(see("确认"));
  see("银鹿盟");
  EXPECT_EQ(gold(), 5000);

  openTab("联盟贡献");
  drag(any<Slider>()->getButton(), {170, 0});
  loseAnswerTo(showing("贡献"));
  EXPECT_LT(gold(), 1500);
  EXPECT_EQ(gold() + 100 * points(), 5000);
  const int before = points();
  openTab("联盟福利");
  loseAnswerTo(showing("领取"));
  EXPECT_EQ(points(), before - 10);
  openTab("联盟福利");
  see("离下次领取:");
}

TEST_P(AllianceTour, APresidentRunsHisAlliance) {
  enterWith(R"("3": {"name": "雄狮盟", "level": 1, "construction": 400, "president": 1000100,
               "managers": [1000094, 1000095], "members": [1000096],
               "points": {"1000100": {"left": 250, "contributed": 250}}})");
  // On a slow line the button is pressed before the game knows of the alliance.
  run(1);
  order("misbehave?late=700");
  AllianceInfoDataManage::GetIntance()->ClearAInfo();
  tap(MainCityLayer::current()->getBottomMenu()->getChildByTag(14));
  see("400/500", 10);
  order("misbehave");
  waitUntilFree();
  tap(showing("升级"));
  see("当前联盟建设值不足");
  run(0.5f);
  closeAlert();
  order("world", R"({"alliances": {"3": {"construction": 600}}})");  // the members give
  tap(showing("升级"));
  see("100/1500");
  see("4/25");
  tap(any<TextField>());
  type("今晚八点");
  tap(showing("保存"));
  waitUntilFree();
  EXPECT_FALSE(showing("保存"));

  openTab("联盟成员");
  tap(beside(see("黑骑士"), "操作"));
  run(0.5f);
  tap(see("元老"));
  tap(see("确定"));
  see("元老数量已达上限");
  run(0.5f);
  closeAlert();
  order("world", R"({"alliances": {"3": {"members": []}}})");  // he leaves
  tap(see("移除"));
  tap(see("确定"));
  see("操作失败!");
  run(0.5f);
  closeAlert();
  EXPECT_TRUE(waitFor([this] { return !showing("移除"); }));

  openTab("联盟信息");
  tap(see("审核"));
  run(0.6f);
  openTab("邀请入盟");
  tap(see("雪莲"));  // the name is as good as the picture
  run(0.5f);
  tap(mentioning("邀请 雪莲 加入联盟.") ? showing("邀请") : nullptr);
  see("成功发送邀请!");
  run(0.5f);
  closeAlert();
  closeWindow();

  openTab("抽奖");
  loseAnswerTo(named("card4"));
  EXPECT_EQ(points(), 150);
  see("今晚八点");
  openTab("抽奖");
  tap(named("card5"));
  EXPECT_TRUE(waitFor([this] { return points() == 50; })) << "the board can be used again";

  openTab("联盟信息");
  tap(see("解散联盟"));
  see("联盟内只剩盟主一人,才可解散联盟.");
  run(0.5f);
  closeAlert();
  order("world", R"({"alliances": {"3": {"managers": [], "members": []}}})");  // they leave
  tap(see("解散联盟"));
  see("你要解散联盟吗?");
  run(0.5f);
  closeAlert();
  EXPECT_TRUE(waitFor([this] { return !any<AllianceLayer>(); }));
  openAlliance();
  see("点击联盟列表,申请联盟.");
}

TEST_P(AllianceTour, ALetterReachesWhoIsInTheAllianceWhenItIsSent) {
  enterWith(R"("3": {"name": "雄狮盟", "president": 1000100, "members": [1000094, 1000095]})");
  tap(any<MainCityLayer>()->getButtonMail());
  waitUntilFree();
  tap(see("写信"));
  run(0.5f);
  tap(named("union"));
  tap(showing("请输入"));
  type("守城");
  tap(see("请输入内容"));
  type("今晚八点");
  order("world", R"({"alliances": {"3": {"members": [1000095, 1000096]}}})");
  tap(see("发送"));
  see("发送成功!");
  const auto players = nlohmann::json::parse(order("world"))["players"];
  for (const auto& [player, letters] : {std::pair{"1000094", 0u}, {"1000095", 1u}, {"1000096", 1u}})
    EXPECT_EQ(players[player]["mails"].size(), letters) << player;
}

TEST_P(AllianceTour, ADemotedManagerRecruitsNoMore) {
  std::string notice = "Sailors";
  while (notice.size() < 250) notice += " and men";
  enterWith(
      R"("3": {"name": "雄狮盟", "construction": 500, "president": 1000099, "managers": [1000100],
               "members": [1000094], "applicants": [1000096], "notice": ")" +
      notice + R"("})");
  Other president(1000099);
  openAlliance();
  tap(see("审核"));
  run(0.5f);
  see("黑骑士");
  president.act(Reject, 1000099, 1000096, 3);
  see("返回玩家列表为空!");
  president.act(Demote, 1000099, kOwn, 3);
  EXPECT_TRUE(waitFor([this] { return !showing("批准入盟"); }));
  see("退出");

  // He reads all of a long notice.
  Node* text = see("Sailors");
  const float top = text->getPositionY();
  ASSERT_LT(top, 0);
  picture("alliance_notice");
  drag(text, {0, 60});
  run(1);
  EXPECT_EQ(text->getPositionY(), 0);
  picture("alliance_notice_end");
  president.tell(0x100c, 105, u32(1000099), u32(3), "今晚八点");
  see("今晚八点");
  president.act(Upgrade, 1000099, 3, 0);
  see("3/25");
  openTab("联盟成员");
  see("晨星");
  president.act(Expel, 1000099, 1000094, 3);
  EXPECT_TRUE(waitFor([this] { return !showing("晨星"); }));
  EXPECT_EQ(AllianceInfoDataManage::GetIntance()->GetProductionBonus(), 4);
}

TEST_P(AllianceTour, AManagerResigns) {
  enterWith(R"("3": {"name": "雄狮盟", "president": 1000099, "managers": [1000100]})");
  openAlliance();
  tap(see("辞职"));
  run(0.5f);
  closeAlert();
  see("退出");
  EXPECT_FALSE(showing("辞职"));
}
