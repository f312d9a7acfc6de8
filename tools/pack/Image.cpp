/*
 * Draws effects onto a premultiplied picture and writes it as a PNG. The effects that lie behind
 * the picture share one path: its alpha becomes a float mask, which is grown, or moved and
 * blurred, then coloured, and the picture is drawn over the result and replaced by it. That
 * enlarges the silhouette which the next effect starts from, so the order of calls shows. The size
 * stays the same, so whatever reaches past the border is cut off. Only saving goes back to
 * straight alpha, on a copy.
 */
#include "tools/pack/Image.h"

#include <SDL_image.h>

#include <cmath>
#include <stdexcept>

namespace pack {
namespace {

// Adding a half before the cut rounds to the nearest: 127.5 gives 128. The clamp keeps sums past
// 255 from wrapping round.
uint8_t byte(float value) {
  return uint8_t(std::clamp(value + 0.5f, 0.f, 255.f));
}

/// One channel of coverage, 0 to 1, that blurs and moves.
struct Mask {
  Mask(int width, int height) : width(width), height(height), values(size_t(width) * height) {}
  float& at(int x, int y) { return values[size_t(y) * width + x]; }
  float get(int x, int y) const {
    return x < 0 || y < 0 || x >= width || y >= height ? 0 : values[size_t(y) * width + x];
  }

  // Three box averages in a row come close to a Gaussian blur. A radius of 4 gives a reach of 2,
  // so each box is 5 pixels wide; a radius below 1 rounds to 0 and changes nothing.
  void blur(float radius) {
    int reach = int(std::lround(radius / 2));
    for (int pass = 0; reach > 0 && pass < 3; ++pass) {
      slide(reach, width, height, 1, width);
      slide(reach, height, width, width, 1);
    }
  }

  int width, height;
  std::vector<float> values;

