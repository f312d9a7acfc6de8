/*
 * Packs frames into one PNG page and writes a plist with the position and size of each. The page
 * width is guessed from the total area, then a skyline places the frames from the tallest down,
 * which decides the page height. Places are stored under the frames' own indexes, so the list
 * keeps the caller's order whatever the sorting did. The size limit is checked before either file
 * is opened.
 */
#include "tools/pack/Atlas.h"

#include <climits>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <stdexcept>

namespace pack {
namespace {

constexpr int kRim = 1;  // each frame's edge pixels once more around it, so that scaled frames have no seams
constexpr int kLargest = 4096;

/// The upper edge of what is placed so far, one value a column; a rectangle goes where it ends highest up.
class Skyline {
 public:
  explicit Skyline(int width) : height_(size_t(width)) {}

  // A rectangle rests on the highest column it spans, and on a tie the leftmost place wins. With
  // columns 5 5 2 2 and a width of 2, x 0 gives 5, x 1 is skipped and x 2 gives 2, so the result
  // is (2, 2). The width must not exceed the number of columns, which writeAtlas ensures.
  std::pair<int, int> place(int width, int height) {
    int bestX = 0, bestY = INT_MAX;
    for (int x = 0; x + width <= int(height_.size()); ++x) {
      int y = *std::max_element(height_.begin() + x, height_.begin() + x + width);
      if (y < bestY) bestX = x, bestY = y;
      if (y == 0) break;
      // Nothing better begins before the column that stopped this one.
      while (x + 1 + width <= int(height_.size()) && height_[size_t(x)] == height_[size_t(x) + 1]) ++x;
    }
    std::fill_n(height_.begin() + bestX, width, bestY + height);
    return {bestX, bestY};
  }
  int height() const { return *std::max_element(height_.begin(), height_.end()); }

 private:
  std::vector<int> height_;
};

void drawWithRim(Image& page, const Image& frame, int left, int top) {
  for (int y = -kRim; y < frame.height + kRim; ++y)
    for (int x = -kRim; x < frame.width + kRim; ++x)
      page.at(left + x, top + y) =
          frame.at(std::clamp(x, 0, frame.width - 1), std::clamp(y, 0, frame.height - 1));
}

}  // namespace

void writeAtlas(const std::string& base, const std::vector<Frame>& frames) {
  double area = 0;
  // Ten frames of 100 x 100 take 104040 pixels with their rims, more than 256 x 256, so the page
  // becomes 512 wide. Area alone widens it to 2048 at most.
  int width = 256;
  for (const Frame& f : frames) {
    area += (f.image.width + 2 * kRim) * double(f.image.height + 2 * kRim);
    while (width < f.image.width + 2 * kRim) width *= 2;
  }
  while (double(width) * width < area && width < kLargest / 2) width *= 2;

  std::vector<size_t> order(frames.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
    const Image &l = frames[a].image, &r = frames[b].image;
    return std::pair(l.height, l.width) > std::pair(r.height, r.width);
  });
  Skyline skyline(width);
  std::vector<std::pair<int, int>> places(frames.size());
  for (size_t i : order)
    places[i] = skyline.place(frames[i].image.width + 2 * kRim, frames[i].image.height + 2 * kRim);
  if (width > kLargest || skyline.height() > kLargest)
    throw std::runtime_error(base + " is larger than a texture may be: move frames to another atlas");

  Image page(width, skyline.height());
  std::ofstream list(base + ".plist");
  list << R"(<?xml version="1.0" encoding="UTF-8"?>
<plist version="1.0">
<dict>
<key>texture</key><string>)"
       << std::filesystem::path(base).filename().string() << R"(.png</string>
<key>frames</key>
<dict>
)";
  for (size_t i = 0; i < frames.size(); ++i) {
    const Image& image = frames[i].image;
    // The list names the picture inside the rim: a frame placed at (0, 0) is listed at 1 1.
    int x = places[i].first + kRim, y = places[i].second + kRim;
    drawWithRim(page, image, x, y);
    list << "<key>" << frames[i].name << "</key><string>" << x << ' ' << y << ' ' << image.width << ' '
         << image.height << "</string>\n";
  }
  list << "</dict>\n</dict>\n</plist>\n";
  if (!list.flush()) throw std::runtime_error("can't write " + base + ".plist");
  page.savePng(base + ".png");
}

}  // namespace pack
