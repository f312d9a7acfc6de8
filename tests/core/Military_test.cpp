/*
 * Plays the part of the game server to check how the client keeps its marches, battles and wars.
 * Each test hands hand-built messages to SocketModule, which passes them on to the player's data
 * modules, and then reads those modules back. Time moves only through the fixture's at, which sets
 * the clock and ticks the battles, so arrivals and returns fall on exact seconds. The modules are
 * singletons, set up before a test and destroyed after it. Within a test the messages build on one
 * another, so their order matters.
 */
#include <gmock/gmock.h>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "server/Fields.h"
#include "tests/toolkit/Screen.h"

using namespace server;
using testing::ElementsAre;

namespace {

// kWolf is the target of a march of type BattleMonster, while the others are ids of players.
constexpr int kOwn = 500, kWolf = 14001, kFoe = 700, kAlly = 800;
const std::string kNoon = "2013-05-01 12:00:00";

using Losses = std::tuple<u8, i32, i32>;

/// A player with 10 soldiers of the first class at home, 8 of them on the wall.
class Military : public Screen {
 protected:
  // Data modules come first, then the socket modules, whose handlers write into them. Soldiers and
  // stocks can be set only when their managers exist.
  Military() {
    LocalDataManage::SharedIntance()->InitModule();
    GeneralDataManage::sharedInstance()->SetPlayerID(kOwn);
    GeneralDataManage::sharedInstance()->InitModule();
    ControlModuleManage::SharedIntance()->InitModule();
    SocketModule::SharedIntance()->InitAfterLogin();
    at(kNoon);
    army().InitPlayerArms(5101, 10, ArmsAtHome);
    army().InitPlayerArms(5101, 8, ArmsOnWall);
    // Every stock starts at 300, so a test can read a gain or loss as the distance from 300.
    for (const int value : {Property::Magicka, Property::Gold, Property::Recruits, Property::Traps,
                            Property::WallDefences, Property::WallEndurance})
      city().SetModuleProperty(OperateSet, value, 300);
    // Leaves room for 400 more Magicka, less than the 500 a won battle brings, so the cap comes
    // into play.
    city().SetModuleProperty(OperateSet, Property::StorageCap, 700);
    playerData<LordDataManage>()->SetModuleProperty(OperateSet, Property::ActionPoints, 5);
  }
  // Takes down what the constructor set up in reverse order, and the clock last. Without this the
  // next test would start with these marches and stocks.
  ~Military() override {
    SocketModule::DestoryIntance();
    ControlModuleManage::DestoryIntance();
    GeneralDataManage::destroyInstance();
    LocalDataManage::DestoryIntance();
    CGamePlayer::DestoryIntance();
  }

  static MilitaryAffairsManager& army() { return *playerData<MilitaryAffairsManager>(); }
  static BattleDataManage& battles() { return *playerData<BattleDataManage>(); }
  static PlayerSceneData& city() { return *playerData<PlayerSceneData>(); }
  // Soldiers at home first, then those on the wall. The second number isn't added to the first:
  // the wall is manned by soldiers who are at home.
  static std::vector<int> soldiers() {
    return {army().GetArmsCountByClass(5101, ArmsAtHome), army().GetArmsCountByClass(5101, ArmsOnWall)};
  }

  /// The game's clock shows this, and its modules have had their tick.
  static void at(const std::string& time) {
    CGamePlayer::SharedIntance()->SetCurGameTime(time);
    // The tick works out states from the clock just set, so the time has to be changed first.
    // Without a battle manager only the clock changes.
    if (playerData<BattleDataManage>()) battles().updateModule(1);
  }
  // Writes the action and then the fields in the order given. The type of each argument decides
  // how many bytes it takes, hence the casts at the calls: a u8 in place of an i32 would shift
  // everything after it.
  template <class... Fields>
  static CommandMessage message(int group, int action, const Fields&... fields) {
    CommandMessage message(group);
    message.PutAction(action);
    (write(message, fields), ...);
    return message;
  }
  // Takes the message by value, as the dispatcher wants a pointer to one it may change. So a const
  // message can be heard and still be used afterwards.
  static void hear(CommandMessage message) {
    SocketModule::SharedIntance()->dispatchCommandMessage(&message);
  }

