#pragma once

#include <functional>
#include <string>

namespace eng {

/// What the game does when the host starts it, hides it and shows it again.
class ApplicationDelegate {
 public:
  virtual ~ApplicationDelegate() = default;
  virtual bool applicationDidFinishLaunching() = 0;
  virtual void applicationDidEnterBackground() = 0;
  virtual void applicationWillEnterForeground() = 0;
};

/// The window, driven from outside: the host calls `start` once and then `frame` for every frame.
namespace application {

/// Posted after the return to the foreground.
inline constexpr const char* kCameToForeground = "CAME_TO_FOREGROUND";

/// Opens the window of this size in pixels and launches the game. False, with a log line, where there is no
/// display or the game doesn't start. Does nothing when a window exists.
bool start(ApplicationDelegate& game, int width, int height, const std::string& title = {});
bool isStarted();
/// Input, actions, timers, drawing. False once the window was closed or the director ended.
bool frame();
/// The same with a given time since the last frame, in seconds; who doesn't look may leave the drawing out.
bool frame(float seconds, bool draw = true);
void enterBackground();
void enterForeground();
/// Closes the window and lets go of everything; `start` works again afterwards.
void stop();

/// Saves what the last frame showed as a PNG file.
bool saveScreenshot(const std::string& path);

}  // namespace application
}  // namespace eng
