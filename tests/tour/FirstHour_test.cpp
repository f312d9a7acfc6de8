/*
 * Plays a new player's first hour through the real screens: building, hastening, upgrading,
 * research, training and a first battle, then VIP building and surplus gold. The helpers in
 * FirstHour turn a card, a building or a menu tag into taps, while the small static readers look
 * into the client's own data to confirm the outcome. Orders named "world" prepare the server's
 * state, and skip passes the waiting time. Since the steps are asynchronous, a test waits for a
 * text or a value before it goes on.
 */
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/Slider.h"
#include "GameLayer/LayerModule/BarracksLayer/TroopPicker.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "engine/ui/ControlButton.h"
#include "tests/tour/GameTour.h"

using namespace eng;

namespace {

/// What a new player does, all of it by taps.
class FirstHour : public GameTour {
 protected:
  // Tags of the main screen's menu items, as tapMain expects them.
  static constexpr int kExpedition = 9, kConstruct = 11, kBag = 13;
  static constexpr int kQueueExtension = 22101;

  static int value(int property) { return int(playerData<PlayerSceneData>()->GetModuleProperty(property)); }
  static int level(int type) {
    return playerData<PlayerSceneData>()->GetBuildMaxLevelOrCount(type, MaxLevel);
  }
  static int held(int goods) { return playerData<StorageDataManage>()->GetGoodCount(goods); }
  static int atWork() { return playerData<PlayerSceneData>()->GetCurBuildingCount(); }
  // Finds the first building of the type, or null if the map has none. The callers dereference the
  // result at once, so the building must have been placed before they ask.
  static const MapBuilding* building(int type) {
    for (const MapBuilding& it : ObliqueMap::current()->getOgeLayer()->getObjects())
      if (it.type == type) return &it;
    return nullptr;
  }

  /// Closes the topmost window.
  void close() {
    tap(named("close"));
    run(0.5f);
  }
  void tapMain(int tag) {
    tap(tagged<MenuItem>(tag));
    run(0.5f);
    waitUntilFree();
  }
  void tapBuilding(int type) {
    ObliqueMap* map = ObliqueMap::current();
    map->removeBtnList();  // it may lie over the building
    map->touch().unSelectedSprite();
    const Sprite* picture = building(type)->sprite;
    const Size size = picture->getContentSize();
    // A point halfway across the picture and a third of the way up. It is a lambda because the
    // answer changes when the ground moves: once to work out the shift, and again for the tap.
    const auto place = [&] { return picture->convertToWorldSpace({size.width / 2, size.height / 3}); };
    // Into the middle, where no button lies over it.
    TileMap* ground = map->getMainMap();
    // A scroll still running would carry the ground away from the position set next.
    ground->stopAllActions();
    // Shifts the ground by the difference between the target and the present place. A building
    // seen at (400, 100) moves the ground by (-160, 70) and ends up at (240, 170).
    ground->setPosition(ground->getPosition() + Vec2{240, 170} - place());
    run(0.1f);
    tap(place());
    run(0.5f);
  }
  void chooseCard(const std::string& name) {
    tap(scrollTo(name));
    run(0.5f);
  }
  void place() {
    run(0.5f);
    tap(ObliqueMap::current()->placement().getConfirmButton());
    // The temporary building goes away once the placing is settled; going on earlier would find
    // the map still in placing mode.
    EXPECT_TRUE(waitFor([] { return !ObliqueMap::current()->getIsBuildingTempExist(); }));
    run(0.5f);
  }
};
INSTANTIATE_TEST_SUITE_P(Window, FirstHour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

}  // namespace

TEST_P(FirstHour, TheWarehouseStandsThenTheQueueIsExtended) {
  enterCity();
  run(1);
  picture("hour_city");
  tapMain(kConstruct);
  chooseCard("仓库");
  picture("hour_placing");
  place();

  // Of the 28 seconds that it takes, a slow machine may leave nothing.
  order("world", R"({"players": {"1000001": {"works": [{"serial": 3, "seconds": 900, "begin": )" +
                     std::to_string(time(nullptr)) + "}]}}}");
  // The changed work is on the server, so the client has to start again and load it.
  restart();
  enterCity();
  run(1);
  picture("hour_back_at_the_site");
  EXPECT_EQ(building(BuildingType::Warehouse)->info.image, 0);
  tapBuilding(BuildingType::Warehouse);
  picture("hour_site_menu");
  tap(see("加速"));
  run(0.5f);
  auto* hasten = dynamic_cast<ControlButton*>(named("m_pButtonSpeedUp"));
  ASSERT_TRUE(hasten);
  // The price is read off the button, so the test holds for whatever time is left. The player
  // starts with 500 diamonds: a title of 20 would have to leave 480.
  const int price = std::stoi(hasten->getTitleForState(ControlState::Normal));
  EXPECT_GT(price, 0);
  tap(hasten);
  EXPECT_TRUE(waitFor([] { return level(BuildingType::Warehouse) == 1; }));
  EXPECT_EQ(value(Property::Diamonds), 500 - price);
  EXPECT_EQ(building(BuildingType::Warehouse)->info.image, 1);
  run(0.5f);

  tap(see("升级"));
  see("需要大本营 等级2");
  run(0.5f);
  picture("hour_headquarters_first");
  EXPECT_FALSE(dynamic_cast<ControlButton*>(named("m_pButtonUpgrade"))->isEnabled());
  close();
  tapBuilding(BuildingType::Headquarters);
  tap(see("升级"));
  run(0.5f);
  picture("hour_headquarters");
  tap(named("m_pButtonUpgrade"));
  // Time skipped before the work exists would not count towards it, so this wait must come before
  // skip.
  see("取消");  // the work has begun
  skip(300);
  EXPECT_TRUE(waitFor([] { return level(BuildingType::Headquarters) == 2; }));
  tapBuilding(BuildingType::Warehouse);
  tap(see("升级"));
  run(0.5f);
  tap(named("m_pButtonUpgrade"));
  EXPECT_TRUE(waitFor([] { return atWork() == 1; }));
  run(0.5f);

  tapMain(kConstruct);
  chooseCard("金矿");
  // The warehouse upgrade already fills the single place in the queue, so choosing a second
  // building brings up this question instead of the placing.
  see("建筑队列已满，是否使用道具扩充");
  run(0.5f);
  picture("hour_queue_full");
  tap(see("确认"));
  run(0.5f);
  tap(showing("购买"));
  see("购买成功");
  tap(showing("使用"));
  EXPECT_TRUE(waitFor([] { return playerData<PropertyTimerData>()->GetTimerStruct(kQueueExtension); }));
  run(0.5f);
  picture("hour_queue_extended");
  close();
  // The first choice ended in the question, so the card has to be chosen again now that there is a
  // second place.
  chooseCard("金矿");
  place();
  EXPECT_EQ(atWork(), 2);
  run(5);
  picture("hour_two_at_work");

  tapMain(kConstruct);
  // With two at work even the extended queue is full, and the offer is now to hasten the gold
  // mine. No place() follows, as nothing is being placed.
  chooseCard("魔能阀");
  see("是否加速金矿升级");
  run(0.5f);
  picture("hour_third");
}

TEST_P(FirstHour, ResearchBringsSoldiersAndTheirFirstVictory) {
  enterCity();
  run(1);
  // Building and finishing in one go: the 30 skipped seconds outlast the construction, so the
  // building can be used afterwards.
  const auto build = [this](const char* name) {
    tapMain(kConstruct);
    chooseCard(name);
    place();
    skip(30);
    run(1);
  };
  build("魔法学院");
  tapBuilding(BuildingType::Academy);
  tap(see("研究"));
  run(1);
  picture("hour_academy");
  tap(see("矮人步兵"));
  run(0.5f);
  picture("hour_research_chosen");
  tap(tagged<ControlButton>(5));
  see("剩余时间");
  run(0.5f);
  picture("hour_research");
  skip(60);
  see("请选择研究对象");
  picture("hour_research_done");
  close();
  // The barracks come after the research, which supplies the soldiers to train.
  build("兵营");
  tapBuilding(BuildingType::Barracks);
  picture("hour_barracks_menu");
  tap(see("进入"));
  run(1);
  drag(any<Slider>()->getButton(), {60, 0});
  picture("hour_training");
  tap(showing("训练"));
  // Counts the soldiers at home, so the number rises above 100 by training and falls below it when
  // the troop leaves.
  const auto soldiers = [] { return playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsAtHome); };
  EXPECT_TRUE(waitFor([&] { return soldiers() > 100; }));
  run(0.5f);
  picture("hour_trained");
  close();