  /// The end of a battle at noon; who attacked has 3 of 4 soldiers left if he won.
  static CommandMessage battle(int attacker, int defender, bool attackerWon) {
    // Six records, of which only the first has soldiers in it. They are written one by one further
    // down, with no count before them.
    const std::vector<Losses> attackers = {{0, 4, attackerWon ? 1 : 4}, {}, {}, {}, {}, {}};
    // The defender loses 2 of 8 if he holds out and all 8 if he is beaten.
    const List<u8, Losses> defenders = {{0, 8, attackerWon ? 8 : 2}, {}, {}, {}, {}, {}, {0, 9, 9}};
    const List<u8, std::tuple<i32, i32>> defences = {{5108, 20}, {5109, 0}, {5110, 0}};
    const List<u8, std::tuple<u8, i32, i16>> prizes = {{0, 5006, 2}};
    // Each side has its own result byte, and 0 marks the winner: the attacker's is written here,
    // the defender's in rest.
    CommandMessage result = message(0x100e, 20, defender, kNoon, attacker, u8(attackerWon ? 0 : 1));
    for (const Losses& losses : attackers) write(result, losses);
    // Of these numbers the tests see 30 as damaged glory, 40 as the endurance left to the wall,
    // 500 as Magicka and 50 as gold. The prize of 2 shows up as Diamonds.
    const auto rest = std::tuple(defender, u8(attackerWon ? 1 : 0), defenders, defences, i32(30), i32(100),
                                 i32(40), i32(500), i32(50), i32(7), prizes, i16(0));
    write(result, rest);
    return result;
  }
};

}  // namespace

TEST_F(Military, AMarchGoesFightsAndComesHome) {
  // The request names the soldiers, but the reply doesn't, so the army of the march has to come
  // from what was asked here.
  netModule<BarbackNetModule>()->CTS_Campaign_BPlayerID_Army_LeftTime(BattleMonster, kWolf, {{5101, 4}}, 120);
  hear(message(0x100e, 14, u8(1), i32(kWolf), u8(0), kNoon, i32(120)));
  // 10 - 4 = 6 stay at home. The wall had 8 and can't have more than are at home, so it drops to
  // 6, not to 8 - 4 = 4.
  EXPECT_THAT(soldiers(), ElementsAre(6, 6));
  EXPECT_EQ(playerData<LordDataManage>()->GetModuleProperty(Property::ActionPoints), 4);
  BattleInfo* march = battles().GetBattleInfo(0);
  ASSERT_TRUE(march);
  EXPECT_EQ(march->GetArmyInfo().counts[0], 4);
  // 50 of the 120 seconds have passed, which leaves 70.
  at("2013-05-01 12:00:50");
  EXPECT_EQ(march->GetChangedLeftTime(), 70);
  // All 120 seconds are over. The march now stays in the fight until the server reports the
  // outcome.
  at("2013-05-01 12:02:00");
  EXPECT_EQ(march->GetBattleState(), BattleFighting);

  hear(battle(kOwn, kWolf, true));
  EXPECT_EQ(cityValue(Property::Gold), 350);
  EXPECT_EQ(cityValue(Property::Magicka), 700) << "500 won, 400 of them fit into the store";
  EXPECT_EQ(cityValue(Property::Diamonds), 2);
  EXPECT_EQ(march->GetBattleState(), BattleReturning);
  // The way back counts from the arrival, not from the noon written in the report.
  EXPECT_EQ(march->GetBeginTime(), "2013-05-01 12:02:00");
  // The 3 survivors come with this message: 6 + 3 = 9 are at home again, the march is gone, and
  // the wall stays at 6, as nobody is sent back up.
  hear(
      message(0x100e, 25, i32(kWolf), "2013-05-01 12:02:00", i32(3), i32(0), i32(0), i32(0), i32(0), i32(0)));
  EXPECT_EQ(battles().GetBattleCount(), 0);
  EXPECT_THAT(soldiers(), ElementsAre(9, 6));
}

