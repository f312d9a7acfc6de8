/*
 * Gives each test a fresh running scene and drives time and one finger by hand, so nothing moves
 * until a test calls frame(). The destructor cancels open touches before it resets the director,
 * and drains the release pool last.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

/// An empty running scene of 480 × 320 points, without a window, and a finger on it.
class Stage : public testing::Test {
 protected:
  Stage() {
    eng::Director::shared()->setFrameSize(960, 640);
    eng::Director::shared()->replaceScene(eng::Node::create());
    // The new scene waits until a frame makes it the running one, so scene() is ready when a test
    // begins.
    frame();
  }
  ~Stage() override {
    eng::TouchDispatcher::shared()->cancelAll();
    eng::Director::shared()->reset();
    eng::drainReleasePool();
  }

  eng::Node* scene() const { return eng::Director::shared()->getRunningScene(); }
  static void frame(float seconds = 0) { eng::Director::shared()->frame(seconds, false); }

  static void down(eng::Vec2 at) { eng::TouchDispatcher::shared()->touchDown(0, at); }
  static void move(eng::Vec2 to) { eng::TouchDispatcher::shared()->touchMove(0, to); }
  static void up(eng::Vec2 at) { eng::TouchDispatcher::shared()->touchUp(0, at); }
  static void tap(eng::Vec2 at) {
    down(at);
    up(at);
  }
  static void drag(eng::Vec2 from, eng::Vec2 to) {
    down(from);
    move(to);
    up(to);
  }
};
