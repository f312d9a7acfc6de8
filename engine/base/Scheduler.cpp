#include "engine/base/Scheduler.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

namespace eng {

namespace {

struct Timer {
  explicit Timer(Object* target) : key(target), target(target) {}

  Object* key;  // the target's address, also after its end
  Weak<Object> target;
  TimerHandler handler;  // none: the target's own `update`
  double interval = 0;
  double wait = 0;   // until the next call
  double since = 0;  // the last call
  int left = Scheduler::kForever;
  bool first = true;  // the wait is the delay, not an interval
  bool paused = false, ended = false;
  bool fresh = false;     // set after the frame began: the coming tick's time lies before it
  Timer* next = nullptr;  // of the same target

  bool isAlive() const { return !ended && target.get(); }
};

}  // namespace

struct Scheduler::Timers {
  std::vector<std::unique_ptr<Timer>> all;  // in the order of scheduling
  std::unordered_map<Object*, Timer*> byTarget;
  int ticking = 0;
  bool inFrame = false;  // begun, but not yet ticked

  template <class F>
  void forEach(Object* target, F function) {
    const auto it = byTarget.find(target);
    for (Timer* t = it == byTarget.end() ? nullptr : it->second; t; t = t->next)
      if (!t->ended) function(*t);
  }

  Timer* find(const TimerHandler& handler, Object* target) {
    Timer* found = nullptr;
    // The address may be that of a former object whose timers are still listed.
    forEach(target, [&](Timer& t) {
      if (t.target.get() && t.handler == handler) found = &t;
    });
    return found;
  }

  Timer& add(Object* target) {
    Timer& timer = *all.emplace_back(new Timer(target));
    Timer*& first = byTarget[target];
    timer.next = first;
    return *(first = &timer);
  }

  void removeEnded() {
    size_t kept = 0;
    for (auto& timer : all) {
      if (timer->isAlive()) {
        if (&all[kept] != &timer) all[kept] = std::move(timer);
        ++kept;
        continue;
      }
      const auto it = byTarget.find(timer->key);
      Timer** link = &it->second;
      while (*link != timer.get()) link = &(*link)->next;
      *link = timer->next;
      if (!it->second) byTarget.erase(it);
      timer.reset();
    }
    all.resize(kept);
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
  timer.fresh = timers_->inFrame;
}

void Scheduler::unschedule(const TimerHandler& handler) {
  if (Timer* timer = timers_->find(handler, handler.target())) timer->ended = true;
}

bool Scheduler::isScheduled(const TimerHandler& handler) const {
  return timers_->find(handler, handler.target()) != nullptr;
}

void Scheduler::scheduleUpdate(Object* target, bool paused) {
  if (!target) return;
  Timer* timer = timers_->find({}, target);
  if (!timer) {
    timer = &timers_->add(target);
    timer->fresh = timers_->inFrame;
  }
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
  timers_->forEach(target, [&](Timer& timer) {
    if (timer.paused) timer.fresh = timers_->inFrame;
    timer.paused = false;
  });
}

void Scheduler::beginFrame() {
  timers_->inFrame = true;
}

void Scheduler::tick(float seconds) {
  timers_->inFrame = false;
  ++timers_->ticking;
  bool anyEnded = false;
  const size_t count = timers_->all.size();  // those that the callbacks add wait for the next frame
  for (size_t i = 0; i < count; ++i) {
    Timer& timer = *timers_->all[i];
    const Ref<Object> target(timer.target.get());
    if (timer.ended || !target) {
      anyEnded = true;
      continue;
    }
    if (std::exchange(timer.fresh, false) || timer.paused) continue;
    timer.since += seconds;
    timer.wait -= seconds;
    if (timer.wait > 1e-6) continue;  // sums of frame times miss an interval by their rounding

    const float since = std::exchange(timer.since, 0);
    const double late = std::max(-timer.wait, 0.0);
    timer.wait = timer.interval > 0 ? timer.interval - std::fmod(late, timer.interval) : 0;
    timer.first = false;
    if (timer.left != kForever && --timer.left == 0) timer.ended = anyEnded = true;
    if (timer.handler) {
      timer.handler(since);
    } else {
      target->update(since);
    }
  }
  if (--timers_->ticking == 0 && anyEnded) timers_->removeEnded();
}

}  // namespace eng
