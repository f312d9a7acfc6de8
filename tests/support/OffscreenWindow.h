#pragma once

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/base/Files.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Director.h"

/// An unseen window to draw in while it lives: 960 × 640 pixels, 480 × 320 points.
class OffscreenWindow {
 public:
  OffscreenWindow() { EXPECT_TRUE(eng::application::start(game_, 960, 640)); }
  ~OffscreenWindow() { eng::application::stop(); }
  OffscreenWindow(const OffscreenWindow&) = delete;

  /// Draws one frame; `paint` gets the renderer.
  template <class F>
  void draw(F paint) const {
    eng::Renderer& renderer = *eng::Renderer::shared();
    renderer.begin(960, 640, eng::Director::shared()->getWinSize());
    paint(renderer);
    renderer.end();
  }
  /// The picture of a frame.
  template <class F>
  eng::Image picture(F paint) const {
    draw(paint);
    return eng::Renderer::shared()->read();
  }
  eng::Image picture(eng::Node* node) const {
    return picture([&](eng::Renderer& renderer) { node->visit(renderer, {}, 1); });
  }

 private:
  struct Game : eng::ApplicationDelegate {
    bool applicationDidFinishLaunching() override { return true; }
    void applicationDidEnterBackground() override {}
    void applicationWillEnterForeground() override {}
  } game_;
};
