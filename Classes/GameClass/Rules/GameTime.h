#pragma once

#include "GameDate.h"

/// The server's time now; local time until it has told its own. Setting the device's clock doesn't move it.
GameDate gameTime();
void setGameTime(const GameDate& now);
