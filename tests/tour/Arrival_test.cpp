/*
 * Plays the way into the game by taps and waits: the login screens, the choice of a server, the
 * making of a role, and mail accounts. An order("world", ...) tells the server what there is, and
 * order("misbehave...") how its line is to fail; each goes out before the taps it concerns. What
 * is read from the data modules afterwards is compared with what the screens promised, and
 * restart() shows what was kept. ASSERT guards the steps on which later ones depend, EXPECT those
 * after which the test can go on.
 */
#include "GameClass/CGameManageModule.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameLayer/CSceneManage.h"
#include "GameLayer/GeneralLayer/IndicatorManager.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/LoginLayer/AccountBoundLayer.h"
#include "GameLayer/LayerModule/LoginLayer/CreateRoleLayer.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"
#include "GameLayer/LayerModule/LoginLayer/SelectServerView.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"
#include "engine/scene/Director.h"
#include "tests/support/JavaHost.h"
#include "tests/tour/GameTour.h"

using namespace eng;

TEST_P(GameLook, LoginScreens) {
  see("雄狮一区");
  run(1);
  picture("login");
  tap(see("雄狮一区"));
  picture("login_servers");
  tap(see("登录"));
  picture("login_types");
  tap(see("邮箱登录"));
  tap(named("close"));
  run(0.5f);
  tap(any<MenuItemButton>());
  see("记住密码");
  picture("login_mail");
  tap(see("注册"));
  see("确认:");
  picture("login_register");
  tap(see("返回"));
  tap(named("close"));

  // No button of today's screens opens these.
  LoginView* view = any<LoginView>();
  // The handler is called directly on the login screen, which therefore has to be the running one.
  view->selectLoginTypeClick();
  run(0.1f);
  picture("login_type_chooser");
  tap(Vec2{400, 20});
  view->addChild(SelectServerView::create(view), 3);
  run(0.1f);
  picture("login_server_chooser");
}

TEST_P(GameLook, CreateRole) {
  run(1);
  tap(any<MenuItemButton>());
  ASSERT_TRUE(any<CreateRoleLayer>(30));
  run(0.5f);
  picture("create_role");
}

// Seven servers are the point here: the counter says "1/2", so a page holds at least four of them
// and fewer than seven, and S7 stands on the second.
TEST_P(GameTour, ASmallChooserTurnsItsPages) {
  see("雄狮一区");  // the first question for servers is answered
  std::string servers;
  // A comma goes in front of all but the first entry, which gives {"id": 1, "name": "S1"},{"id":
  // 2, "name": "S2"} and so on.
  for (const char* id : {"1", "2", "3", "4", "5", "6", "7"})
    servers += std::string(servers.empty() ? "" : ",") + R"({"id": )" + id + R"(, "name": "S)" + id + "\"}";
  order("world", R"({"web": {"servers": [)" + servers + "]}}");
  // The login scene is entered anew, since the one on screen was built with the earlier list.
  CGameManageModule::SharedIntance()->GotoScene(kSceneLogin);
  see("S1");
  run(1);
  LoginView* view = any<LoginView>();
  // The login view is both the parent and the argument: the server chosen has to turn up on it. A
  // choice or a tap beside closes the chooser, so it is made afresh each time.
  const auto open = [&] {
    view->addChild(SelectServerView::create(view), 3);
    run(0.1f);
  };
  open();
  // Fixed points in the window; whoever moves the chooser's arrows has to change them too.
  constexpr Vec2 kLeft{65, 121}, kRight{257, 121}, kBeside{400, 200};
  // The arrows stop at both ends instead of going round: left on page 1 stays at "1/2", and right
  // on page 2 stays at "2/2". The walk must end on page 2, because S7 is tapped there.
  for (const auto& [arrow, page] :
       {std::pair{kLeft, "1/2"}, {kRight, "2/2"}, {kRight, "2/2"}, {kLeft, "1/2"}, {kRight, "2/2"}}) {
    tap(arrow);
    run(0.5f);
    EXPECT_TRUE(showing(page));
  }
  // Six points of movement make a drag of a touch that would otherwise count as a tap, and a tap
  // at this very place does close the chooser further down.
  touch(kBeside);
  moveTo(kBeside + Vec2{6, 0});
  letGo();
  EXPECT_TRUE(showing("2/2")) << "a drag closes nothing";
  tap(see("S7(正常)"));
  EXPECT_FALSE(showing("2/2"));
  EXPECT_TRUE(showing("S7")) << "on the login screen";
  open();
  tap(kBeside);
  EXPECT_FALSE(showing("1/2"));
}

