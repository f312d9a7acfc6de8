#pragma once

#include <cstdint>

#include "engine/base/Geometry.h"

namespace eng {

class Texture;

/// Colours are premultiplied with their alpha.
enum class Blend {
  Normal,    ///< (one, 1 − source alpha)
  Additive,  ///< (source alpha, one)
  Light,     ///< (destination colour, one)
};

struct Vertex {
  float x, y, u, v;
  uint8_t r, g, b, a;
};

/// Collects what nodes draw and gives it to OpenGL in as few calls as possible. All places are points of the
/// window.
class Renderer {
 public:
  static Renderer* shared();

  void begin(int frameWidth, int frameHeight, Size winSize);
  void end();

  /// Four corners: lower left, lower right, upper left, upper right. No texture: plain colours.
  void quad(Texture* texture, Blend blend, const Vertex corners[4]);
  /// Any number of quads at once.
  void quads(Texture* texture, Blend blend, const Vertex* corners, int count);
  /// Round points of `size` points, whose colours are the vertices'.
  void points(const Vertex* centres, int count, float size, Blend blend = Blend::Normal);

  /// Draws only inside this rectangle and those pushed before.
  void pushClip(const Rect& world);
  void popClip();

  /// Draws what is collected; for code that calls OpenGL itself, before and after.
  void flush();
  /// Makes the renderer set up all its OpenGL state again.
  void invalidateState();
  int getDrawCalls() const;

 private:
  friend class RenderTexture;
  friend class StencilNode;
  friend class OrbitCamera;
  Renderer();
  ~Renderer();
  struct State;
  State* state_;
};

}  // namespace eng
