#include "engine/base/Scheduler.h"

#include <algorithm>
#include <cmath>

#include "engine/base/TargetList.h"

namespace eng {

namespace {
struct Timer : TargetItem {
  using TargetItem::TargetItem;

  TimerHandler handler;  // none: the target's own `update`
  double interval = 0;
  double wait = 0;   // until the next call
  double since = 0;  // the last call
  int left = Scheduler::kForever;
  bool first = true;  // the wait is the delay, not an interval
};
}  // namespace

struct Scheduler::Timers : TargetList<Timer> {
  Timer* find(const TimerHandler& handler, Object* target) const {
    Timer* found = nullptr;
    forEach(target, [&](Timer& timer) {
      if (timer.handler == handler) found = &timer;
    });
    return found;
  }
};

Scheduler::Scheduler() : timers_(new Timers()) {}

Scheduler::~Scheduler() {
  delete timers_;
}

Scheduler* Scheduler::shared() {
  static auto* it = new Scheduler();  // targets unschedule until the very end
  return it;
}

void Scheduler::schedule(TimerHandler handler, float interval, int times, float delay, bool paused) {
  Object* target = handler.target();
  if (!target || times == 0) return;
  interval = std::max(interval, 0.f);
  if (Timer* timer = timers_->find(handler, target)) {
    if (!timer->first) timer->wait += interval - timer->interval;
    timer->interval = interval;
    timer->paused = paused;
    return;
  }
  Timer& timer = timers_->add(target);
  timer.handler = std::move(handler);
  timer.interval = interval;
  timer.first = delay >= 0;
  timer.wait = delay >= 0 ? delay : interval;
  timer.left = times;
  timer.paused = paused;
}

void Scheduler::unschedule(const TimerHandler& handler) {
  if (Timer* timer = timers_->find(handler, handler.target())) timer->ended = true;
}

void Scheduler::scheduleUpdate(Object* target, bool paused) {
  if (!target) return;
  Timer* timer = timers_->find({}, target);
  if (!timer) timer = &timers_->add(target);
  timer->paused = paused;
}

void Scheduler::unscheduleUpdate(Object* target) {
  if (Timer* timer = timers_->find({}, target)) timer->ended = true;
}

void Scheduler::unscheduleAll(Object* target) {
  timers_->forEach(target, [](Timer& timer) { timer.ended = true; });
}

void Scheduler::pause(Object* target) {
  timers_->forEach(target, [](Timer& timer) { timer.paused = true; });
}

void Scheduler::resume(Object* target) {
  timers_->forEach(target, [&](Timer& timer) { timers_->resume(timer); });
}

void Scheduler::beginFrame() {
  timers_->beginFrame();
}

void Scheduler::tick(float seconds) {
  timers_->tick([seconds](Timer& timer, Object* target) {
    timer.since += seconds;
    timer.wait -= seconds;
    if (timer.wait > 1e-6) return;  // sums of frame times miss an interval by their rounding

    const float since = std::exchange(timer.since, 0);
    const double late = std::max(-timer.wait, 0.0);
    timer.wait = timer.interval > 0 ? timer.interval - std::fmod(late, timer.interval) : 0;
    timer.first = false;
    if (timer.left != kForever && --timer.left == 0) timer.ended = true;
    if (timer.handler) {
      timer.handler(since);
    } else {
      target->update(since);
    }
  });
}

}  // namespace eng