TEST_F(Military, ARefusedMarchOrALostBattleTakesNothingElse) {
  // A first byte of 0 means refused, and the next gives the reason. The box with the text needs a
  // frame before it can be found.
  hear(message(0x100e, 14, u8(0), u8(1)));
  frame();
  EXPECT_TRUE(shows("出征失败！"));
  EXPECT_THAT(soldiers(), ElementsAre(10, 8));

  // Puts a march under way straight into the store, without a request or a reply.
  battles().AddNewBattleFromDB({BattleMonster, kWolf, 120, GameDate(kNoon), BattleGoing});
  hear(battle(kOwn, kWolf, false));
  // A lost march is dropped at once, while a won one stays in the list for its way home.
  EXPECT_EQ(battles().GetBattleCount(), 0);
  EXPECT_EQ(cityValue(Property::Magicka), 300);
}

TEST_F(Military, AnAttackOnTheCityTakesWhatTheReportSays) {
  // The attacker loses, so the city pays with 2 soldiers (10 to 8, and 8 to 6 on the wall) and 20
  // traps. Magicka stays at 300, and the prize goes to the player as the winner.
  hear(battle(kFoe, kOwn, false));
  EXPECT_THAT(soldiers(), ElementsAre(8, 6));
  EXPECT_THAT((std::vector{cityValue(Property::Traps), cityValue(Property::WallDefences),
                           cityValue(Property::WallEndurance), cityValue(Property::Magicka),
                           cityValue(Property::Diamonds)}),
              ElementsAre(280, 280, 40, 300, 2));

  // Comes on top of the first report. 8 fall, which empties the home and takes the wall from 6 to
  // 0, not to -2. Likewise 300 - 500 Magicka ends at 0, while gold goes to 300 - 50 = 250.
  hear(battle(kFoe, kOwn, true));
  EXPECT_THAT(soldiers(), ElementsAre(0, 0));
  EXPECT_THAT((std::vector{cityValue(Property::Traps), cityValue(Property::WallDefences),
                           cityValue(Property::Magicka), cityValue(Property::Gold),
                           cityValue(Property::DamagedGlory)}),
              ElementsAre(0, 0, 0, 250, 30));
}

TEST_F(Military, AnAttackByWhomThePlayerHasChallengedBeginsTheWar) {
  const auto* relations = playerData<PlayMilitaryRelation>();
  // Enters kFoe among the declared wars that haven't begun.
  hear(message(0x100e, 12, u8(1), i32(kFoe)));
  hear(battle(kAlly, kOwn, false));
  EXPECT_FALSE(relations->CheckPlayInBattle(kAlly)) << "he has declared no war on that one";
  EXPECT_TRUE(relations->CheckPlayInBeginBattle(kFoe));
  // The same kind of report as from kAlly, but this attacker has a declared war, so he moves from
  // the declared wars to the running ones and is no longer in both.
  hear(battle(kFoe, kOwn, false));
  EXPECT_FALSE(relations->CheckPlayInBeginBattle(kFoe));
  EXPECT_TRUE(relations->CheckPlayInBattle(kFoe));
}

