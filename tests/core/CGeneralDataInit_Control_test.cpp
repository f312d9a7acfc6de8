/*
 * Feeds the main-city reply to MainCityData::read and to the handler that uses it, and checks what
 * ends up in the player's stores. The reply is built byte for byte in reply(), and the tests vary
 * it with a long name, with every possible cut and with a refusal. The fixture puts the game on
 * another scene with 7 gold and a request under way, so a reply that is taken shows itself twice,
 * by the gold and by a new scene. The request has to come before the reply, for an answer that
 * nobody waits for is dropped.
 */
#include "GameClass/LoginModule/CGeneralDataInit_Control.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LoginModule/MainCityData.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/BusinessModule/BusinessData.h"
#include "GameClass/SubModule/GuideModule/GuideModule.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/LoadingLayer.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"
#include "tests/net/Bytes.h"
#include "tests/support/PackedResources.h"
#include "tests/support/Stage.h"

using namespace eng;

namespace {

// Texts travel as a two-byte length, low byte first, then the characters and a zero that the
// length includes: 19 characters and the zero make 20, hence 14 00.
const std::string kNoon = "14 00 '2013-05-01 12:00:00' 00";
const std::string kBeforeNoon = "14 00 '2013-05-01 11:59:30' 00";

/// The main-city reply of a player who has one of everything. The lord's name may be as long as one likes.
std::string reply(const std::string& name = "Bo") {
  // The closing zero is counted, so "Bo" is sent as 3. The two bytes are copied as they lie in
  // memory, which matches the low-byte-first hex text only on a little-endian machine.
  const uint16_t nameSize = uint16_t(name.size() + 1);
  // Lists start with their count, and numbers have their low byte first: ee 03 is type 1006, 00 40
  // 9c 46 the float 20000. The fields carry no marks, so a wrong count or width here shifts the
  // reading of all that follows.
  return bytes("01" + kNoon + "14 00 '2013-05-02 06:00:00' 00" +
               // a gold mine 7 at (5, 6), level 3, worked on; research; the three kinds of work
               "01 00  01 00  07 00 00 00 ee 03 05 00 06 00 03 01"
               "01 00  ed 13 5d 2b 04 00"
               "03 00  00 ee 03 00 07 03" +
               kBeforeNoon + "64 00 00 00" +                  //
               "01 ed 13 5d 2b 04" + kNoon + "3c 00 00 00" +  //
               "02 f4 13 05 00 00 00" + kNoon + "0a 00 00 00" +
               // gold 20000, storage cap 50000; lord level 1, no cell
               "02 00  8a 13 00 40 9c 46  54 14 00 50 43 47"
               "03 00  b5 14 00 00 80 3f  be 14 00 00 80 bf  bf 14 00 00 80 bf"
               "01 00  c2 14") +
         std::string(reinterpret_cast<const char*>(&nameSize), 2) + name + '\0' +
         bytes(
             "02 00 00 00  96 4e 03 00 00 00  c0 55 01 00 00 00"          // goods 20118, 21952
             "01 00 00 00  4d 40 01 00 02 41 42 0f 00 07 02 00 00 14 52"  // a worn piece, one socket empty
             "01  f0 55 01 02 9c 13 8a 14 01 00 00 00 00 00 00 00" +
             kBeforeNoon + "10 27 00 00" +                           //
             "02  0a 00 00 00 03 00 00 00  0b 00 00 00 00 00 00 00"  // two soldier classes
             "01  8f 14 00 00 20 40"                                 // army attack 2.5 %
             "02 00  43 42 0f 00 44 42 0f 00" +
             kNoon + "58 02 00 00" +                                // a caravan to two players
             kBeforeNoon +                                          // the blacksmith
             "01  07 00 00 00 00 00 48 42 2c 01 00 00 b8 0b 00 00"  // 50 of 3000 stored, 300 an hour
             "05 00 00 00");
}

// Goes through the wire form, with group and action in front, so that reading starts at the body
// as it does for a command from the network.
CommandMessage received(const std::string& body) {
  const std::string command = wireCommand(0x1008, 2, body);
  CommandMessage message;
  message.Copy(command.data(), uint32_t(command.size()));
  return message;
}

TEST(MainCityData, HasAllThatTheReplyTells) {
  CommandMessage message = received(reply());
  MainCityData data;
  ASSERT_TRUE(data.read(message));
  // With nothing left over, reader and reply agree on the total length; a last field read too
  // short would not show in the values below.
  EXPECT_EQ(message.BytesLeft(), 0);
  EXPECT_EQ(data.lordTexts[0], std::pair(int(Property::Name), std::string("Bo")));
  ASSERT_EQ(data.goods.size(), 2u);
  EXPECT_EQ(data.goods[1].id, 21952);
  EXPECT_EQ(data.goods[1].count, 1);
  ASSERT_EQ(data.equipment.size(), 1u);
  // Two sockets are sent, 0 and then 21012. The empty one is left out, yet the other keeps its
  // index 1.
  EXPECT_EQ(data.equipment[0], (Equipment{81997, 2, 1000001, 7, {{1, 21012}}}));
  ASSERT_EQ(data.troops.size(), 2u);
  EXPECT_EQ(data.troops[0].home, 10);
  EXPECT_EQ(data.troops[0].garrisoned, 3);
  EXPECT_EQ(data.caravan.targets, (std::vector{1000003, 1000004}));
  EXPECT_EQ(data.caravan.name, "2013-05-01 12:00:00");
  EXPECT_EQ(data.caravan.secondsLeft, 600);
  EXPECT_EQ(data.guideStep, 5);
}

TEST(MainCityData, FillsAWholePacket) {
  constexpr size_t kLongestBody = 8160;
  // reply("") measures everything but the name's characters, so the name takes exactly what is
  // left of the 8160 bytes. The guide step comes after the name and shows that reading went on at
  // the right place.
  const std::string name(kLongestBody - reply("").size(), 'x');
  CommandMessage message = received(reply(name));
  MainCityData data;
  ASSERT_TRUE(data.read(message));
  EXPECT_EQ(data.lordTexts[0].second, name);
  EXPECT_EQ(data.guideStep, 5);
}

/// A player on the world map, who has 7 gold, comes back to his city.
class MainCityLoad : public Stage {
 protected:
  // The order counts: first the modules, then a frame so that the battle scene is up before
  // former_ takes it, and last the request, which lets a reply through.
  MainCityLoad() {
    LocalDataManage::SharedIntance()->InitModule();
    CGamePlayer::SharedIntance()->InitModule();
    SocketModule::SharedIntance()->InitAfterLogin();
    CGameManageModule::SharedIntance()->GotoScene(kSceneBattle);
    frame();
    city()->SetModuleProperty(OperateSet, Property::Gold, 7);
    former_ = scene();
    CGamePlayer::SharedIntance()->RequestPlayData(kSceneMainCity);
  }
  // Takes the game down while resources_ and the stage still exist, since members and base are
  // destroyed after this body.
  ~MainCityLoad() override { CGameManageModule::DestoryIntance(); }

