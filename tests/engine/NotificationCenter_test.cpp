/*
 * Checks that a post copes with observers that join, leave or die while it runs, and that a posted
 * object is still there after it. Listeners append their names to one shared list, so its order
 * shows who was called and when.
 */
#include "engine/base/NotificationCenter.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

namespace {

std::vector<std::string> heard;

class Listening : public Object {
 public:
  explicit Listening(std::string name) : name_(std::move(name)) {}
  void hear() {
    heard.push_back(name_);
    if (then) then();
  }
  std::function<void()> then;

 private:
  std::string name_;
};

}  // namespace

TEST(NotificationCenter, ObserversComeAndGoDuringAPost) {
  auto& center = *NotificationCenter::shared();
  heard.clear();
  Ref<Listening> panel = new Listening("panel"), removed = new Listening("removed"),
                 destroyed = new Listening("destroyed"), last = new Listening("last"), fresh;
  // Observing twice with the same target and method must still give one call for each post.
  for (Listening* l : {panel.get(), removed.get(), destroyed.get(), last.get()})
    for (int twice = 0; twice < 2; ++twice) center.observe("BACK", call(l, &Listening::hear));
  panel->then = [&] {
    center.stopObserving(removed);
    destroyed = nullptr;
    fresh = new Listening("fresh");
    center.observe("BACK", call(fresh.get(), &Listening::hear));
    panel = nullptr;  // replaced inside its own notification
  };
  bool nested = false;
  last->then = [&] {
    if (!std::exchange(nested, true)) center.post("BACK");
  };
  center.post("BACK");
  // The outer post calls panel, then last, whose nested post calls last again and then fresh. The
  // outer one doesn't reach fresh, which joined after it began.
  EXPECT_THAT(heard, ElementsAre("panel", "last", "last", "fresh"));
  center.stopObserving(last, "BACK");
  center.post("BACK");
  EXPECT_EQ(heard.back(), "fresh");
}

TEST(NotificationCenter, TheObjectOutlivesThePostEvenIfHandedOverAfterwards) {
  Ref<Listening> listener = new Listening("listener");
  auto* payload = new Listening("payload");
  NotificationCenter::shared()->observe("PAY", call(listener.get(), [](Object* o) { Ref<Object> kept = o; }));
  NotificationCenter::shared()->post("PAY", payload);
  // The observer's Ref has already come and gone, yet the payload must still exist here.
  releaseLater(payload);
  payload->hear();
  drainReleasePool();
}
