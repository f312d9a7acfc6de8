/*
 * Plays the server's replies of group 0x1013 to the real lord and storage modules and watches the
 * sword and the lord's attack. Each success comes cut first, when nothing may change, and then
 * whole, so the steps build on each other: put on, spend points, take off.
 */
#include "tests/modules/GameModules.h"

using namespace server;

namespace {

constexpr int kSword = 67001;

struct LordReplies : GameModules {
  LordReplies() {
    lord().SetModuleProperty(OperateSet, Property::LordLevel, 1);
    lord().SetModuleProperty(OperateSet, Property::FreePoints, 5);
    bag().AddEquipFromID(kSword);
  }
  static int attack() { return int(lord().GetModuleProperty(Property::Attack)); }
  static EquipInfo* sword() { return bag().GetEquiqInfo(0); }
};

}  // namespace

TEST_F(LordReplies, ChangeTheLordWhenTheyAreWhole) {
  const auto state = [] {
    return std::tuple(lord().GetModuleDoubleProList(), sword()->owner, sword()->slot);
  };
  auto before = state();
  // Holds `before` by reference, so the new state assigned to it further down becomes the one to
  // compare with.
  const auto unchanged = [&] { return state() == before; };
  const List<u8, std::tuple<u8, i16>> gems;
  answerCut(unchanged, 0x1013, 4, u8(1), u8(7), i32(kSword), u8(0), i32(500), gems);
  answer(0x1013, 4, u8(1), u8(7), i32(kSword), u8(0), i32(500), gems);
  EXPECT_EQ(sword()->owner, 500);
  EXPECT_EQ(attack(), 9);

  answerCut([] { return attack() == 9; }, 0x1013, 6, u8(1), i16(Property::AttackPoints), i16(2));
  answer(0x1013, 6, u8(1), i16(Property::AttackPoints), i16(2));
  EXPECT_EQ(attack(), 11);
  before = state();
  answerCut(unchanged, 0x1013, 2, u8(1), u8(7));
  answer(0x1013, 2, u8(1), u8(7));
  EXPECT_EQ(sword()->owner, 0);
  // The sword's 9 goes with it, and the 2 from the spent points stay: 11 - 9 = 2.
  EXPECT_EQ(attack(), 2);
}

TEST_F(LordReplies, TellWhyNot) {
  // The reason byte is read per action: 0 is a missing piece for 4, but failed points for 6.
  const std::tuple<int, int, const char*> cases[] = {{2, 2, "玩家身上不存在该装备"},
                                                     {4, 0, "该装备不存在"},
                                                     {4, 1, "玩家等级不足"},
                                                     {6, 0, "君主属性点分配失败"}};
  for (const auto& [action, code, text] : cases) {
    answer(0x1013, action, u8(0), u8(code));
    EXPECT_TRUE(shows(text));
  }
}
