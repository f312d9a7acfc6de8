#include "GameClass/Rules/GameTime.h"

#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

static time_t aheadOfNetClock = time(nullptr) - gameSeconds();

GameDate gameTime() {
  return GameDate(gameSeconds() + aheadOfNetClock);
}

void setGameTime(const GameDate& now) {
  aheadOfNetClock = now.time() - gameSeconds();
}
