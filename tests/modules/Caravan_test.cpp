#include "tests/modules/GameModules.h"

using namespace server;

TEST_F(GameModules, ACaravanThatMayNotLeaveOrReturnIsTold) {
  const std::pair<int, const char*> cases[] = {{2, "跑商失败，行动力不够！"}, {4, "当前没有跑商！"}};
  for (const auto& [action, text] : cases) {
    for (const int result : {1, 0}) {
      CustomIndicator::sharedInstance()->StartRunningWithoutText();
      answer(0x100f, action, u8(result));
      EXPECT_FALSE(find<IndicatorManager>([](auto*) { return true; }));
      EXPECT_EQ(shows(text), result == 0) << action;
    }
  }
}
