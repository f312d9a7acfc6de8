#include "GameClass/LocalDataModule/PlistData/CLocalPlistOperator.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameLayer/LayerModule/BattleReportLayer/BattleReportLayer.h"
#include "GameModules.h"
#include "tests/support/Memory.h"

using namespace server;

TEST_F(GameModules, BattlesLeaveNothingBehind) {
  CLocalPlistOperator().InitModule();
  constexpr int kWolf = 14001;
  const std::string begin = "2013-05-01 12:00:00";
  using Losses = std::tuple<u8, i32, i32>;
  const std::tuple army = std::tuple(Losses(0, 9, 1), Losses(), Losses(), Losses(), Losses(), Losses());
  const List<i16, std::tuple<i32, decltype(army)>> allies = {{501, army}, {502, army}};
  const auto fight = [&] {
    playerData<BattleDataManage>()->AddNewBattleFromDB({BattleMonster, kWolf, 1, GameDate(begin), 0});
    answer(0x100e, 20, kWolf, begin, 500, u8(0), army, kWolf, u8(1), u8(6), army,
           List<u8, std::tuple<i32, i32>>(), 0, 0, 0, 5, 5, 5, List<u8, std::tuple<u8, i32, i16>>(), allies);
    answer(0x100e, 25, kWolf, "2013-05-01 12:00:01", 8, 0, 0, 0, 0, 0);
    frame(1);
    auto* report = find<BattleReportLayer>([](auto*) { return true; });
    ASSERT_TRUE(report);
    report->close();
    for (int i = 0; i < 3; ++i) frame(1);
  };
  for (int i = 0; i < 20; ++i) fight();
  const size_t before = allocatedBytes();
  for (int i = 0; i < 1000; ++i) fight();
  EXPECT_LT(allocatedBytes(), before + 20'000);
  EXPECT_EQ(playerData<BattleDataManage>()->GetBattleCount(), 0);
}

TEST_F(GameModules, AReportOfWhatNobodyKnowsOpens) {
  CLocalPlistOperator().InitModule();
  using Losses = std::tuple<u8, i32, i32>;
  const std::tuple army = std::tuple(Losses(255, 9, 1), Losses(), Losses(), Losses(), Losses(), Losses());
  List<u8, Losses> defenders;
  defenders.assign(255, Losses(255, 9, 9));
  List<u8, std::tuple<i32, i32>> defences;
  defences.assign(255, {9999, 1});
  List<u8, std::tuple<u8, i32, i16>> prizes;
  for (int i = 0; i < 9; ++i) prizes.emplace_back(u8(i), 99990 + i, i16(1));
  prizes.front() = {u8(4), 1, i16(1)};
  const List<i16, std::tuple<i32, decltype(army)>> allies = {{501, army}};
  answer(0x100e, 20, 9999, "yesterday", 500, u8(0), army, 9999, u8(255), defenders, defences, 0, 0, 0, 5, 5,
         5, prizes, allies);
  const auto report = [] { return find<BattleReportLayer>([](auto*) { return true; }); };
  for (int i = 0; i < 5 && !report(); ++i) frame(1);
  ASSERT_TRUE(report());
  frame(1);
}
