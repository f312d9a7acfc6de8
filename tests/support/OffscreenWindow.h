#pragma once

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/base/Files.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Director.h"

/// An unseen window to draw in while it lives; 480 × 320 points, unless told otherwise.
class OffscreenWindow {
 public:
  OffscreenWindow(int width = 960, int height = 640) : width_(width), height_(height) {
    EXPECT_TRUE(eng::application::start(game_, width, height));
  }
  ~OffscreenWindow() { eng::application::stop(); }
  OffscreenWindow(const OffscreenWindow&) = delete;

  /// Draws one frame; `paint` gets the renderer.
  template <class F>
  void draw(F paint) const {
    eng::Renderer& renderer = *eng::Renderer::shared();
    renderer.begin(width_, height_, eng::Director::shared()->getWinSize());
    paint(renderer);
    renderer.end();
  }
  /// The picture of a frame.
  template <class F>
  eng::Image picture(F paint) const {
    draw(paint);
    return eng::Renderer::shared()->read();
  }
  eng::Image pictureOf(eng::Node* node) const {
    return picture([&](eng::Renderer& renderer) { node->visit(renderer, {}, 1); });
  }

 private:
  struct Game : eng::ApplicationDelegate {
    bool applicationDidFinishLaunching() override { return true; }
    void applicationDidEnterBackground() override {}
    void applicationWillEnterForeground() override {}
  } game_;
  int width_, height_;
};

/// The colour that a picture of the window has at a point of the window.
inline eng::Color colorAt(const eng::Image& picture, eng::Vec2 point) {
  const float scale = float(picture.height) / eng::Director::shared()->getWinSize().height;
  const int x = int(point.x * scale), y = picture.height - 1 - int(point.y * scale);
  const uint8_t* pixel = &picture.pixels.at((size_t(y) * picture.width + x) * 4);
  return {pixel[0], pixel[1], pixel[2]};
}

namespace eng {
inline void PrintTo(Color color, std::ostream* out) {
  *out << "(" << int(color.r) << ", " << int(color.g) << ", " << int(color.b) << ")";
}
}  // namespace eng
