#include "GameClass/LocalDataModule/PlayerKillData/LocalPlayerKillData.h"
#include "GameClass/SubModule/MilitaryModule/CPlayerKillDataManage.h"
#include "GameModules.h"

using namespace server;

TEST_F(GameModules, TheArenaKeepsItsListAndTheLastFight) {
  auto* arena = playerData<CPlayerKillDataManage>();
  const List<i16, std::tuple<u8, i32, i32, i32, i16>> players = {
      {u8(200), 500, 3, 1, i16(7)}, {u8(1), 501, 0, 0, i16(8)}, {u8(2), 502, 0, 0, i16(9)}};
  const List<i16, std::tuple<u8, i32, i16>> prizes = {{u8(4), 61001, i16(1)}, {u8(0), 0, i16(5)}};
  const List<i16, std::tuple<u8, u8, i16>> steps = {{u8(1), u8(2), i16(3)}, {u8(4), u8(5), i16(6)}};
  const auto fight = [&](int result) {
    answer(0x100e, 57, u8(result), 501, i16(20), i16(30), prizes, steps);
  };

  fight(0);  // before the list has come
  EXPECT_EQ(arena->getPKListSize(), 0);
  answerCut([&] { return arena->getPKListSize() == 0; }, 0x1018, 2, players);
  answer(0x1018, 2, players);
  EXPECT_EQ(arena->getPKList().size(), 2u);
  EXPECT_EQ(arena->getLordPKInfo()->byteValue, 200);
  EXPECT_EQ(arena->GetPKNotInitPlayerInfoList().size(), 3u);

  answerCut([&] { return arena->getLordPKInfo()->firstCount == 3; }, 0x100e, 57, u8(0), 501, i16(20), i16(30),
            prizes, steps);
  fight(0);
  fight(1);
  EXPECT_EQ(arena->getLordPKInfo()->firstCount, 4);
  EXPECT_EQ(arena->getLordPKInfo()->secondCount, 2);
  EXPECT_TRUE(arena->isPKCDing());
  const PKBattleResult& last = arena->getBattleResult();
  EXPECT_EQ(last.prizes.size(), 3u) << "one of each fight";
  ASSERT_EQ(last.records.size(), 2u);
  EXPECT_EQ(last.records[1].position, 1);
  EXPECT_EQ(last.records[1].third, 6);
}

TEST_F(GameModules, HonourBuysEquipment) {
  constexpr int kPiece = 61001;
  const List<i16, std::tuple<i16, i32, u16>> offers = {{i16(1), 500, u16(62001)}, {i16(2), 30, u16(kPiece)}};
  auto* exchange = localData<LocalPlayerKillData>();
  answerCut([&] { return exchange->GetHonorSize() == 0; }, 0x100e, 53, offers);
  answer(0x100e, 53, offers);
  answer(0x100e, 53, offers);
  EXPECT_EQ(exchange->GetHonorSize(), 2);

  lord().SetModuleProperty(OperateSet, Property::Honour, 100);
  const auto honour = [] { return lord().GetModuleProperty(Property::Honour); };
  answerCut([&] { return honour() == 100; }, 0x100e, 55, u8(1), i16(2));
  answer(0x100e, 55, u8(0));
  answer(0x100e, 55, u8(1), i16(9));
  EXPECT_EQ(honour(), 100);
  answer(0x100e, 55, u8(1), i16(2));
  EXPECT_EQ(honour(), 70);
  ASSERT_EQ(bag().GetAllEquipCount(), 1);
  EXPECT_EQ(bag().GetEquiqInfo(0)->id, kPiece);
}
