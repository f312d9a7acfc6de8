/*
 * Measures touches, timers, actions and opening windows at a size where their cost shows. Scenes
 * and timers are built before the timed loop, so that only the repeated work counts. The
 * benchmarks that show a scene through the shared Director reset it at the end, so the next one
 * starts without it.
 */
#include <benchmark/benchmark.h>

#include "engine/graphics/Renderer.h"
#include "tests/support/BusyWindow.h"
#include "tests/support/Memory.h"

using namespace eng;

namespace {

// Turns down each touch, so a tap is not claimed and has to be offered to one handler after
// another.
class Handler : public Layer {
 public:
  ENG_CREATE(Handler)
  bool onTouchBegan(Touch*, TouchEvent*) override { return false; }
};

/// 1,000 handlers on 50 pages, inside a list inside a window.
void showHandlers() {
  Node *scene = Node::create(), *window = Node::create(), *list = Node::create();
  scene->addChild(window);
  window->addChild(list);
  for (int i = 0; i < 50; ++i) {
    Node* page = Node::create();
    list->addChild(page);
    for (int k = 0; k < 20; ++k) {
      Handler* handler = Handler::create();
      // All have the same priority, so priority alone can't put them in order.
      handler->takeTouches(-128);
      page->addChild(handler);
    }
  }
  Director::shared()->replaceScene(scene);
  // A frame of no length lets the new scene take over before the timing begins.
  Director::shared()->frame(0, false);
}

void tap() {
  TouchDispatcher::shared()->touchDown(0, {1, 1});
  TouchDispatcher::shared()->touchUp(0, {1, 1});
}

}  // namespace

static void tapAmong1000Handlers(benchmark::State& state) {
  showHandlers();
  for (auto _ : state) tap();
  Director::shared()->reset();
}
BENCHMARK(tapAmong1000Handlers);

static void tapAmong1000HandlersAfterAChange(benchmark::State& state) {
  showHandlers();
  Node* scene = Director::shared()->getRunningScene();
  // The Ref keeps the handler alive between its removal and the next round.
  Ref<Handler> handler = Handler::create();
  handler->takeTouches(-128);
  for (auto _ : state) {
    // Every tap now follows a change of the tree, so an order of handlers worked out for the last
    // tap can't simply be used again. The distance to the benchmark above is the price of that.
    scene->addChild(handler);
    tap();
    handler->removeFromParent();
  }
  handler = nullptr;
  Director::shared()->reset();
}
BENCHMARK(tapAmong1000HandlersAfterAChange);

static void tick10000Timers(benchmark::State& state) {
  struct Clock : Object {
    void tick(float) { ++ticks; }
    void update(float) override { ++ticks; }
    int ticks = 0;
  };
  std::vector<Ref<Clock>> clocks(5000);
  for (auto& clock : clocks) {
    clock = new Clock();
    Scheduler::shared()->scheduleUpdate(clock);
    // With the update above, each of the 5,000 clocks is called twice in a tick.
    Scheduler::shared()->schedule(call(clock.get(), &Clock::tick));
  }
  for (auto _ : state) Scheduler::shared()->tick(0.01f);
}
BENCHMARK(tick10000Timers)->Unit(benchmark::kMicrosecond);

static void move5000NodesByActions(benchmark::State& state) {
  Node* scene = Node::create();
  for (int i = 0; i < 5000; ++i) {
    Node* node = Node::create();
    // One second there and one back, so nodes don't drift away however long it runs.
    node->runAction(repeatForever(sequence(moveBy(1, {10, 0}), moveBy(1, {-10, 0}))));
    scene->addChild(node);
  }
  Director::shared()->replaceScene(scene);
  Director::shared()->frame(0, false);
  for (auto _ : state) {
    Director::shared()->frame(0.01f, false);
    scene->visit(*Renderer::shared(), {}, 1);
  }
  Director::shared()->reset();
}
BENCHMARK(move5000NodesByActions)->Unit(benchmark::kMicrosecond);

/// One iteration is a window with 20 rows, opened and closed.
static void openAndCloseWindows(benchmark::State& state) {
  Director::shared()->replaceScene(Node::create());
  Director::shared()->frame(0, false);
  // Whatever the first windows allocate once and keep should not count as growth.
  for (int i = 0; i < 10; ++i) BusyWindow::openAndClose();
  const size_t before = allocatedBytes();
  for (auto _ : state) BusyWindow::openAndClose();
  // Converted before subtracting, as an unsigned difference would wrap around if memory had
  // shrunk.
  state.counters["bytes kept"] = double(allocatedBytes()) - double(before);
  Director::shared()->reset();
}
// A fixed number of rounds makes the kept bytes comparable between runs.
BENCHMARK(openAndCloseWindows)->Iterations(10000)->Unit(benchmark::kMicrosecond);