  static PlayerSceneData* city() { return playerData<PlayerSceneData>(); }
  static int gold() { return int(city()->GetModuleProperty(Property::Gold)); }
  // Calls the handler directly, with no socket in between. The frame afterwards lets a scene
  // change that was asked for take place.
  void arrives(const std::string& body) {
    CommandMessage message = received(body);
    CGamePlayer::SharedIntance()->GetGeneralDataControl()->STC_MainCityBack(&message);
    frame();
  }
  // former_ keeps the old scene alive, so a new one can't get the same address and pass for it.
  bool sceneOpened() const { return scene() != former_; }

  const PackedResources resources_;
  Ref<Node> former_;
};

TEST_F(MainCityLoad, FillsTheStores) {
  arrives(reply());
  EXPECT_TRUE(sceneOpened());
  // 06:00 of the next day less 12:00 is 18 hours. The second of leeway covers clocks that have
  // moved on since.
  EXPECT_LE(std::abs((CGamePlayer::SharedIntance()->GetRemoteTime() -
                      CGamePlayer::SharedIntance()->GetCurGameTime())
                         .time() -
                     18 * 3600),
            1);
  const BuildStruct* mine = city()->GetCityBuildInfo(0, 7);
  ASSERT_TRUE(mine);
  EXPECT_EQ(std::tuple(mine->type, mine->x, mine->y, mine->level, mine->state), std::tuple(1006, 5, 6, 3, 1));
  EXPECT_EQ(city()->GetTechnicInfoLevel({5101, 11101}), 4);
  ASSERT_EQ(city()->GetCurTimeCount(), 3);
  // 100 seconds from 11:59:30, seen at 12:00:00, leave 70.
  EXPECT_NEAR(city()->GetBuildTimeByTag(TimeBuilding, 0, 7)->seconds, 70, 1) << "half a minute has passed";
  EXPECT_TRUE(city()->CheckBuildTime(TimeTechnic, 5101, 11101));
  EXPECT_EQ(city()->GetBuildTimeByTag(TimeWallDefence)->count, 5);
  EXPECT_EQ(gold(), 20000);
  EXPECT_EQ(city()->getAllBuildGrow()[7].stored, 50);
  EXPECT_EQ(city()->getAllBuildGrow()[7].capacity, 3000);
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(20118), 3);
  EXPECT_EQ(playerData<StorageDataManage>()->GetLordEquipList().count(7), 1u);
  EXPECT_EQ(playerData<LordDataManage>()->GetModuleProperty(Property::MapX), -1);
  EXPECT_EQ(playerData<LordDataManage>()->GetModuleStringProperty(Property::Name), "Bo");
  EXPECT_EQ(playerData<MilitaryAffairsManager>()->GetArmsCountByClass(5101, ArmsAtHome), 10);
  EXPECT_EQ(playerData<MilitaryAffairsManager>()->GetArmsCountByClass(5101, ArmsOnWall), 3);
  EXPECT_EQ(playerData<MilitaryAffairsManager>()->GetModuleProperty(Property::ArmyAttack), 2.5);
  EXPECT_TRUE(playerData<BusinessData>()->isBusinessing());
  EXPECT_EQ(ControlModuleManage::SharedIntance()->getManager<GuideModule>()->getStep(), 5);
  const PropertyTimeStruct* effect = playerData<PropertyTimerData>()->GetTimerStruct(22000);
  ASSERT_TRUE(effect);
  // 10000 seconds, begun 30 before the server's noon.
  EXPECT_NEAR(effect->seconds, 9970, 1);
  EXPECT_EQ(city()->GetModuleProperty(Property::CityState), 1) << "as long as the effect runs";
}

