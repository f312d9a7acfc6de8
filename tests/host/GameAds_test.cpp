#include "GameAds.h"

#include <gtest/gtest.h>

#include "tests/support/JavaHost.h"

TEST(GameAds, StartsAndOpensOnlyWhatTheWebHostSwitchesOn) {
  JavaHost host;
  const struct {
    eng::HttpReply reply;
    const char* calls;
  } cases[] = {
      {{true, 200, "1_1"}, "Store: offer wall started\nStore: offer wall shown\n"},
      {{true, 200, "1_0"}, "Store: offer wall started\n"},
      {{true, 200, "2_1"}, "Store: banner started\n"},
      {{true, 200, "7"}, ""},
      {{true, 200, ""}, ""},
      {{false, 0, "1_1"}, ""},
      {{true, 404, "1_1"}, ""},
  };
  for (const auto& [reply, calls] : cases) {
    const eng::Ref<GameAds> ads = new GameAds();
    testing::internal::CaptureStdout();
    ads->showFreeGoldView();  // nothing is known yet
    ads->requestDidFinish(reply);
    ads->showFreeGoldView();
    EXPECT_EQ(testing::internal::GetCapturedStdout(), calls) << reply.body;
  }
}