/// What a login must bring back.
struct Role {
  int player = 0, icon = 0;
  std::string name;
  std::vector<double> lord;
  // Every member counts, the doubles exactly, so a value that comes back rounded makes two roles
  // differ.
  bool operator==(const Role&) const = default;

  // Collects the role from three data modules. It may be called while a login is still bringing
  // the data, which lets waitFor() poll it; without own player info the icon stays 0.
  static Role now() {
    Role role;
    role.player = GeneralDataManage::sharedInstance()->GetPlayID();
    if (const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo()) role.icon = own->iconId;
    const auto* lord = playerData<LordDataManage>();
    role.name = lord->GetModuleStringProperty(Property::Name);
    // The order fixes the indices used by the tests: 0 is the camp, 1 the attack, 3 the
    // intelligence, 5 and 6 the place on the map.
    for (const int value : {Property::Camp, Property::Attack, Property::Defence, Property::Intelligence,
                            Property::Stamina, Property::MapX, Property::MapY})
      role.lord.push_back(lord->GetModuleProperty(value));
    return role;
  }
};

// Goes from a chosen server through refused names to a role, then starts again and expects the
// same server and the same role.
TEST_P(GameTour, AFirstStartLeadsToARoleThatLasts) {
  // This player exists only so that the name "Arthur" is taken when it is tried below.
  order("world", R"({"players": {"1000900": {"name": "Arthur"}}})");
  see("雄狮一区");
  run(1);
  tap(see("雄狮一区"));
  tap(scrollTo("黑鹰三区"));
  tap(named("close"));
  run(0.5f);
  see("黑鹰三区");
  tap(any<MenuItemButton>());

  ASSERT_TRUE(any<CreateRoleLayer>(30));
  // Fifteen taps on the button with tag 1 lead to icon 16, and two on the one with tag 3 to camp
  // 3, as checked once the role is made.
  for (const auto& [tag, steps] : {std::pair{1, 15}, {3, 2}})
    for (int i = 0; i < steps; ++i) tap(tagged<MenuItemButton>(tag));
  EXPECT_FALSE(tagged<MenuItemButton>(1)) << "there are no more pictures";
  // Length isn't counted in bytes: "éé" has four in UTF-8 and is still too short. Wide characters
  // weigh more than Latin ones, since six Chinese ones are too long while the eight letters of
  // "Lancelot" pass. "(<>)" counts as empty because brackets are dropped.
  const std::pair<const char*, const char*> refused[] = {
      {"ab", "至少为四个字符"}, {"éé", "至少为四个字符"}, {"(<>)", "不能为空"},    {"九个字符太长", "过长"},
      {" abc", "非法字符"},     {"　　", "非法字符"},     {"Arthur", "用户名重复"}};
  for (const auto& [name, fault] : refused) {
    // Emptied first, so that a refused name left in the box can't run into the next one.
    any<EditBox>()->setText("");
    createRole(name);
    see(fault);
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
  }
  any<EditBox>()->setText("");
  picture("create_role_last");
  // The square brackets are dropped and the rest is kept, so the role is called "Lancelot".
  createRole("Lan[ce]lot");
  ASSERT_TRUE(any<ObliqueMap>(10));

  const Role role = Role::now();
  EXPECT_EQ(role.name, "Lancelot");
  EXPECT_EQ(role.icon, 16);
  EXPECT_EQ(role.lord[0], 3);
  EXPECT_GT(role.lord[3], role.lord[1]) << "the talent for intelligence";
  EXPECT_GE(role.lord[5], 0);

  restart();
  see("黑鹰三区");
  run(1);
  tap(any<MenuItemButton>());
  ASSERT_TRUE(any<ObliqueMap>(30)) << "without another role";
  // The map may be there before all the data are, hence the wait. The player's number is compared
  // too, so a second role with equal values wouldn't pass.
  EXPECT_TRUE(waitFor([&] { return Role::now() == role; }));
}

