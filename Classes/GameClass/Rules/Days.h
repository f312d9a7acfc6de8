#pragma once

#include "GameDate.h"

/// The midnight after this moment: what can be had once a day can be had again from then on.
inline time_t nextDay(time_t time) {
  GameDate date(time);
  date.hour(24);
  date.min(0);
  return date.sec(0);
}
