#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "tests/tour/GameTour.h"

using namespace eng;

TEST_P(GameTour, QuickShop) {
  enterCity();
  FastShop::createWithGoodIDVec({24113, 20104, 22001, 24108})->open();
  ASSERT_TRUE(showing("使用", 2));
  run(0.5f);
  picture("quick_shop");

  tap(showing("使用"));
  ASSERT_TRUE(mentioning("数量不足", 2)) << "the bag has none";
  run(0.5f);
  tap(showing("确认"));
  run(0.5f);
  tap(showing("购买"));
  ASSERT_TRUE(showing("购买成功", 5));
  EXPECT_EQ(playerData<StorageDataManage>()->GetGoodCount(24113), 1);
  tap(showing("使用"));
  ASSERT_TRUE(showing("天赋转换成功！", 5));
  run(0.5f);
  picture("quick_shop_used");
  tap(showing("确认"));
  run(0.5f);
  tap({5, 5});
  run(0.5f);
  EXPECT_FALSE(any<FastShop>()) << "a touch beside it closes it";
}
