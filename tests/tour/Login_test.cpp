#include "GameLayer/LayerModule/MainCityLayer/ObliqueMap.h"
#include "engine/ui/MenuItem.h"
#include "tests/tour/GameTour.h"

TEST_P(GameTour, Login) {
  run(1);
  picture("login");
  tap(any<eng::MenuItemImage>());
  ASSERT_TRUE(any<ObliqueMap>(20));
  run(1);
  picture("main_city");
}
