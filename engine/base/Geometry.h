#pragma once

#include <algorithm>
#include <cstdint>

namespace eng {

/// A point or a distance, in points, y up.
struct Vec2 {
  float x = 0, y = 0;

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float f) { return {a.x * f, a.y * f}; }
  friend bool operator==(Vec2 a, Vec2 b) = default;
};

struct Size {
  float width = 0, height = 0;

  friend Size operator*(Size s, float f) { return {s.width * f, s.height * f}; }
  friend bool operator==(Size a, Size b) = default;
};

/// `x`, `y` is the lower-left corner (the upper-left one where a picture's own pixels are meant).
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  Rect() = default;
  Rect(float x, float y, float width, float height) : x(x), y(y), width(width), height(height) {}
  Rect(Vec2 origin, Size size) : Rect(origin.x, origin.y, size.width, size.height) {}

  Vec2 origin() const { return {x, y}; }
  Size size() const { return {width, height}; }
  Vec2 middle() const { return {x + width / 2, y + height / 2}; }
  float maxX() const { return x + width; }
  float maxY() const { return y + height; }
  bool contains(Vec2 p) const { return p.x >= x && p.x <= maxX() && p.y >= y && p.y <= maxY(); }
  /// The common part; its size is 0 where there is none.
  Rect intersection(const Rect& o) const {
    const float left = std::max(x, o.x), bottom = std::max(y, o.y);
    return {left, bottom, std::max(0.f, std::min(maxX(), o.maxX()) - left),
            std::max(0.f, std::min(maxY(), o.maxY()) - bottom)};
  }
  friend bool operator==(const Rect& a, const Rect& b) = default;
};

struct Color {
  uint8_t r = 255, g = 255, b = 255;
  friend bool operator==(Color a, Color b) = default;
};

namespace colors {
inline constexpr Color white{255, 255, 255}, black{0, 0, 0}, red{255, 0, 0}, green{0, 255, 0},
    blue{0, 0, 255}, yellow{255, 255, 0}, gray{166, 166, 166}, orange{255, 127, 0};
}

/// Maps a node's points into its parent's: x' = a·x + c·y + tx, y' = b·x + d·y + ty.
struct Transform {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  Vec2 operator()(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  /// First `inner`, then `outer`.
  friend Transform operator*(const Transform& outer, const Transform& inner) {
    return {outer.a * inner.a + outer.c * inner.b,
            outer.b * inner.a + outer.d * inner.b,
            outer.a * inner.c + outer.c * inner.d,
            outer.b * inner.c + outer.d * inner.d,
            outer.a * inner.tx + outer.c * inner.ty + outer.tx,
            outer.b * inner.tx + outer.d * inner.ty + outer.ty};
  }
  /// False where the transform flattens everything or holds no numbers (scale 0); then there is no inverse.
  bool invert(Transform& result) const;
  /// The rectangle around the transformed one.
  Rect bounds(const Rect& r) const;
};

}  // namespace eng
