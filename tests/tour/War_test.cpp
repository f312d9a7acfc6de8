/*
 * Lets a foe attack the player's city and compares what the game shows afterwards with what the
 * server holds. Orders named "world" both change the server's world and return it as JSON, so the
 * server's side is read fresh while the game's side comes from its player data. Both tests restart
 * the game around the battle, to see that its outcome survives without a running client.
 */
#include <nlohmann/json.hpp>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "tests/tour/GameTour.h"

using namespace eng;
using nlohmann::json;

/// A player with soldiers, and a second one who makes war on him.
class WarTour : public GameTour {
 protected:
  // The new player's record has to be ordered before the city is entered, and his id can be asked
  // for only afterwards.
  void SetUp() override {
    GameTour::SetUp();
    order("world", R"({"newPlayer": {
      "city": {"5020": 0, "5107": 20, "5108": 20}, "effects": [], "research": {"5101": 1},
      "troops": {"5101": {"home": 300, "wall": 100}}, "goods": {"24102": 1}}})");
    enterCity();
    id_ = std::to_string(GeneralDataManage::sharedInstance()->GetPlayID());
  }
  // Asks the server anew at each call; keep the result where several values must belong to the
  // same moment.
  json self() { return json::parse(order("world"))["players"][id_]; }
  /// His army is there in ten seconds; type 1 plunders, 2 destroys.
  void attack(int type, int soldiers) {
    const json march = {{"type", type},
                        {"target", std::stoi(id_)},
                        {"begin", self()["asOf"]},
                        {"seconds", 10},
                        {"troops", {{"5101", soldiers}}}};
    const json foe = {
        {"name", "Foe"}, {"x", 1}, {"y", 1}, {"research", {{"5101", 1}}}, {"marches", {{"out", {march}}}}};
    order("world", json{{"players", {{"1000900", foe}}}}.dump());
  }

  std::string id_;
};
INSTANTIATE_TEST_SUITE_P(Window, WarTour, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

TEST_P(WarTour, WhoWasAwayFindsTheCityAsTheBattleLeftIt) {
  attack(1, 400);
  // The game restarts before the ten seconds are skipped and enters the city after them, so the
  // battle falls into the player's absence.
  restart();
  skip(10);
  enterCity();
  // The new mail shows that the battle's outcome has reached the game; the comparisons below need
  // that.
  ASSERT_TRUE(waitFor([] { return playerData<PlayerMailData>()->GetNewMailSize() > 0; }));
  const json server = self();
  const auto* city = playerData<PlayerSceneData>();
  const auto* army = playerData<MilitaryAffairsManager>();
  EXPECT_EQ(server["troops"]["5101"]["home"], 200) << "the garrison fell";
  EXPECT_EQ(server["troops"]["5101"]["home"], army->GetArmsCountByClass(5101, ArmsAtHome));
  EXPECT_EQ(server["troops"]["5101"]["wall"], army->GetArmsCountByClass(5101, ArmsOnWall));
  EXPECT_LT(server["city"]["5002"], 20000);
  for (const int property : {Property::Gold, Property::Magicka, Property::WallDefences, Property::Traps,
                             Property::WallEndurance, Property::DamagedGlory})
    EXPECT_NEAR(server["city"].value(std::to_string(property), 0.0), city->GetModuleProperty(property), 1)
        << property;
  EXPECT_EQ(server["mails"].back()["type"], 203);
  EXPECT_EQ(server["mails"].size(), playerData<PlayerMailData>()->GetNewMailSize());
}

TEST_P(WarTour, AFallenCityGetsANewPlace) {
  const std::string question = "您的城池已被攻破，是否迁城？";
  // 5000 soldiers against the city's 400, so that it falls.
  attack(2, 5000);
  skip(10);
  ASSERT_TRUE(see(question));
  picture("exile");
  tap(see("取消"));
  // Declining settles nothing: the question has to come again after a restart.
  restart();
  enterCity();
  ASSERT_TRUE(see(question));
  tap(see("确认"));
  ASSERT_TRUE(see("随机迁城成功"));
  const auto place = [this] {
    const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
    // Without own info this is a JSON null, which fails the comparison instead of crashing.
    return own ? json{own->cellX, own->cellY} : json();
  };
  const auto serversPlace = [this] { return json{self()["x"], self()["y"]}; };
  EXPECT_EQ(place(), serversPlace());
  // Equal places alone would also pass if both sides held a negative one.
  EXPECT_GE(self()["x"], 0);
  EXPECT_EQ(playerData<PlayerSceneData>()->GetModuleProperty(Property::CityState), 0);
}
