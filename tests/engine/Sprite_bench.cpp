/*
 * Sets the engine's drawing of 5,000 moving sprites against a bare OpenGL loop, so that the
 * difference shows what the engine adds. Both take their positions from placeOf() and wait for
 * glFinish() in the timed loop, so the drawing is counted and not just the queuing of commands.
 */
#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include "engine/graphics/Sprite.h"
#include "tests/support/OffscreenWindow.h"

using namespace eng;

namespace {

// Four corners each have to fit 16-bit indices, which allows 16,384 sprites at most.
constexpr int kSprites = 5000, kWidth = 480, kHeight = 320;
constexpr float kSide = 8;

Texture* atlas() {
  return Texture::create({64, 64, std::vector<uint8_t>(64 * 64 * 4, 200)});
}

Vec2 placeOf(int i, int frame) {
  // Each frame moves a sprite one point to the right, and it wraps at the edge: sprite 100 is at
  // (221, 300) in frame 1.
  return {float((i * 7 + frame) % kWidth), float(i * 3 % kHeight)};
}

// The least that shows the same: one loop that writes the corners, one draw call.
void bareLoop(benchmark::State& state) {
  const OffscreenWindow window;
  const Ref<Sprite> sprite = Sprite::createWithTexture(atlas());
  std::vector<Vertex> corners(kSprites * 4);
  std::vector<uint16_t> indices;
  for (int i = 0; i < kSprites * 4; i += 4) {
    // Two triangles that share corners 1 and 2; the second sprite gets 4, 5, 6, 6, 5, 7. The order
    // never changes, so it is built once.
    for (const int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(uint16_t(i + corner));
  }
  window.pictureOf(sprite);  // sets all the state of OpenGL
  // With a buffer bound, glDrawElements would take the pointer to the indices for an offset into
  // it.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
  int frame = 0;
  for (auto _ : state) {
    ++frame;
    Vertex* corner = corners.data();
    for (int i = 0; i < kSprites; ++i, corner += 4) {
      const Vec2 p = placeOf(i, frame);
      corner[0] = {p.x, p.y, 0, 0.25f, 255, 255, 255, 255};
      corner[1] = {p.x + kSide, p.y, 0.25f, 0.25f, 255, 255, 255, 255};
      corner[2] = {p.x, p.y + kSide, 0, 0, 255, 255, 255, 255};
      corner[3] = {p.x + kSide, p.y + kSide, 0.25f, 0, 255, 255, 255, 255};
    }
    glClear(GL_COLOR_BUFFER_BIT);
    glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(Vertex), &corners[0].x);
    glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Vertex), &corners[0].u);
    // Normalized, so that 255 arrives as 1.
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), &corners[0].r);
    glDrawElements(GL_TRIANGLES, GLsizei(indices.size()), GL_UNSIGNED_SHORT, indices.data());
    glFinish();
  }
}
BENCHMARK(bareLoop)->Unit(benchmark::kMicrosecond);

void movingSprites(benchmark::State& state) {
  const OffscreenWindow window;
  const Ref<Texture> texture = atlas();
  const Ref<Node> scene = Node::create();
  // Plain pointers are enough, as the scene holds its children.
  std::vector<Sprite*> sprites;
  for (int i = 0; i < kSprites; ++i) {
    sprites.push_back(Sprite::createWithTexture(texture, {0, 0, kSide, kSide}));
    // Makes the position the lower left corner, as in the bare loop.
    sprites.back()->setAnchorPoint(0, 0);
    scene->addChild(sprites.back());
  }
  int frame = 0;
  for (auto _ : state) {
    window.draw([&](Renderer& renderer) {
      ++frame;
      // Part of the measured time, like writing the corners above.
      for (int i = 0; i < kSprites; ++i) sprites[i]->setPosition(placeOf(i, frame));
      scene->visit(renderer, {}, 1);
    });
    glFinish();
  }
}
BENCHMARK(movingSprites)->Unit(benchmark::kMicrosecond);

}  // namespace
