#include "tests/tour/GameTour.h"

TEST_P(GameTour, Login) {
  run(1);
  picture("login");
  enterCity();
  run(1);
  picture("main_city");
}