TEST_F(MainCityLoad, NothingChangesUntilItHasComeWhole) {
  const std::string whole = reply();
  // Cuts at every length from nothing to one byte short, so that each field in turn is the one
  // missing. The last round sends all bytes, but with the success byte set to 0.
  for (size_t size = 0; size <= whole.size(); ++size) {
    // The last one is refused.
    arrives(size < whole.size() ? whole.substr(0, size) : '\0' + whole.substr(1));
    ASSERT_EQ(gold(), 7) << size;
    ASSERT_FALSE(sceneOpened()) << size;
    // Asks again after each round; otherwise a later cut might be passed over as unasked, and the
    // round would prove nothing.
    CGamePlayer::SharedIntance()->RequestPlayData(kSceneMainCity);
  }
}

TEST_F(MainCityLoad, ALoginThatHasFailedStaysSo) {
  // A request made under a loading layer ends with that layer, whereas the fixture's own request
  // has none and still counts.
  const auto login = [this] {
    scene()->addChild(LoadingLayer::create(), 10, LoadingLayer::kTag);
    CGamePlayer::SharedIntance()->RequestPlayData(kSceneMainCity);
  };
  login();
  arrives(bytes("00"));
  EXPECT_FALSE(LoadingLayer::current());
  EXPECT_TRUE(dynamic_cast<CustomAlertLayer*>(scene()->getChildren().back())) << "the player is told";
  login();
  LoadingLayer::current()->removeFromParent();  // what giving up does
  frame();
  arrives(reply());
  EXPECT_EQ(gold(), 7) << "too late";
}

TEST_F(MainCityLoad, CountsOnce) {
  arrives(reply());
  // The extra 100 gives a second reading away, which would set the gold back to 20000.
  city()->SetModuleProperty(OperateAdd, Property::Gold, 100);
  // Taken anew, because the first reply has already opened the city.
  former_ = scene();
  arrives(reply());
  EXPECT_EQ(gold(), 20100) << "nobody asked a second time";
  EXPECT_FALSE(sceneOpened());
}

}  // namespace