// The first visit ties the player to a server that the new list lacks. S6 is then offered although
// S5 comes first, as S6 is the one marked new.
TEST_P(GameTour, WhoseServerHasLeftTheListGetsAnother) {
  enterCity();
  order("world",
        R"({"web": {"servers": [{"id": 5, "name": "S5"}, {"id": 6, "name": "S6", "isNew": true}]}})");
  restart();
  see("S6");
  run(1);
  tap(see("S6"));
  picture("login_without_the_last_server");
  tap(named("close"));
  enterCity();
}

/// Whether the player is kept from touching anything.
static bool isCovered() {
  const Node* scene = Director::shared()->getRunningScene();
  // Two things can cover the screen: the loading layer, or an indicator manager. The latter is
  // looked for among the scene's direct children only, so one nested deeper would go unnoticed.
  return LoadingLayer::current() || std::ranges::any_of(scene->getChildren(), [](Node* node) {
           return dynamic_cast<IndicatorManager*>(node) != nullptr;
         });
}

// Breaks the connection at each step of a first login, then while a role is being chosen, then
// after it was sent. Each time the cover has to go and the player has to be able to continue.
TEST_P(GameTour, ALineThatBreaksAfterAnyStepLeavesAWayOn) {
  // Waits up to 40 seconds for the cover to go, then confirms a message if there is one. Some
  // breaks are told to the player and others mended silently, so both must be allowed.
  const auto rest = [this] {
    EXPECT_TRUE(waitFor([] { return !isCovered(); }, 40));
    run(0.5f);
    if (Node* told = showing("确认")) tap(told);
    run(1);
  };
  run(1);
  // Each pass lets one more answer through before the break; with answers at 2 the order reads
  // "misbehave?cut=0&times=1&after=2". The loop ends early once a login gets as far as the
  // creation of a role.
  for (int answers = 0; answers < 4 && !any<CreateRoleLayer>(); ++answers) {
    ASSERT_TRUE(any<LoginView>()) << "after " << answers << " answers";
    order("misbehave?cut=0&times=1&after=" + std::to_string(answers));
    tap(any<MenuItemButton>());
    rest();
  }
  // Without arguments the order ends the misbehaviour, so a cut that wasn't used up can't strike
  // later.
  order("misbehave");
  ASSERT_TRUE(any<CreateRoleLayer>());

  // Lost while he chooses, and before the server hears of the role: he is still there, with his choice.
  tap(tagged<MenuItemButton>(1));
  // In the first pass he does nothing after the loss; in the second he presses the button on a
  // line already closed.
  for (const bool pressesDone : {false, true}) {
    NetCenter::sharedNetCenter()->close();
    if (pressesDone) createRole("Percival");
    // The cover must be seen first. Otherwise rest() could look before the loss is noticed, find
    // nothing covered and return at once.
    ASSERT_TRUE(waitFor([] { return isCovered(); }));
    rest();
    ASSERT_TRUE(any<CreateRoleLayer>());
  }
  // Lost just after the server has taken the role.
  waitFor([] { return false; }, 0.5f);  // all other answers have come
  skipNetSeconds(31);  // one more break at once would look like another device
  order("misbehave?cut=0&times=1");
  // The name typed in the second pass is still in the box, so the button alone sends "Percival".
  tap(see("完成创建"));
  ASSERT_TRUE(any<ObliqueMap>(20));
  rest();
  EXPECT_EQ(playerData<LordDataManage>()->GetModuleStringProperty(Property::Name), "Percival");
  EXPECT_FALSE(any<CreateRoleLayer>());
}

