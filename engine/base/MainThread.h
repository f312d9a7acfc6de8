#pragma once

#include <functional>

namespace eng {

/// Workers and host threads hand their results over with this: the function runs on the main thread, in
/// order, at the start of one of the next frames. May be called from any thread, also before the first frame.
void runOnMainThread(std::function<void()> function);

/// Runs what waits; the frame calls it. What the functions put in meanwhile waits for the next frame.
void runMainThreadQueue();

}  // namespace eng
