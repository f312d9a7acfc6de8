/*
 * Plays the quest window against the server: a quest is fulfilled and claimed, a claim loses its
 * answer, and the lord goes on a quest that is hurried once and waited out once. The fixture's
 * helpers open the window, change the player on the server and press buttons. Loading the city
 * anew compares what the game counted itself with what the server kept.
 */
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"
#include "GameLayer/LayerModule/BagLayer/PrizeCell.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "GameLayer/LayerModule/TaskLayer/TaskLayer.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

struct QuestTour : GameTour {
  // The ASSERT leaves this helper and not the test that called it, so a test goes on after a
  // missing window, with the failure noted.
  void openQuests(const char* tab = nullptr) {
    tap(MainCityLayer::current()->getButtonTask());
    ASSERT_TRUE(any<TaskLayer>(2));
    run(0.5f);
    if (tab) tap(see(tab));
    run(0.5f);
  }
  /// Changes the own player on the server.
  void change(const std::string& text) {
    // The text becomes the value of the player's id, so it has to be a whole JSON object with its
    // braces.
    order("world", R"({"players": {")" + std::to_string(GeneralDataManage::sharedInstance()->GetPlayID()) +
                       R"(": )" + text + "}}");
  }
  void pressButton(const char* button) {
    run(0.5f);
    tap(showing(button, 5));
    waitUntilFree();
  }
  /// The city is loaded anew: what it shows then is what the server has.
  void loadAnew() {
    // Read before the restart, when they are still the game's own count.
    const int gold = cityValue(Property::Gold), experience = lordValue(Property::Experience);
    restart();
    enterCity();
    EXPECT_EQ(cityValue(Property::Gold), gold);
    EXPECT_EQ(lordValue(Property::Experience), experience);
  }
};
INSTANTIATE_TEST_SUITE_P(Window, QuestTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

constexpr const char* kWithWarehouse = R"({"buildings": [
  {"serial": 1, "type": 1001, "x": 12, "y": 12, "level": 1}, {"serial": 2, "type": 1002, "x": 4, "y": 24, "level": 1},
  {"serial": 3, "type": 1005, "x": 20, "y": 20, "level": 1}]})";

}  // namespace

TEST_P(GameLook, Quests) {
  order(
      "world",
      R"({"newPlayer": {"lord": {"5301": 5}, "goods": {"26010": 12}, "quests": {"finished": [1003, 1007]}}})");
  enterCity();
  EXPECT_TRUE(waitFor([] { return playerData<QuestManager>()->IsHaveFinishQuest(); }));
  run(1);
  picture("quest_badge");
  tap(MainCityLayer::current()->getButtonTask());
  ASSERT_TRUE(see("第一支军队"));
  run(1);
  picture("quests_growth");
  playerData<QuestManager>()->GetEventQuest().clear();  // as if all had begun just now
  tap(see("活动任务"));
  see("奥术祭典");
  tap(any<PrizeCell>());
  EXPECT_TRUE(any<ItemShowLayer>());
  run(0.5f);
  picture("quests_event");
  tap(see("君主任务"));
  run(0.5f);
  tap(showing("执行", 5));
  ASSERT_TRUE(see("当前正在"));
  run(1);
  picture("quests_monarch");
}

TEST_P(QuestTour, AQuestIsFinishedAndClaimedWhileItsWindowIsOpen) {
  order("world", R"({"newPlayer": {"city": {"5002": 100}}})");
  enterCity();
  openQuests();
  EXPECT_FALSE(showing("11级"));
  EXPECT_EQ(playerData<QuestManager>()->getHaveFinishQuestNo(), 0);
  change(kWithWarehouse);
  ASSERT_TRUE(waitFor([] { return playerData<QuestManager>()->IsHaveFinishQuest(); }));
  run(1);
  picture("quest_finished");
  pressButton("领取");
  EXPECT_TRUE(waitFor([] { return playerData<QuestManager>()->GetQuest(1011) != nullptr; }))
      << "the next one";
  // The 100 from the start and 1000 for the claimed quest.
  EXPECT_EQ(cityValue(Property::Gold), 1100);
  run(1);
  EXPECT_FALSE(showing("建造仓库"));
  loadAnew();
}

TEST_P(QuestTour, AClaimWhoseAnswerIsLostIsPaidOnce) {
  order("world", R"({"newPlayer": {"city": {"5002": 100}, "quests": {"finished": [1001]}}})");
  enterCity();
  openQuests();
  // Becomes empty when the old map is destroyed. Without it the wait below would be content at
  // once with the map from before the connection broke.
  const Weak<ObliqueMap> city = any<ObliqueMap>();
  order("misbehave?cut=0&times=1");
  tap(see("领取"));
  ASSERT_TRUE(waitFor([&] { return !city && any<ObliqueMap>(); }, 20)) << "it connects again";
  run(1);
  // 100 + 1000; a second payment would make it 2100.
  EXPECT_EQ(cityValue(Property::Gold), 1100);
  EXPECT_EQ(playerData<QuestManager>()->GetQuest(1001), nullptr);
}

TEST_P(QuestTour, TheLordGoesOnAQuest) {
  enterCity();
  // Empties the action points on the server and in the game's own data as well, so both agree that
  // the lord is too tired.
  const auto tire = [this] {
    change(R"({"lord": {"5309": 0}})");
    playerData<LordDataManage>()->SetModuleProperty(OperateSet, Property::ActionPoints, 0);
  };
  tire();
  openQuests("君主任务");
  // The first attempt lacks points and leads to buying and using goods that restore them; the
  // quest itself starts with the next press of this button.
  pressButton("执行");
  pressButton("购买");
  pressButton("使用");
  EXPECT_GT(lordValue(Property::ActionPoints), 1);
  tap({5, 5});
  run(0.5f);

  pressButton("执行");
  ASSERT_TRUE(see("当前正在"));
  restart();
  enterCity();
  openQuests("君主任务");
  ASSERT_TRUE(see("当前正在"));
  const int gold = cityValue(Property::Gold), diamonds = cityValue(Property::Diamonds);
  pressButton("加速");
  see("立即完成");
  pressButton("确认");
  ASSERT_TRUE(see("冷却中"));
  EXPECT_LT(cityValue(Property::Diamonds), diamonds);
  run(2);
  // The reward stops at 20000: from 19800 gold the result is 20000, not 20300.
  EXPECT_EQ(cityValue(Property::Gold), std::min(gold + 500, 20000));
  EXPECT_NE(order("world").find(R"("type": 400)"), std::string::npos) << "a mail tells of it";
  // Passes the cooling down, after which the button for a new quest is back.
  skip(600);
  ASSERT_TRUE(showing("执行", 5));
  loadAnew();

  openQuests("君主任务");
  pressButton("执行");
  ASSERT_TRUE(see("当前正在"));
  // This time the quest runs to its end without diamonds and must bring exactly 20 more
  // experience.
  const int experience = lordValue(Property::Experience);
  skip(300);
  ASSERT_TRUE(see("冷却中"));
  run(2);
  EXPECT_EQ(lordValue(Property::Experience), experience + 20);
  loadAnew();
}