 private:
  // Averages along rows or columns: `step` leads to the next value of a line, `lineStep` to the
  // next line.
  void slide(int reach, int length, int lines, int step, int lineStep) {
    // The results overwrite the values that the running sum must still subtract, hence the copy.
    std::vector<float> line(length);
    for (int l = 0; l < lines; ++l) {
      float* first = &values[size_t(l) * lineStep];
      for (int i = 0; i < length; ++i) line[i] = first[size_t(i) * step];
      float sum = 0;
      // Starts one value short, since the loop adds the next before it writes. With a reach of 2
      // the sum begins as line[0] + line[1], gains line[2] at i = 0 and loses line[0] at i = 3.
      for (int i = 0; i < std::min(reach, length); ++i) sum += line[i];
      for (int i = 0; i < length; ++i) {
        if (i + reach < length) sum += line[i + reach];
        if (i - reach - 1 >= 0) sum -= line[i - reach - 1];
        // Divides by the full box at the borders too, so the outside counts as empty.
        first[size_t(i) * step] = sum / float(2 * reach + 1);
      }
    }
  }
};

Image fill(const Mask& mask, Color color) {
  Image out(mask.width, mask.height);
  for (size_t i = 0; i < out.pixels.size(); ++i) {
    float a = std::min(mask.values[i], 1.f) * color.a / 255;
    out.pixels[i] = {byte(color.r * a), byte(color.g * a), byte(color.b * a), byte(255 * a)};
  }
  return out;
}

Mask silhouette(const Image& image, int dx = 0, int dy = 0) {
  Mask mask(image.width, image.height);
  for (int y = 0; y < image.height; ++y)
    for (int x = 0; x < image.width; ++x) mask.at(x, y) = image.alpha(x - dx, y - dy) / 255.f;
  return mask;
}

}  // namespace

Color parseColor(const std::string& text) {
  // substr(1) would throw its own error on an empty text; this way it reaches the message below.
  std::string hex = text.substr(text.empty() ? 0 : 1);
  if (hex.size() == 3 || hex.size() == 4) {
    std::string twice;
    // "#f80" becomes "ff8800", then "ff8800ff" as alpha defaults to opaque.
    for (char c : hex) twice += {c, c};
    hex = twice;
  }
  if (hex.size() == 6) hex += "ff";
  // Must come before stoul, which would also take signs, blanks or "0x" and stop quietly at the
  // first wrong character.
  if (text[0] != '#' || hex.size() != 8 || hex.find_first_not_of("0123456789abcdefABCDEF") != hex.npos)
    throw std::runtime_error("no colour: '" + text + "'");
  unsigned long v = std::stoul(hex, nullptr, 16);
  return {uint8_t(v >> 24), uint8_t(v >> 16), uint8_t(v >> 8), uint8_t(v)};
}

void Image::over(const Image& top) {
  for (size_t i = 0; i < pixels.size(); ++i) {
    const Color& t = top.pixels[i];
    Color& b = pixels[i];
    // Premultiplied colours of `top` are added whole; only what lies below is dimmed. Red {128, 0,
    // 0, 128} on opaque white gives {255, 127, 127, 255}.
    float rest = 1 - t.a / 255.f;
    b = {byte(t.r + b.r * rest), byte(t.g + b.g * rest), byte(t.b + b.b * rest), byte(t.a + b.a * rest)};
  }
}

void Image::keepInside(const Image& mask) {
  for (size_t i = 0; i < pixels.size(); ++i) {
    float a = mask.pixels[i].a / 255.f;
    Color& p = pixels[i];
    // Colour shrinks along with alpha, or the pixel would no longer be premultiplied.
    p = {byte(p.r * a), byte(p.g * a), byte(p.b * a), byte(p.a * a)};
  }
}

void Image::outline(float size, Color color) {
  struct Dot {
    int x, y;
    float weight;
  };
  std::vector<Dot> brush;
  int reach = int(std::ceil(size));
  for (int y = -reach; y <= reach; ++y)
    for (int x = -reach; x <= reach; ++x) {
      // Full weight up to half a pixel inside `size`, then a soft edge: for size 2, distance 1.5
      // weighs 1, distance 2 weighs 0.5 and distance 2.5 nothing.
      float weight = std::min(1.f, size + 0.5f - std::hypot(float(x), float(y)));
      if (weight > 0) brush.push_back({x, y, weight});
    }
  Mask grown(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      // Inside a solid area nothing grows: only its rim needs the brush.
      float a = alpha(x, y) / 255.f;
      if (a < 1)
        for (const Dot& d : brush) a = std::max(a, d.weight * alpha(x + d.x, y + d.y) / 255.f);
      grown.at(x, y) = a;
    }
  Image back = fill(grown, color);
  back.over(*this);
  *this = std::move(back);
}

void Image::shadow(float dx, float dy, float blur, Color color) {
  Mask mask = silhouette(*this, int(std::lround(dx)), int(std::lround(dy)));
  mask.blur(blur);
  Image back = fill(mask, color);
  back.over(*this);
  *this = std::move(back);
}

void Image::bevel(float size, float strength) {
  Mask lower = silhouette(*this);
  lower.blur(size);
  // With a step of 0 both samples below would be the same and there would be no light.
  int step = std::max(1, int(std::lround(size / 2)));
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      Color& p = at(x, y);
      // Above 0 where the silhouette ends upwards, below 0 where it ends downwards.
      float light = (lower.get(x, y + step) - lower.get(x, y - step)) * strength;
      // Light moves a channel towards alpha, which is white when premultiplied; shade moves it
      // towards 0. With c = 100 and alpha 200, a light of 0.5 gives 150 and -0.5 gives 50.
      auto shade = [&](uint8_t c) { return byte(light > 0 ? c + (p.a - c) * light : c * (1 + light)); };
      p = {shade(p.r), shade(p.g), shade(p.b), p.a};
    }
}

void Image::gray() {
  for (Color& p : pixels) {
    // The weights add up to 1 and the tints are below 1, so no channel rises above alpha.
    float v = p.r * 0.3f + p.g * 0.59f + p.b * 0.11f;
    p.r = byte(v * 0.94f), p.g = byte(v * 0.92f), p.b = byte(v * 0.9f);
  }
}

void Image::savePng(const std::string& path) const {
  std::vector<Color> straight = pixels;
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      Color& p = straight[size_t(y) * width + x];
      // Fully transparent pixels would divide by 0.
      if (p.a) {
        auto whole = [&](uint8_t c) { return byte(c * 255.f / p.a); };
        p = {whole(p.r), whole(p.g), whole(p.b), p.a};
      }
    }
  // The surface borrows the pixels of `straight`, which must live until it is freed.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(straight.data(), width, height, 32, width * 4,
                                                            SDL_PIXELFORMAT_RGBA32);
  bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  SDL_FreeSurface(surface);
  if (!saved) throw std::runtime_error("can't write " + path + ": " + SDL_GetError());
}

}  // namespace pack
