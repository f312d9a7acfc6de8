#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

#include <atomic>
#include <ctime>

static std::atomic<int> skippedByNet = 0, skippedByGame = 0;

static int64_t bootSeconds() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return now.tv_sec;
}

int64_t netSeconds() {
  return bootSeconds() + skippedByNet;
}

void skipNetSeconds(int seconds) {
  skippedByNet += seconds;
}

int64_t gameSeconds() {
  return bootSeconds() + skippedByGame;
}

void skipGameSeconds(int seconds) {
  skippedByGame += seconds;
}
