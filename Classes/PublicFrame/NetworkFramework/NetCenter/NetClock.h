#pragma once

#include <cstdint>

/// Whole seconds that count on while the device sleeps and never jump. From any thread.
int64_t netSeconds();
/// Lets tests turn the clock.
void skipNetSeconds(int seconds);

/// The same for what happens in the game. Tests turn it apart: hours pass, and the connection stays.
int64_t gameSeconds();
void skipGameSeconds(int seconds);
