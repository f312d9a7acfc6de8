/*
 * Checks how long objects live: through create() and the release pool, behind weak references, and
 * as targets that drop their own last reference while being called. The counters are global, so a
 * test that reads one sets it to zero first.
 */
#include "engine/base/Object.h"

#include <gtest/gtest.h>

#include "engine/base/Callback.h"

using namespace eng;

namespace {

int destroyed = 0;

class Thing : public Object {
 public:
  ~Thing() override { ++destroyed; }
  bool init(bool works) { return works; }
  void hear(int value) {
    heard += value;
    owner = nullptr;  // the last reference: the callback itself must keep us
    heard += value;
  }
  void hearNothing() { ++heard; }

  static int heard;
  static Ref<Thing> owner;
};
int Thing::heard = 0;
Ref<Thing> Thing::owner;

}  // namespace

TEST(Object, CreateKeepsUntilTheEndOfTheFrameAndDestroysAFailedOneOnce) {
  destroyed = 0;
  EXPECT_EQ(create<Thing>(false), nullptr);
  // A failed init() destroys the object at once, before the pool is drained.
  EXPECT_EQ(destroyed, 1);
  Weak<Thing> thing = create<Thing>(true);
  EXPECT_NE(thing, nullptr);
  drainReleasePool();
  EXPECT_EQ(thing, nullptr);
  // Draining adds only the second object. A count of 3 would mean the failed one was destroyed
  // again.
  EXPECT_EQ(destroyed, 2);
}

TEST(Object, MayWatchItself) {
  class Narcissus : public Object {
   public:
    bool init() { return (self = this); }
    Weak<Narcissus> self;
  };
  const Weak<Narcissus> outside = create<Narcissus>();
  // Nothing outside watches this one; its only weak reference lies inside the object that is being
  // destroyed.
  create<Narcissus>();
  drainReleasePool();
  EXPECT_EQ(outside, nullptr);
}

TEST(Callback, KeepsItsTargetWhileItRunsAndIsSilentAfterwards) {
  Thing::owner = new Thing();
  Thing::heard = 0;
  const Callback<int> callback = call(Thing::owner.get(), &Thing::hear);
  callback(2);
  // 2 is added before the owner lets go and 2 after it, so the target lived to the end of hear().
  // The next call finds it gone and adds nothing.
  EXPECT_EQ(Thing::heard, 4);
  callback(2);
  EXPECT_EQ(Thing::heard, 4);
}

TEST(Listener, LivesWhileItHears) {
  struct Hearing {
    virtual void hear() = 0;
  };
  struct Window : Object, Hearing {
    void hear() override {
      owner = nullptr;
      // Writes to a member after the last owner has gone, so the Listener must hold the window
      // during the call.
      ++heard;
    }
    Ref<Window> owner;
    int heard = 0;
  };
  Window* window = new Window();
  window->owner = window;
  const Listener<Hearing> listener = window;
  listener->hear();
  EXPECT_FALSE(listener);
}

TEST(Callback, EqualityIsTargetAndMethod) {
  Ref<Thing> a = new Thing(), b = new Thing();
  using C = Callback<int>;
  EXPECT_EQ(C(call(a.get(), &Thing::hear)), C(call(a.get(), &Thing::hear)));
  EXPECT_FALSE(C(call(a.get(), &Thing::hear)) == C(call(b.get(), &Thing::hear)));
  EXPECT_FALSE(C(call(a.get(), &Thing::hear)) == C(call(a.get(), &Thing::hearNothing)));
  const C function = call(a.get(), [](int) {});
  EXPECT_EQ(function, C(function));
}
