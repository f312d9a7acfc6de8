/*
 * Sends server answers about buildings, research and traps through
 * CityBuildingNetModule::cmdHandle and compares the city before and after. state() turns
 * properties, buildings, works and cards into one text, while heard_ collects the events posted on
 * the way. An answer takes the price and changes the works; their result comes by way of
 * ControlModuleManage::Update, which the tests call themselves. reset() brings back the starting
 * city, so that one test can go through many answers.
 */
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "engine/base/NotificationCenter.h"
#include "server/StandIn.h"
#include "tests/net/Bytes.h"
#include "tests/support/PackedResources.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {

const std::string kNoon = "14 00 '2013-05-01 12:00:00' 00";

/// A city with a warehouse (3) of level 2 that is at work, research and traps under way, and a lot of
/// everything.
class CityAnswers : public Stage {
 protected:
  CityAnswers() {
    CGameManageModule::SharedIntance();  // ends all that is made here
    server::loadTables();
    CGamePlayer::SharedIntance()->InitModule();
    SocketModule::SharedIntance()->InitAfterLogin();
    // The same noon as in the works and answers, so none of their time has passed yet.
    CGamePlayer::SharedIntance()->SetCurGameTime("2013-05-01 12:00:00");
    for (const char* event :
         {"CREATE_BTN_LIST", "ADD_NEW_BUILD_BACK", "CANCEL_UPGRADE_BACK", "UPDATE_SUCCESS_BACK"})
      NotificationCenter::shared()->observe(
          event, call(listener_.get(), [this, event](Object* object) {
            // An event without a number gives null here and is noted with 0, so that a missing
            // serial shows up in heard_.
            const auto* serial = dynamic_cast<TDataType<int>*>(object);
            heard_ += event + (" " + std::to_string(serial ? serial->GetValue() : 0)) + "; ";
          }));
    reset();
  }
  ~CityAnswers() override { CGameManageModule::DestoryIntance(); }

  // Clears before it fills, for an earlier answer may have added buildings, works or cards. The
  // warehouse has state 1 to match the building work that is added for it.
  void reset() {
    city().clearData();
    city().InitPlayerCityInfo(0, {{3, {3, 5, 6, BuildingType::Warehouse, 2, 1}}});
    city().SetTechnicInfoList({Property::FirstSoldier, 11101}, {1});
    city().GetModuleDoubleProList() = {{Property::Gold, 50000},   {Property::Magicka, 50000},
                                       {Property::Diamonds, 100}, {Property::StorageCap, 90000},
                                       {Property::Traps, 20},     {Property::WallDefences, 20},
                                       {Property::Glory, 1000}};
    city().AddBuildTimeList({TimeBuilding, BuildingType::Warehouse, 0, 3, 2, 0, "2013-05-01 12:00:00", 600});
    city().AddBuildTimeList(
        {TimeTechnic, Property::FirstSoldier, 11101, 0, 1, 0, "2013-05-01 12:00:00", 600});
    city().AddBuildTimeList({TimeWallDefence, Property::Traps, 0, 0, 0, 5, "2013-05-01 12:00:00", 600});
    playerData<StorageDataManage>()->clearData();
    playerData<StorageDataManage>()->AddGood(24109, 2);
    // Comes last, so that events from the filling would not count.
    heard_.clear();
  }

  PlayerSceneData& city() { return *playerData<PlayerSceneData>(); }
  // Cut to a whole number, as in state(), so a change of less than one may not show.
  int value(int property) { return int(city().GetModuleProperty(property)); }
  int cost(int type, int level, int property) {
    return localData<LocalBuildData>()->GetSingleProperty({type, level}, property);
  }
  // The body goes in wire form with group and action before it, so the handler reads on from the
  // body's first byte.
  void answer(int action, const std::string& body) {
    const std::string command = wireCommand(0x1008, uint16_t(action), body);
    CommandMessage message;
    message.Copy(command.data(), uint32_t(command.size()));
    netModule<CityBuildingNetModule>()->cmdHandle(&message);
  }
  /// All that an answer may change.
  std::string state() {
    // Events are left out on purpose of comparing data alone: a refusal may well post one, as the
    // refused upgrade does.
    std::string text;
    for (const auto& [property, value] : city().GetModuleDoubleProList())
      text += std::to_string(property) + "=" + std::to_string(int(value)) + " ";
    for (const auto& [serial, it] : city().GetCityBuildsInfo(0))
      for (const int number : {serial, it.x, it.y, it.type, it.level, it.state})
        text += std::to_string(number) + ",";
    // The seconds left give away a work that was added, dropped or shortened.
    for (const TimeStruct& work : city().getMapTimeList()) text += " " + std::to_string(work.seconds);
    return text + " cards " + std::to_string(playerData<StorageDataManage>()->GetGoodCount(24109));
  }

  const PackedResources resources_;
  const Ref<Object> listener_ = new Object();
  std::string heard_;
};

