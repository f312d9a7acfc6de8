/*
 * Plays with what the player owns: chests, gems, the sword, the smithy, truces and the goods in
 * his bag. Goods and pieces are found on screen by their number, which is the name of their node,
 * and each step is checked in the data modules once the server's answer is in. Windows are opened
 * directly or through the city, and run() between the taps gives them time to move. Several tests
 * order a new player with just the goods they need before enterCity() creates him.
 */
#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/BagLayer/BagLayer.h"
#include "GameLayer/LayerModule/BlacksmithLayer/BlacksmithLayer.h"
#include "GameLayer/LayerModule/BlacksmithLayer/EquipDecomposeLayer.h"
#include "GameLayer/LayerModule/BlacksmithLayer/EquipStrengthenLayer.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/RoleLayer/DownIcon.h"
#include "GameLayer/LayerModule/RoleLayer/RoleLayer.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetCenter.h"
#include "engine/base/NotificationCenter.h"
#include "engine/scene/Director.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// All that equipment changes.
auto raisedValues() {
  // Taken before a sword is put on and after it is taken off, then compared as a whole. Narrowing
  // to float drops differences in the last digits of a double, which would otherwise fail the
  // comparison.
  std::vector<float> values;
  // Relies on the properties from Attack to Stamina having consecutive numbers.
  for (int property = Property::Attack; property <= Property::Stamina; ++property)
    values.push_back(float(lordValue(property)));
  for (const int property : {Property::Command, Property::TroopCap})
    values.push_back(float(lordValue(property)));
  for (const int property : {Property::GarrisonLimit, Property::BuildSpeed, Property::WallEnduranceBonus})
    values.push_back(float(playerData<PlayerSceneData>()->GetModuleProperty(property)));
  return values;
}

/// Hears the server as the net modules do.
struct SmithAnswers : CmdHandleDelegate {
  SmithAnswers() : CmdHandleDelegate(1) {}
  void cmdHandle(CommandMessage* message) override {
    // The comparison adds 1 for the answer with the smithy's offer and 0 for other messages, which
    // are left alone.
    count += message->Cmd() == 0x1008 && message->Action() == 35;
  }
  int count = 0;
};

}  // namespace

/// A player with his first chest, gems and sword.
class BagTour : public GameTour {
 protected:
  void openBag() {
    BagLayer::create()->open();
    run(0.5f);
  }
  void closeWindow() {
    tap(named("close"));
    run(0.5f);
  }
  // Looked up anew at each call, so it also works after a restart, when the earlier pointer is no
  // longer good. The player must own a piece of class 7, as the list isn't checked for being
  // empty.
  EquipInfo* sword() { return playerData<StorageDataManage>()->GetEquipByClass(7).front(); }
};
INSTANTIATE_TEST_SUITE_P(Window, BagTour, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);

// One chest takes him from level 1 to 3, and the points gained are spent and taken back: 10, then
// 9, then 10 again, with the attack up by one and down again.
TEST_P(BagTour, AChestBringsLevelsAndPoints) {
  enterCity();
  openBag();
  picture("bag");
  ASSERT_EQ(lordValue(Property::LordLevel), 1);
  const int troops = lordValue(Property::TroopCap);
  tap(named("27001"));
  tap(showing("打开", 5));
  ASSERT_TRUE(showing("宝箱", 5));
  run(0.5f);
  tap(tagged<MenuItemButton>(21011));
  ASSERT_TRUE(see("增加君主攻击属性2"));
  picture("bag_chest");
  tap(mentioning("增加君主攻击属性2"));
  ASSERT_TRUE(waitFor([] { return lordValue(Property::LordLevel) == 3; }));
  EXPECT_GT(lordValue(Property::TroopCap), troops);
  see("你已升至3级");
  run(0.6f);
  picture("bag_level_up");
  tap(see("恭喜"));
  run(0.6f);
  // Two windows lie on each other, the chest's and the bag's, so it takes two calls.
  closeWindow();
  closeWindow();

  RoleLayer::createFromSceneFile()->open();
  ASSERT_TRUE(see("剩余点数:10"));
  run(0.5f);
  picture("role");
  const int attack = lordValue(Property::Attack);
  tap(named("m_btnAddAtk")->convertToWorldSpace({3, 11}));  // its edge, where the attribute's tip begins
  ASSERT_TRUE(see("剩余点数:9"));
  EXPECT_EQ(lordValue(Property::Attack), attack + 1);

  // He has nothing to reset his points with, so it is bought on the way: the first button leads to
  // the shop, and only "使用" does it.
  tap(showing("洗点", 5));
  run(0.5f);
  tap(showing("购买", 5));
  ASSERT_TRUE(see("购买成功"));
  tap(showing("使用", 5));
  EXPECT_TRUE(waitFor([] { return lordValue(Property::FreePoints) == 10; }));
  EXPECT_EQ(lordValue(Property::Attack), attack);
}

