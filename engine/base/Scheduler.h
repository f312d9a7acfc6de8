#pragma once

#include "engine/base/Callback.h"

namespace eng {

/// Receives the seconds since its last call.
using TimerHandler = Callback<float>;

/// Timers. They hold their targets weakly: a destroyed target's timers end silently.
class Scheduler {
 public:
  static constexpr int kForever = -1;
  static Scheduler* shared();

  /// Calls the handler every `interval` seconds (0: every frame), `times` times in all, for the first time
  /// after `delay` seconds (negative: after one interval). Scheduling the same handler again only updates the
  /// interval.
  void schedule(TimerHandler handler, float interval = 0, int times = kForever, float delay = -1,
                bool paused = false);
  void unschedule(const TimerHandler& handler);

  /// Calls `target->update(seconds)` in every frame.
  void scheduleUpdate(Object* target, bool paused = false);
  void unscheduleUpdate(Object* target);

  void unscheduleAll(Object* target);
  void pause(Object* target);
  void resume(Object* target);

  /// Tells that the time of the next `tick` has passed already, so that timers set before it don't count it.
  void beginFrame();
  /// Moves all timers on; the frame calls it. At most one call for each timer: a left-over part of an
  /// interval is kept, whole missed ones are dropped.
  void tick(float seconds);

 private:
  Scheduler();
  ~Scheduler();
  struct Timers;
  Timers* timers_;
};

}  // namespace eng