TEST_F(Military, SupportIsStationedForADayAndReturns) {
  hear(message(0x100e, 27, u8(1), i32(kAlly), i32(300), kNoon));
  BattleInfo* march = battles().GetAllySupportBattle(kAlly);
  ASSERT_TRUE(march);
  at("2013-05-01 12:05:00");
  EXPECT_EQ(march->GetBattleState(), BattleStationed);
  // The day counts from the arrival at 12:05, not from the departure at noon. The way back then
  // takes the same 300 seconds as the way there.
  at("2013-05-02 12:05:00");
  EXPECT_EQ(march->GetBattleState(), BattleReturning);
  EXPECT_EQ(march->GetChangedLeftTime(), 300);
  at("2013-05-02 12:10:00");
  EXPECT_EQ(battles().GetBattleCount(), 0);

  hear(message(0x100e, 27, u8(1), i32(kAlly), i32(300), "2013-05-02 12:10:00"));
  at("2013-05-02 12:11:40");
  // Called back 100 seconds after setting out, long before the 300 are over, so the return takes
  // those 100 seconds.
  hear(message(0x100e, 29, u8(1), i32(kAlly)));
  EXPECT_EQ(battles().GetAllySupportBattle(kAlly)->GetChangedLeftTime(), 100) << "as long again";
  at("2013-05-02 12:12:00");
  // 20 seconds of the return are gone, so 80 are left. The message must not turn the march round a
  // second time or start its return afresh.
  hear(message(0x100e, 39));
  EXPECT_EQ(battles().GetAllySupportBattle(kAlly)->GetChangedLeftTime(), 80) << "it was on its way home";
}

TEST_F(Military, CountsAndIdsThatNobodyKnowsDoNoHarm) {
  // 255 is the highest count a u8 can carry, so these are the longest lists such a message can
  // hold.
  const std::vector<std::tuple<u16, i32>> strangers(255, {9999, 1});
  const std::vector<std::tuple<i32, u8>> armies(255, {1, 255});
  List<u8, std::tuple<u16, i32>> troops;
  troops.assign(strangers.begin(), strangers.end());
  List<u8, std::tuple<i32, u8>> levels;
  levels.assign(armies.begin(), armies.end());
  hear(message(0x100e, 2, u8(1), i32(0), i32(0), troops, i32(0)));
  hear(message(0x100e, 4, u8(1), troops));
  hear(message(0x100e, 14, u8(1), i32(9999), u8(255), kNoon, i32(120)));
  hear(message(0x100e, 17, i16(1), i32(9999), u8(255), u8(255), kNoon, i32(120), i32(0)));
  hear(message(0x100e, 36, u8(1), i32(9999), u8(255), kNoon, i32(5), levels));
  hear(message(0x100e, 12, u8(1), i32(9999)));
  EXPECT_THAT(soldiers(), ElementsAre(10, 8));
  EXPECT_EQ(army().GetArmsCountByType(ArmsAtHome), 10) << "no soldiers of an unknown class";
  // Marches to an unknown target are still kept, but the 255 sent as type or state must not get
  // through: other code may rely on values within the enums.
  for (const BattleInfo* march : {battles().GetBattleInfo(0), battles().GetAllyBattleInfo(0)}) {
    ASSERT_TRUE(march);
    EXPECT_LE(march->GetAttackType(), BattleSupport);
    EXPECT_LE(march->GetBattleState(), BattleStationed);
  }
}

