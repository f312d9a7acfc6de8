#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

namespace pack {

struct Color {
  uint8_t r = 0, g = 0, b = 0, a = 255;
};
Color parseColor(const std::string& text);  // "#rgb", "#rgba", "#rrggbb" or "#rrggbbaa"

/// Pixels with premultiplied alpha, rows from the top.
class Image {
 public:
  Image(int width = 0, int height = 0)
      : width(width), height(height), pixels(size_t(width) * height, Color{0, 0, 0, 0}) {}

  Color& at(int x, int y) { return pixels[size_t(y) * width + x]; }
  const Color& at(int x, int y) const { return pixels[size_t(y) * width + x]; }
  uint8_t alpha(int x, int y) const { return x < 0 || y < 0 || x >= width || y >= height ? 0 : at(x, y).a; }

  void over(const Image& top);  // draws `top`, of the same size, above this picture
  void keepInside(const Image& mask);

  // Looks, all made from the picture's own silhouette; lengths in pixels.
  void outline(float width, Color color);
  void shadow(float dx, float dy, float blur, Color color);
  void bevel(float size, float strength);  // light on upper edges, shade on lower ones
  void gray();

  void savePng(const std::string& path) const;

  int width, height;
  std::vector<Color> pixels;
};

}  // namespace pack