// Sets a gem into the sword, wears it, starts again and takes it off. The values at the end must
// equal those at the start, though the gem is still in the sword.
TEST_P(BagTour, ASwordIsWornWithItsGem) {
  enterCity();
  const auto before = raisedValues();
  const int attack = lordValue(Property::Attack);
  openBag();
  tap(showing("装备", 5));
  ASSERT_TRUE(showing("出售", 5));
  run(0.3f);
  picture("bag_equipment");
  tap(named("socket0"));
  run(0.1f);
  picture("bag_empty_socket");
  // The first "镶嵌" opens the list of gems; the second sets the chosen one.
  tap(showing("镶嵌", 5));
  run(0.5f);
  tap(named("21011"));
  run(0.3f);
  picture("bag_gem_chooser");
  tap(showing("镶嵌", 5));
  ASSERT_TRUE(waitFor([&] { return sword()->GetGemID(0) == 21011; }));
  run(0.3f);
  picture("bag_equipment_with_gem");
  closeWindow();

  RoleLayer::createFromSceneFile()->open();
  run(0.5f);
  tap(showing("装备", 5));
  run(0.3f);
  // The point is kept because the first tap opens a card, and the second has to land on the same
  // spot.
  const Vec2 piece = named("67001")->convertToWorldSpaceAR({});
  tap(piece);
  run(0.1f);
  tap(piece);  // the button of its card may lie there
  run(0.5f);
  picture("role_equipment");
  EXPECT_EQ(sword()->owner, 0);
  tap(named("m_btnOperate"));
  // This one number is then expected in three places: in the lord's attack, on the sword's card
  // and, added to his own attack, in the tip.
  const int gained = sword()->GetEquipProperty(Property::Attack, true);
  ASSERT_TRUE(waitFor([&] { return lordValue(Property::Attack) == attack + gained; }));
  run(0.3f);
  tap(named("m_btnWeapon"));
  run(0.1f);
  picture("role_sword_worn");
  EXPECT_TRUE(see("攻击:" + std::to_string(gained)));
  tap(showing("信息", 5));
  tap(showing("攻击:", 5));
  EXPECT_TRUE(see("军队攻击力+" + std::to_string(attack + gained) + "点"));
  run(0.3f);
  picture("role_attack_tip");
  // Set in the game's data only, to give the tip a round number: 150 points bring 3.00%, or 0.02%
  // for each. The restart below loads the server's value again.
  playerData<LordDataManage>()->SetModuleProperty(OperateSet, Property::Intelligence, 150);
  run(0.6f);
  tap(showing("智力:", 5));
  EXPECT_TRUE(see("资源产量+3.00%"));
  run(0.3f);
  picture("role_wit_tip");
  closeWindow();

  restart();
  enterCity();
  EXPECT_EQ(lordValue(Property::Attack), attack + gained);
  ASSERT_EQ(sword()->GetGemID(0), 21011);
  RoleLayer::createFromSceneFile()->open();
  run(0.5f);
  tap(showing("装备", 5));
  run(0.3f);
  tap(named("m_btnWeapon"));
  tap(named("m_btnOperate"));
  ASSERT_TRUE(waitFor([&] { return sword()->owner == 0; }));
  EXPECT_EQ(raisedValues(), before);
}

