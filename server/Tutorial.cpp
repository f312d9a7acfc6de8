#include "server/Tutorial.h"

#include "server/Feature.h"

namespace server {

static void stepDone(const Call& call, i32 step) {
  Player& player = call.player();
  if (step >= player.tutorialStep && step < 1000) player.tutorialStep = step + 1;
}

const Feature kTutorial = {
    .commands = {{0x101d, 1, with(stepDone)}},
};

}  // namespace server