TEST_F(Military, AMessageCutAnywhereChangesNothingAndEndsTheWait) {
  const List<u8, std::tuple<u16, i32>> troops = {{5101, 1}, {5102, 2}};
  const List<u8, std::tuple<i32, u8>> levels = {{3, 1}, {4, 2}, {}, {}, {}, {}, {5, 5}};
  const List<i16, std::tuple<i32, std::string>> wars = {{kFoe, kNoon}};
  // The order is part of the test: each message has to change something in the state its
  // predecessors left. Action 40, for instance, comes twice with a 38 between, and both times must
  // have an effect.
  const std::vector<CommandMessage> messages = {
      message(0x100e, 2, u8(1), i32(10), i32(0), troops, i32(3)),
      message(0x100e, 4, u8(1), troops),
      message(0x100e, 6, u8(0), i32(1), i32(kFoe), i32(3)),
      message(0x100e, 8, u8(1), u8(0), i32(kFoe)),
      message(0x100e, 6, u8(3), i32(1), i32(kFoe), kNoon),
      message(0x100e, 10, u8(1), i32(kFoe)),
      message(0x100e, 12, u8(1), i32(kFoe)),
      message(0x100e, 14, u8(1), i32(kWolf), u8(0), kNoon, i32(120)),
      message(0x100e, 22, u8(1), kNoon, i32(kWolf)),
      message(0x100e, 17, i16(0)),
      message(0x100e, 19, i16(1), i32(kFoe), u8(1), u8(0), kNoon, i32(300)),
      message(0x100e, 27, u8(1), i32(kAlly), i32(300), kNoon),
      message(0x100e, 40, i32(kAlly), kNoon),
      message(0x100e, 38, i32(kAlly), kNoon),
      message(0x100e, 40, i32(kAlly), kNoon),
      message(0x100e, 29, u8(1), i32(kAlly)),
      message(0x100e, 36, u8(1), i32(kAlly), u8(4), kNoon, i32(5), levels),
      message(0x100e, 32, i32(kAlly)),
      message(0x100e, 43, u8(2), wars, wars, i16(1), i32(kFoe)),
      message(0x100e, 48, i32(kFoe)),
      battle(kOwn, kWolf, true),
      battle(kFoe, kOwn, true),
      message(0x100e, 25, i32(kWolf), kNoon, i32(3), i32(0), i32(0), i32(0), i32(0), i32(0)),
      message(0x100e, 41, i32(kAlly), kNoon, i32(5), levels),
      message(0x100e, 37, i32(kAlly)),
  };
  // Actions the server sends of its own accord. No request waits for them, so a cut one must leave
  // the waiting indicator of some other request alone.
  const std::set<int> unasked = {20, 25, 37, 38, 40, 41, 48};
  // Flattens counts, stocks, soldiers and march states into one list of numbers, so that one
  // comparison finds a change in any of them. The loop over the marches ends at the first index
  // without one.
  const auto state = [] {
    auto& relations = *playerData<PlayMilitaryRelation>();
    std::vector<int> state = {battles().GetBattleCount(),      battles().GetPassiveBattleCount(),
                              battles().GetAllyBattleCount(),  relations.GetBattleCount(),
                              relations.GetBeginBattleCount(), relations.GetPassivityBattleCount(),
                              relations.GetEnemyPlayerCount(), relations.GetCollectionPlayerCount()};
    for (const auto& [property, value] : city().GetModuleDoubleProList()) state.push_back(int(value));
    for (const auto& [soldier, count] : army().getArmyList()) state.push_back(count);
    state.push_back(army().GetArmsCountByType(ArmsOnWall));
    for (int i = 0; const BattleInfo* march = battles().GetBattleInfo(i); ++i)
      state.push_back(march->GetBattleState());
    return state;
  };
  for (const CommandMessage& whole : messages) {
    const std::vector<int> before = state();
    CommandMessage copy = whole;
    const std::string bytes(copy.GetCmd(), copy.CmdSize());
    // Tries each length from the bare header to one byte short of the whole message.
    for (size_t size = CommandMessage::kHeaderSize; size < bytes.size(); ++size) {
      // A cut reply takes the indicator away, so it has to be put up again for each length.
      CustomIndicator::sharedInstance()->StartRunningWithoutText();
      CommandMessage cut;
      cut.Copy(bytes.data(), uint32_t(size));
      hear(cut);
      EXPECT_EQ(state(), before) << "action " << whole.Action() << ", " << size << " bytes";
      EXPECT_EQ(find<IndicatorManager>([](auto*) { return true; }) != nullptr,
                unasked.count(whole.Action()) > 0)
          << whole.Action();
    }
    // The whole message must have an effect, or the unchanged state after the cuts would prove
    // nothing. It also prepares the ground for the next message.
    hear(whole);
    EXPECT_NE(state(), before) << whole.Action();
  }
}