// Buys, sells, renews the offer and combines gems in one visit. The steps build on each other: the
// purchase uses up the gold, and the numbers of pieces are counted on from there.
TEST_P(BagTour, TheSmithTradesAndCombines) {
  // The sword isn't one that newcomers are offered.
  order("world", R"({"newPlayer": {"equipment": [{"id": 81003, "gems": [[0, 21012]]}], "city": {"5002": 8000},
    "buildings": [
    {"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 1}, {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
    {"serial": 3, "type": 1009, "x": 8, "y": 8, "level": 1}]}})");
  enterCity();
  run(1);
  const Ref<SmithAnswers> answers = new SmithAnswers;
  // Listens before the smithy is opened, so that its first question is counted.
  SocketModule::SharedIntance()->addManager(answers);
  // The 3 is the serial of the building of type 1009 in the order above.
  NotificationCenter::shared()->post("CREATE_BTN_LIST", TDataType<int>::create(3));
  run(0.5f);
  tap(showing("进入", 5));
  // The last digit is left out, so the countdown may stand anywhere from 59:50 to 59:59.
  ASSERT_TRUE(see("00:59:5"));
  run(0.5f);
  EXPECT_EQ(answers->count, 1) << "the offer is asked for once";
  picture("smithy");
  const auto* bag = playerData<StorageDataManage>();
  const int offered = playerData<PlayerSceneData>()->getSmithEuipList().front();
  EXPECT_EQ(playerData<PlayerSceneData>()->getSmithEuipList().size(), 10u);
  tap(named(std::to_string(offered)));
  run(0.1f);
  picture("smithy_offer");
  tap(named("m_btnOperate"));
  ASSERT_TRUE(waitFor([&] { return bag->GetAllEquipCount() == 2; }));
  // The same piece once more: the gold was enough for one only.
  tap(named(std::to_string(offered)));
  tap(named("m_btnOperate"));
  ASSERT_TRUE(see("金币不足"));
  run(0.5f);
  tap(showing("确认"));
  run(0.5f);

  tap(named("81003"));
  tap(named("m_btnOperate"));
  ASSERT_TRUE(see("宝石会一起消失"));
  run(0.5f);
  picture("smithy_sells_gems");
  // Still his own sword and the bought piece: nothing is sold before he confirms the loss of the
  // gem.
  EXPECT_EQ(bag->GetAllEquipCount(), 2);
  tap(showing("确认"));
  ASSERT_TRUE(waitFor([&] { return bag->GetAllEquipCount() == 1; }));
  run(0.5f);

  tap(showing("刷新", 5));  // it takes a card, which the quick shop sells
  run(0.5f);
  tap(showing("购买", 5));
  ASSERT_TRUE(see("购买成功"));
  closeWindow();
  const auto offer = [] { return playerData<PlayerSceneData>()->getSmithEuipList(); };
  auto before = offer();
  tap(showing("刷新", 5));
  EXPECT_TRUE(waitFor([&] { return offer() != before; }));

  before = offer();
  // Counts from zero, as the card's renewal has brought an answer too. After an hour the offer
  // renews itself, and the three seconds that follow would reveal a second question.
  answers->count = 0;
  skip(3600);
  EXPECT_TRUE(waitFor([&] { return offer() != before; }));
  run(3);
  EXPECT_EQ(answers->count, 1);
  EXPECT_TRUE(see("00:59:5"));
  EXPECT_FALSE(showing("强化") || showing("分解")) << "nothing can be done there yet";

  tap(showing("宝石", 5));
  run(0.3f);
  picture("smithy_gems");
  tap(showing("合成", 5));
  // Four gems of 21011 become one of 21012, and of the five he had one is left.
  ASSERT_TRUE(waitFor([&] { return bag->GetGoodCount(21012) == 1; }));
  EXPECT_EQ(bag->GetGoodCount(21011), 1);
  tap(named("21011"));  // while the four still move
  tap(showing("合成"));
  // With a single gem left, the second press must not end in a failure message.
  ASSERT_TRUE(waitFor([&] { return named("21012") != nullptr; }));
  EXPECT_FALSE(showing("合成宝石失败"));
  picture("smithy_gems_combined");

  closeWindow();
  EXPECT_TRUE(showing("进入")) << "the building's menu is back";
}

TEST_P(BagTour, OneTruceReplacesAnotherAndEnds) {
  order("world", R"({"newPlayer": {"goods": {"22001": 1, "22003": 1}, "city": {"5020": 0}, "effects": []}})");
  enterCity();
  const auto state = [] { return playerData<PlayerSceneData>()->GetModuleProperty(Property::CityState); };
  ASSERT_EQ(state(), 0);
  openBag();
  tap(named("22003"));
  tap(showing("使用", 5));
  ASSERT_TRUE(waitFor([&] { return state() == 2; }));
  tap(named("22001"));
  // A truce already runs, so the second card asks before it replaces the first.
  tap(showing("使用", 5));
  ASSERT_TRUE(see("确定替换吗"));
  run(0.5f);
  tap(showing("确认"));
  ASSERT_TRUE(waitFor([&] { return !named("22001"); }));
  // 8 * 3600 - 60 = 28740 seconds: a minute before the end of the second truce the city is still
  // in state 2, and the next 60 seconds end it. The time counts from the replacement.
  skip(8 * 3600 - 60);
  run(1);
  EXPECT_EQ(state(), 2);
  skip(60);
  EXPECT_TRUE(waitFor([&] { return state() == 0; }));
}