// Gives one reason for refusal after another. Each try must tell the present reason, not an
// earlier one, and leave the screen free for the next; at the end the same run of the game gets
// in.
TEST_P(GameTour, ARefusalLastsOnlyAsLongAsItsReason) {
  constexpr const char* kNoServer = R"({"web": {"servers": []}})";
  const auto serverIs = [this](int status) {
    order("world", R"({"web": {"servers": [{"id": 1, "name": "A", "isNew": true, "status": )" +
                       std::to_string(status) + "}]}}");
  };
  const auto startTells = [this](const char* text) {
    tap(any<MenuItemButton>());
    see(text);
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
    EXPECT_FALSE(isCovered());
  };
  order("world", R"({"web": {"checkVersion": "999"}})");
  order("world", kNoServer);
  // The list in the game's folder is emptied as well, and before the restart, so that the start
  // finds no servers there either.
  folder_.put("LocalPlists_General/ServerList.xml", "<Root/>");
  restart();
  // This first message comes by itself after the start; the next one answers a tap.
  see("服务器正在维护,请稍后登录");
  run(1);
  tap(see("确认"));
  run(0.5f);
  startTells("服务器正在维护,请稍后登录");
  order("world", R"({"web": {"checkVersion": "0"}})");
  startTells("连接网络失败");
  serverIs(3);
  startTells("当前服务器正在维护");
  serverIs(0);
  // A directory of the same name keeps the file from being opened for writing. It is removed after
  // each pass, or the next reason and the entry at the end would be hidden behind it.
  for (const char* unwritable : {"LoginInfo.xml", "csv.zip"}) {  // as on a full device
    std::filesystem::create_directory(folder_.path() + unwritable);
    startTells("存储空间不足");
    std::filesystem::remove(folder_.path() + unwritable);
  }
  enterCity();
}

/// Inside the Java host, which knows what an e-mail address is.
class AccountTour : public GameTour {
 protected:
  // The button carries the name of the present login type, so the caller has to know it to open
  // the chooser.
  void chooseLoginType(const std::string& present, const std::string& other) {
    run(1.1f);
    tap(see(present));
    run(0.1f);
    tap(see(other));
    tap(named("close"));
    run(0.5f);
  }
  // The box is emptied because typing adds to its text. A failed ASSERT here leaves only this
  // helper, and the calling test goes on.
  void fill(const char* label, const std::string& text) {
    auto* box = dynamic_cast<EditBox*>(named(label));
    ASSERT_TRUE(box) << label;
    box->setText("");
    tap(box);
    type(text);
  }
  // A missing box gives "(none)", so a check for empty boxes can't pass when there are none.
  std::string filled(const char* label) {
    const auto* box = dynamic_cast<EditBox*>(named(label));
    return box ? box->getText() : "(none)";
  }
  void isTold(const char* text) {
    see(text);
    run(0.5f);
    tap(see("确认"));
    run(0.5f);
  }
  void logIn(const std::string& address, const std::string& password) {
    fill("账号:", address);
    fill("密码:", password);
    tap(see("登录"));
  }
  void backToLogin() {
    CGameManageModule::SharedIntance()->GotoScene(kSceneLogin);
    run(1.1f);
  }