struct Answer {
  int action;
  std::string body;  // of a success
};
// The first byte is 1 for success. In action 4 there follow city 0, serial 9, the cell (7, 8),
// type ee 03 = 1006, the start and 1e = 30 seconds. In action 35, 2d 5e 00 00 is 24109, the card
// of which reset() stores two. Tests pick entries by position, so a new one belongs at the end.
const Answer kAnswers[] = {
    {4, "01 00 09 00 00 00 07 08 ee 03" + kNoon + "1e 00 00 00"},
    {6, "01 00 03 00 00 00" + kNoon + "1e 00 00 00"},
    {8, "01 00 03 00 00 00"},
    {10, "01 00 03 00 00 00"},
    {12, "01 00 03 00 00 00 00 00 00 00 06 00 00 00 8e 13 00 00"},
    {14, "01 ed 13 5d 2b" + kNoon + "1e 00 00 00"},
    {17, "01 06 00 00 00 00 00 00 00 00"},
    {19, "01"},
    {21, "01 f4 13 05 00 00 00" + kNoon + "1e 00 00 00"},
    {23, "01 06 00 00 00 00 00 00 00 00"},
    {25, "01"},
    {27, "01 f4 13 05 00 00 00"},
    {29, "01"},
    {35, "01 2d 5e 00 00" + kNoon + "06 00 '71011' 00"},
    {39, "01 00 03 00 00 00 09 0a"},
};

TEST_F(CityAnswers, ARefusedOrCutOneChangesNothing) {
  for (const auto& [action, text] : kAnswers) {
    const std::string body = bytes(text), before = state();
    // Every length short of the whole, the empty body included.
    for (size_t size = 0; size < body.size(); ++size) {
      answer(action, body.substr(0, size));
      ASSERT_EQ(state(), before) << action << " cut at " << size;
    }
    answer(action, '\0' + body.substr(1));
    EXPECT_EQ(state(), before) << action << " refused";
    // The whole body has to change something, or the rounds above would also pass for an answer
    // that is not handled at all.
    answer(action, body);
    EXPECT_NE(state(), before) << action;
    reset();
  }
}

TEST_F(CityAnswers, ANewBuildingIsPaidAndBuilt) {
  answer(4, bytes(kAnswers[0].body));
  const BuildStruct* mine = city().GetCityBuildInfo(0, 9);
  ASSERT_TRUE(mine);
  // Level 0 and state 1 while it is being built; the price, taken at once, is that of level 1.
  EXPECT_EQ(std::tuple(mine->x, mine->y, mine->type, mine->level, mine->state), std::tuple(7, 8, 1006, 0, 1));
  EXPECT_EQ(value(Property::Magicka), 50000 - cost(BuildingType::GoldMine, 1, Property::Magicka));
  EXPECT_EQ(heard_, "ADD_NEW_BUILD_BACK 9; ");
  // One tick for each of the 30 seconds in the answer. mine is read again afterwards, so finishing
  // has to change that record in place.
  for (int second = 0; second < 30; ++second) ControlModuleManage::SharedIntance()->Update(1);
  EXPECT_EQ(mine->level, 1);
  EXPECT_EQ(mine->state, 0);
  EXPECT_EQ(city().getAllBuildGrow()[9].perHour, cost(BuildingType::GoldMine, 1, Property::OutputPerHour));
  EXPECT_EQ(heard_, "ADD_NEW_BUILD_BACK 9; UPDATE_SUCCESS_BACK 9; ");
}

TEST_F(CityAnswers, AllThatWasPaidForIsDoneWithTheNextTick) {
  // These are positions in kAnswers, not actions; they stand for 12, 17 and 23. Each takes 6
  // diamonds, so 100 become 82, and the 5 traps under way are added to the 20.
  for (const int i : {4, 6, 9}) answer(kAnswers[i].action, bytes(kAnswers[i].body));
  EXPECT_EQ(value(Property::Diamonds), 82);
  ControlModuleManage::SharedIntance()->Update(1);
  EXPECT_EQ(city().GetCurTimeCount(), 0);
  EXPECT_EQ(city().GetBuildLevel(BuildingType::Warehouse), 3);
  EXPECT_EQ(city().GetTechnicInfoLevel({Property::FirstSoldier, 11101}), 2);
  EXPECT_EQ(value(Property::Traps), 25);
  EXPECT_EQ(value(Property::WallDefences), 25);
}

TEST_F(CityAnswers, ACancelledBuildingKeepsItsLevelOrGoes) {
  // An upgrade from level 2 falls back to 2, while a building that is still at level 0 has nothing
  // to fall back to and is removed.
  answer(10, bytes(kAnswers[3].body));
  EXPECT_EQ(city().GetCityBuildInfo(0, 3)->level, 2);
  EXPECT_EQ(city().GetCurBuildingCount(), 0);
  answer(4, bytes(kAnswers[0].body));
  answer(10, bytes("01 00 09 00 00 00"));
  EXPECT_FALSE(city().GetCityBuildInfo(0, 9));
  EXPECT_EQ(heard_, "CANCEL_UPGRADE_BACK 3; ADD_NEW_BUILD_BACK 9; CANCEL_UPGRADE_BACK 9; ");
}

TEST_F(CityAnswers, ARefusedUpgradeBringsTheMenuBack) {
  // The refusal still carries the serial, which the event needs to name the building.
  answer(6, bytes("00 00 03 00 00 00"));
  EXPECT_EQ(heard_, "CREATE_BTN_LIST 3; ");
}

}  // namespace