// Each of these goods would be wasted, so the game has to name the reason and keep it.
TEST_P(BagTour, WhatWouldDoNothingIsKept) {
  order("world", R"({"newPlayer": {
    "city": {"5020": 0}, "effects": [],
    "goods": {"20102": 2, "20201": 1, "23105": 1, "24112": 1, "24119": 1}}})");
  enterCity();
  openBag();
  const auto count = [](int id) { return playerData<StorageDataManage>()->GetGoodCount(id); };
  // The first of the two is used to fill him up; only then can the second be refused because he is
  // full.
  tap(named("20102"));
  tap(showing("使用", 5));
  ASSERT_TRUE(waitFor([&] { return count(20102) == 1; }));
  for (const auto& [id, reason] : {std::pair{20102, "行动力已满"},
                                   {20201, "没有受损文明度"},
                                   {23105, "您还没有分配属性点"},
                                   {24112, "您已经拥有该天赋"},
                                   {24119, "您当前没有免战"}}) {
    tap(named(std::to_string(id)));
    tap(showing("使用", 5));
    see(reason);
    run(0.5f);
    tap(showing("确认"));
    run(0.5f);
    EXPECT_EQ(count(id), 1);
  }
}

TEST_P(GameTour, TheSecondOfTwoQuickTapsUsesNoMore) {
  order("world", R"({"newPlayer": {"goods": {"20001": 3}, "city": {"5251": 60, "5202": 900}}})");
  enterCity();
  BagLayer::create()->open();
  run(0.5f);
  tap(named("20001"));
  // Taken once, since both taps have to hit the same spot even if the button changes in between.
  const Vec2 use = showing("使用", 5)->convertToWorldSpaceAR({});
  const auto count = [] { return playerData<StorageDataManage>()->GetGoodCount(20001); };
  for (const int left : {2, 1}) {
    tap(use);
    CustomIndicator::sharedInstance()->StopRunning();  // as a quick answer does
    run(0.2f);
    tap(use);
    EXPECT_TRUE(waitFor([&] { return count() == left; }));
    // An answer to the second tap could come late, so the count is looked at again after a pause.
    // It goes from 3 to 2 and then to 1.
    waitUntilFree();
    run(0.5f);
    EXPECT_EQ(count(), left);
  }
}

TEST_P(BagTour, TheSmithsPagesToComeShowAPiece) {
  enterCity();
  // No window leads to these pages yet, so they are laid straight on the scene. The returned
  // reference lets the caller take the page off again.
  const auto show = [](Node* page) {
    Director::shared()->getRunningScene()->addChild(page, 10);
    return Ref<Node>(page);
  };
  Ref<Node> page = show(EquipStrengthenLayer::create());
  tap(named("67001"));
  EXPECT_TRUE(see("学徒长剑+1"));
  EXPECT_TRUE(see("80.00"));
  EXPECT_TRUE(see("100000"));
  run(4);  // the piece's card goes
  picture("smithy_strengthen");
  // Taken away before the next page comes, or named("67001") could find the sword on the old one.
  page->removeFromParent();
  page = show(EquipDecomposeLayer::create());
  tap(named("67001"));
  EXPECT_TRUE(see("x9"));
  run(4);
  picture("smithy_decompose");
}

TEST_P(BagTour, TheLastGoodsOfAPageAreUsedUp) {
  // Thirteen goods are left after the two set to null, one more than a page holds. Using up the
  // thirteenth, alone on page 2, has to lead back to "1/1" with nothing chosen.
  order(
      "world",
      R"({"newPlayer": {"goods": {"20001": 1, "20002": 1, "20003": 1, "20102": 1, "20103": 1, "20104": 1, "20105": 1,
    "20106": 1, "20107": 1, "20108": 1, "20109": 1, "20110": 1, "22104": 1, "26101": null, "27001": null}}})");
  enterCity();
  openBag();
  ASSERT_TRUE(see("1/2"));
  drag(named("20102"), {-120, 0});
  ASSERT_TRUE(see("2/2"));
  tap(named("22104"));
  tap(showing("使用", 5));
  ASSERT_TRUE(see("1/1"));
  EXPECT_TRUE(see("请选择要查看的道具"));
}

