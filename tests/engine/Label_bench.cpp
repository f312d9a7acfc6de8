#include <benchmark/benchmark.h>

#include "engine/text/Label.h"
#include "tests/support/OffscreenWindow.h"

using namespace eng;

namespace {

std::string sampleText(int64_t length, int64_t turn) {
  std::string text = std::to_string(turn % 100);
  for (int64_t i = 0; i < length; i += 10) text += " 城堡升级 gold";
  return text;
}

void setAndDraw(benchmark::State& state, bool shown) {
  const OffscreenWindow window;
  TextStyle style;
  style.box.width = state.range(0) > 20 ? 300 : 0;
  const Ref<Label> label = Label::create("", style);
  label->setPosition(240, 160);
  int64_t turn = 0;
  for (auto _ : state) {
    label->setString(sampleText(state.range(0), ++turn));
    if (shown) window.draw([&](Renderer& renderer) { label->visit(renderer, {}, 1); });
    drainReleasePool();
  }
}

}  // namespace

// The argument is the text's length in characters, roughly.
BENCHMARK_CAPTURE(setAndDraw, hidden, false)->Arg(10)->Arg(500)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(setAndDraw, shown, true)->Arg(10)->Arg(500)->Unit(benchmark::kMicrosecond);
