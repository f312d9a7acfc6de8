#include "GameClass/Rules/GameTime.h"

#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

static time_t aheadOfGameClock = time(nullptr) - gameSeconds();

GameDate gameTime() {
  return GameDate(gameSeconds() + aheadOfGameClock);
}

void setGameTime(const GameDate& now) {
  aheadOfGameClock = now.time() - gameSeconds();
}
