/*
 * Takes pictures of the first screen and of the city after login.
 */
#include "tests/tour/GameTour.h"

TEST_P(GameLook, Login) {
  run(1);
  picture("login");
  enterCity();
  run(1);
  picture("main_city");
}