  // As a member it is made after the GameTour part and before SetUp(), and it goes before that
  // part does.
  JavaHost host_;
};
INSTANTIATE_TEST_SUITE_P(Window, AccountTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

// Registers, logs in with the remembered password, then has it forgotten. The box "记住密码" is a
// switch: the first tap turns remembering on, and the tap before the last login turns it off.
TEST_P(AccountTour, AnEMailAccountIsRegisteredAndRemembered) {
  chooseLoginType("快速登录", "邮箱登录");
  tap(any<MenuItemButton>());
  tap(named("记住密码", 5));
  tap(see("注册"));
  // Only one fault is told at a time. The last row has a bad address and an empty repetition, and
  // the empty password is what he hears of.
  const struct {
    const char *address, *password, *again, *fault;
  } refused[] = {{"bo@example.org", "secret", "Secret", "请检查密码是否一致"},
                 {"bo.example.org", "secret", "secret", "邮箱格式有误"},
                 {"bo.example.org", "secret", "", "密码不能为空"}};
  for (const auto& [address, password, again, fault] : refused) {
    fill("邮箱:", address);
    fill("密码:", password);
    fill("确认:", again);
    tap(see("注册"));
    isTold(fault);
  }
  // The password isn't filled in again: "secret" still stands there from the last refusal.
  fill("邮箱:", "bo@example.org");
  fill("确认:", "secret");
  tap(see("注册"));
  ASSERT_TRUE(any<CreateRoleLayer>(30));
  createRole("Boris");
  ASSERT_TRUE(any<ObliqueMap>(10));
  const int player = GeneralDataManage::sharedInstance()->GetPlayID();

  restart();
  run(1.1f);
  tap(any<MenuItemButton>());
  ASSERT_TRUE(named("账号:", 5));
  EXPECT_EQ(filled("账号:"), "bo@example.org");
  EXPECT_EQ(filled("密码:"), "secret");
  logIn("bo@example.org", "wrong");
  isTold("密码错误");
  EXPECT_EQ(filled("账号:"), "bo@example.org") << "to be corrected";
  EXPECT_EQ(filled("密码:"), "wrong");
  tap(named("记住密码"));
  logIn("bo@example.org", "secret");
  ASSERT_TRUE(any<ObliqueMap>(30));
  EXPECT_EQ(GeneralDataManage::sharedInstance()->GetPlayID(), player);

  restart();
  run(1.1f);
  tap(any<MenuItemButton>());
  ASSERT_TRUE(named("账号:", 5));
  EXPECT_EQ(filled("账号:") + filled("密码:"), "");
  // Empty boxes alone wouldn't show that the password has left the disk, so the settings file is
  // read too.
  XMLFile settings;
  settings.openXMLFile("LocalPlists_General/GameSetting.xml");
  EXPECT_EQ(settings.getStringForKey("Password", ""), "");
}

// The player's number is the thread: quick login and mail login must lead to the same player while
// the account is bound, and once it is removed the address is unknown.
TEST_P(AccountTour, AGuestBindsAnAccountAndRemovesItAgain) {
  order("world", R"({"players": {"1000900": {"accounts": [{"type": 3, "name": "taken@example.org"}]}}})");
  enterCity();
  const int player = GeneralDataManage::sharedInstance()->GetPlayID();
  AccountBoundLayer::create()->open();
  see("未绑定");
  run(0.5f);
  picture("account_unbound");
  // "绑定" is tapped twice: first to open the form, then, with the form filled in, to send it.
  const auto bind = [this](const char* address) {
    tap(see("绑定"));
    fill("邮箱:", address);
    fill("密码:", "secret");
    fill("确认:", "secret");
    picture("account_binding");
    tap(showing("绑定"));
  };
  bind("taken@example.org");
  isTold("用户名重复");
  see("未绑定");
  bind("a.long.name.that.is.free@example.org");
  const Node* address = see("已绑邮箱:a.long.name.that.is.free@example.org");
  // The label with the player's number serves as a measure: a long address has to reach beyond its
  // width.
  EXPECT_GT(address->getBoundingBox().width, see("玩家ID")->getBoundingBox().width) << "it isn't cut";
  picture("account_bound");

  backToLogin();
  chooseLoginType("快速登录", "邮箱登录");
  tap(any<MenuItemButton>());
  ASSERT_TRUE(named("账号:", 5));
  logIn("a.long.name.that.is.free@example.org", "secret");
  ASSERT_TRUE(any<ObliqueMap>(30));
  EXPECT_EQ(GeneralDataManage::sharedInstance()->GetPlayID(), player);

  backToLogin();
  chooseLoginType("邮箱登录", "快速登录");
  enterCity();
  EXPECT_EQ(GeneralDataManage::sharedInstance()->GetPlayID(), player);
  AccountBoundLayer::create()->open();
  tap(see("解除绑定"));
  isTold("确定解除账号绑定吗");
  see("未绑定");

  backToLogin();
  chooseLoginType("快速登录", "邮箱登录");
  tap(any<MenuItemButton>());
  ASSERT_TRUE(named("账号:", 5));
  logIn("a.long.name.that.is.free@example.org", "secret");
  // The name is refused here, not the password as for a wrong one, so the account itself is gone.
  isTold("用户名错误");
}