  tapMain(kExpedition);
  tap(see("目标"));
  run(1);
  picture("hour_targets");
  tap(beside(see("野狼"), "选择"));
  run(0.5f);
  for (int tens = 10; tens > 0; --tens) tap(any<TroopPicker>()->getPlusButton(0));
  picture("hour_expedition");
  tap(showing("出征"));
  // The troop must have left before time is skipped, or the 300 seconds would pass without it
  // marching.
  EXPECT_TRUE(waitFor([&] { return soldiers() < 100; }));
  skip(300);
  see("您胜利了!", 10);
  run(1);
  picture("hour_victory");
}

TEST_P(FirstHour, VipsBuildMoreAtOnceAndFaster) {
  // Given before enterCity, so that the new player already has the item in the bag.
  order("world", R"({"newPlayer": {"goods": {"22107": 1}}})");
  enterCity();
  run(1);
  tapMain(kBag);
  tap(named("22107"));
  tap(showing("使用"));
  EXPECT_TRUE(waitFor([] { return held(22107) == 0; }));
  run(0.5f);
  close();
  for (const char* name : {"金矿", "魔能阀"}) {
    tapMain(kConstruct);
    see("27秒");  // of 30; 28 for others
    chooseCard(name);
    place();
  }
  // Both stand in the queue without the extension that the first test had to buy.
  EXPECT_EQ(atWork(), 2);
}

TEST_P(FirstHour, GoldBeyondTheWarehouseIsNotLostUnasked) {
  // The item is worth 1000 gold: 19400 + 1000 = 20400, which is 400 more than the 20000 that fit.
  order("world", R"({"newPlayer": {"city": {"5002": 19400}, "goods": {"20104": 1}}})");
  enterCity();
  run(1);
  const auto use = [this](const char* answer) {
    tap(named("20104"));
    tap(showing("使用"));
    see("超出的400金币会消失");
    run(0.5f);
    picture("hour_surplus");
    tap(see(answer));
    run(0.5f);
  };
  tapMain(kBag);
  // Cancelling must leave both the item and the gold alone, which also keeps the one item for the
  // second round.
  use("取消");
  EXPECT_EQ(held(20104), 1);
  EXPECT_EQ(value(Property::Gold), 19400);
  use("确认");
  EXPECT_TRUE(waitFor([] { return held(20104) == 0; }));
  // Filled to the limit and no further: 600 of the 1000 are kept.
  EXPECT_EQ(value(Property::Gold), 20000);
}
