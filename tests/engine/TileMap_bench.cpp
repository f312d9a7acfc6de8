#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include "engine/map/TileMap.h"
#include "tests/support/OffscreenWindow.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// A map of `side` × `side` cells of 16 points with three layers, moved about in each frame.
void panning(benchmark::State& state) {
  const WritableFolder folder;
  const OffscreenWindow window;
  Image{128, 128, std::vector<uint8_t>(128 * 128 * 4, 200)}.save(folder.path() + "tiles.png");
  const std::string side = std::to_string(state.range(0)),
                    cells = "<layer><cells>1*" + std::to_string(state.range(0) * state.range(0)) +
                            "</cells></layer>";
  folder.put("map.tmx", "<map size=\"" + side + " " + side +
                            "\" tile=\"32 32\"><tiles image=\"tiles.png\" tile=\"32 32\"/>" + cells + cells +
                            cells + "</map>");
  const Ref<TileMap> map = TileMap::create("map.tmx");
  const float middle = -8.f * state.range(0) + 240;
  int frame = 0;
  for (auto _ : state) {
    map->setPosition(middle + frame % 10, middle + frame % 7);
    ++frame;
    window.draw([&](Renderer& renderer) { map->visit(renderer, {}, 1); });
    glFinish();
  }
}
BENCHMARK(panning)->Arg(32)->Arg(300)->Unit(benchmark::kMicrosecond);

}  // namespace
