/*
 * Feeds the scheduler frames of chosen lengths and compares the seconds that each call is given.
 * The scheduler is shared by the whole process, while each test has a Clock of its own, which
 * records its calls and can then run a hook that changes the schedule from inside.
 */
#include "engine/base/Scheduler.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;
using testing::FloatEq;
using testing::IsEmpty;

namespace {

class Clock : public Object {
 public:
  void tick(float seconds) {
    calls.push_back(seconds);
    // Comes last, since the hook may drop the last outside reference to this clock.
    if (then) then();
  }
  void update(float seconds) override { tick(seconds); }

  std::vector<float> calls;
  std::function<void()> then;
};

class SchedulerTest : public testing::Test {
 protected:
  void ticks(std::initializer_list<float> steps) {
    for (const float seconds : steps) scheduler.tick(seconds);
  }
  Scheduler& scheduler = *Scheduler::shared();
  Ref<Clock> clock = new Clock();
  TimerHandler handler = call(clock.get(), &Clock::tick);
};

}  // namespace

TEST_F(SchedulerTest, KeepsItsRhythm) {
  struct Case {
    const char* name;
    float interval;
    int times;
    float delay;
    std::vector<float> frames, calls;
  };
  // A count of -1 repeats without end, and a delay of -1 waits one interval. In the stall case,
  // 3.25 s give a single call and leave 0.25 s; with 0.5 and 0.25 the next second is full, and the
  // call is given the 0.75 s since the last one.
  const Case cases[] = {
      {"first call after one interval", 1, -1, -1, {0.6f, 0.3f, 0.3f}, {1.2f}},
      {"the left-over part is kept", 1, -1, -1, {0.6f, 0.6f, 0.8f}, {1.2f, 0.8f}},
      {"a stall gives one call, then the old rhythm", 1, -1, -1, {3.25f, 0.5f, 0.25f}, {3.25f, 0.75f}},
      {"frames that sum up to the interval", 0.3f, -1, -1, {0.1f, 0.1f, 0.1f}, {0.3f}},
      {"every frame", 0, -1, -1, {0.1f, 0.2f}, {0.1f, 0.2f}},
      {"once after a delay", 0, 1, 0.5f, {0.4f, 0.2f, 0.5f}, {0.6f}},
      {"delay, then interval, twice", 1, 2, 0, {0.1f, 0.5f, 0.5f, 1, 1}, {0.1f, 1}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    clock->calls.clear();
    scheduler.schedule(handler, c.interval, c.times, c.delay);
    for (const float seconds : c.frames) scheduler.tick(seconds);
    ASSERT_EQ(clock->calls.size(), c.calls.size());
    for (size_t i = 0; i < c.calls.size(); ++i) EXPECT_FLOAT_EQ(clock->calls[i], c.calls[i]);
    // Without this the next case would only change the interval of a running timer.
    scheduler.unschedule(handler);
  }
}

TEST_F(SchedulerTest, SchedulingAgainOnlyChangesTheInterval) {
  scheduler.schedule(handler, 1);
  scheduler.tick(0.5f);
  scheduler.schedule(handler, 1);
  ticks({0.5f, 0.5f});
  // The second schedule() keeps the 0.5 s already waited, so the call comes after 1 s in all, and
  // 0.5 s remain for the next.
  EXPECT_THAT(clock->calls, ElementsAre(FloatEq(1)));
  scheduler.schedule(handler, 0.5f);
  scheduler.tick(0.25f);
  // Those 0.5 s and the 0.25 s of this tick exceed the new interval and arrive together.
  EXPECT_THAT(clock->calls, ElementsAre(FloatEq(1), FloatEq(0.75f)));
}

TEST_F(SchedulerTest, CallbacksStopRestartAndDestroy) {
  // stops itself
  clock->then = [&] { scheduler.unschedule(handler); };
  scheduler.schedule(handler);
  ticks({1, 1});
  EXPECT_EQ(clock->calls.size(), 1u);
  // its last call starts it anew
  clock->then = [&] { scheduler.schedule(handler, 0, 1, 1); };
  scheduler.schedule(handler, 0, 1, 1);
  ticks({1, 0.5f, 0.5f, 1});
  // One call from before, then one each at 1, 2 and 3 s. The restart must survive the removal of
  // the timer that has just finished.
  EXPECT_EQ(clock->calls.size(), 4u);
  // stops a later one and destroys another, both due in the same frame; also itself
  Ref<Clock> stopped = new Clock(), destroyed = new Clock();
  clock->then = [&] {
    scheduler.unscheduleAll(stopped);
    destroyed = nullptr;
    clock = nullptr;
  };
  clock->calls.clear();
  scheduler.scheduleUpdate(stopped);
  scheduler.schedule(call(destroyed.get(), [](float) { ADD_FAILURE(); }));
  // The last restart is still pending and falls due in the first tick. Its hook must take effect
  // before the other two get their turn.
  ticks({1, 1});
  EXPECT_THAT(stopped->calls, IsEmpty());
}

TEST_F(SchedulerTest, TimeBeforeTheStartDoesNotCount) {
  scheduler.beginFrame();
  scheduler.schedule(handler, 0.5f);  // a tap after a stall
  // The 3 s passed before the timer was made in this frame, so only 0.25 s count. The 5 s of the
  // pause are left out too, and the last tick completes the 0.5 s.
  ticks({3, 0.25f});
  EXPECT_THAT(clock->calls, IsEmpty());
  scheduler.pause(clock);
  scheduler.tick(5);
  scheduler.resume(clock);
  scheduler.tick(0.25f);
  EXPECT_THAT(clock->calls, ElementsAre(FloatEq(0.5f)));
}