TEST_P(BagTour, TheFirstGemToComeIsShown) {
  order("world", R"({"newPlayer": {"goods": {"21011": null}}})");
  enterCity();
  openBag();
  tap(showing("宝石", 5));
  ASSERT_TRUE(see("请选择要查看的道具"));
  // Added on the game's side without a tap: the empty page must notice the gem and show its card
  // by itself.
  playerData<StorageDataManage>()->AddGood(21012, 1);
  EXPECT_TRUE(see("增加君主攻击5"));
  EXPECT_TRUE(see("2级攻击宝石"));
}

TEST_P(BagTour, AnotherPictureIsChosen) {
  enterCity();
  RoleLayer::createFromSceneFile()->open();
  run(0.5f);
  tap(named("m_btnAvatar"));
  run(0.5f);
  picture("role_icons");
  tap(named("5"));
  run(0.5f);
  tap(showing("确认", 5));
  const auto* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  EXPECT_TRUE(waitFor([&] { return own->iconId == 5; }));
  run(0.5f);
  picture("role_other_icon");
  closeWindow();
  const Ref<DownIcon> shown = any<DownIcon>();
  ASSERT_TRUE(shown) << "in the status bar";
  // Both sides are sprite frames from the same cache, so equal frames mean that the bar shows
  // picture 5 and not just that the data changed.
  EXPECT_EQ(dynamic_cast<Sprite*>(shown->getChildren().front())->getDisplayFrame(),
            Sprite::createWithFrameName("EP5.png")->getDisplayFrame());
}

TEST_P(BagTour, ALostAnswerLosesNoGems) {
  enterCity();
  BlacksmithLayer::createWithBuilding(1)->open();
  ASSERT_TRUE(see("00:59:5"));
  run(0.5f);
  tap(showing("宝石", 5));
  run(0.3f);
  order("misbehave?cut=0&times=1");
  tap(showing("合成", 5));
  run(0.3f);
  const Weak<BlacksmithLayer> smithy = any<BlacksmithLayer>();
  NetCenter::sharedNetCenter()->close();
  // Waits for the window to be destroyed and the city to be back, since the gems are reloaded on
  // the way.
  ASSERT_TRUE(waitFor([&] { return !smithy && any<MainCityLayer>(); }, 20));
  const auto* bag = playerData<StorageDataManage>();
  const std::pair gems(bag->GetGoodCount(21011), bag->GetGoodCount(21012));
  // The line may break before or after the server combines them. Both 5 and 0 or 1 and 1 are whole
  // results; anything else would mean gems lost or made.
  EXPECT_TRUE(gems == std::pair(5, 0) || gems == std::pair(1, 1)) << gems.first << " and " << gems.second;
}

// Taking the gem out uses up the one good 24111 and returns the gem to the bag. The axe itself
// needs a higher level than he has.
TEST_P(BagTour, AnAxeForLaterGivesItsGemBack) {
  order("world",
        R"({"newPlayer": {"equipment": [{"id": 87003, "gems": [[0, 21017]]}], "goods": {"24111": 1}}})");
  enterCity();
  openBag();
  tap(showing("装备", 5));
  tap(named("socket0", 5));
  run(0.3f);
  picture("bag_socket");
  tap(showing("卸下", 5));
  const auto* bag = playerData<StorageDataManage>();
  ASSERT_TRUE(waitFor([&] { return bag->GetGoodCount(21017) == 1; }));
  EXPECT_EQ(bag->GetGoodCount(24111), 0);
  EXPECT_EQ(bag->GetEquiqInfo(0)->GetGemID(0), 0);
  closeWindow();

  RoleLayer::createFromSceneFile()->open();
  run(0.5f);
  tap(showing("装备", 5));
  run(0.3f);
  tap(named("87003"));
  run(0.1f);
  picture("role_level_too_low");
  tap(named("m_btnOperate"));
  // A refusal changes nothing that could be waited for, so a second is given in which a wrong
  // answer could still arrive.
  run(1);
  EXPECT_EQ(bag->GetEquiqInfo(0)->owner, 0) << "his level is too low";
}
