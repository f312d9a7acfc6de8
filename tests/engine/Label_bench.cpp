/*
 * Times a Label whose text is replaced, drawn, or both, for a short and a long text.
 */
#include <benchmark/benchmark.h>

#include "engine/text/Label.h"
#include "tests/support/OffscreenWindow.h"

using namespace eng;

namespace {

// The leading number changes with each turn, so no text equals the one before. Each round of the
// loop adds ten characters: 500 takes 50 rounds.
std::string sampleText(int64_t length, int64_t turn) {
  std::string text = std::to_string(turn % 100);
  for (int64_t i = 0; i < length; i += 10) text += " 城堡升级 gold";
  return text;
}

enum Kind { kSet, kSetAndDraw, kDraw };

/// The argument is the text's length in characters, roughly.
void label(benchmark::State& state, Kind kind) {
  const OffscreenWindow window;
  TextStyle style;
  // The long text is wrapped at 300, the short one stays on one line.
  style.box.width = state.range(0) > 20 ? 300 : 0;
  const Ref<Label> label = Label::create(sampleText(state.range(0), 0), style);
  label->setPosition(240, 160);
  int64_t turn = 0;
  for (auto _ : state) {
    if (kind != kDraw) label->setString(sampleText(state.range(0), ++turn));
    if (kind != kSet) window.draw([&](Renderer& renderer) { label->visit(renderer, {}, 1); });
    // Keeps released objects from piling up over the iterations.
    drainReleasePool();
  }
}
BENCHMARK_CAPTURE(label, set, kSet)->Arg(10)->Arg(500)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(label, setAndDraw, kSetAndDraw)->Arg(10)->Arg(500)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(label, draw, kDraw)->Arg(10)->Arg(500)->Unit(benchmark::kMicrosecond);

}  // namespace
