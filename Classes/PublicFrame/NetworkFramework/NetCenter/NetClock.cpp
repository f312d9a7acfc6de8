#include "PublicFrame/NetworkFramework/NetCenter/NetClock.h"

#include <atomic>
#include <ctime>

static std::atomic<int> skipped = 0;

int64_t netSeconds() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return now.tv_sec + skipped;
}

void skipNetSeconds(int seconds) {
  skipped += seconds;
}
