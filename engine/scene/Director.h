#pragma once

#include <functional>

#include "engine/scene/Node.h"

namespace eng {

/// The window and what is shown in it. A scene is a plain root node.
class Director {
 public:
  static Director* shared();

  /// The window's size in points: 320 high and wider than 480, or 480 wide and higher than 320.
  Size getWinSize() const;
  /// Pixels of a picture for each point.
  float getContentScaleFactor() const;
  void setContentScaleFactor(float factor);
  /// Pixels of the frame buffer for each point.
  float getPixelsPerPoint() const;
  /// The frame's size in pixels; the application sets it.
  void setFrameSize(int width, int height);

  /// Takes effect between two frames. While it waits, the running scene is already the new one; the old one
  /// stays whole until then.
  void replaceScene(Node* scene);
  Node* getRunningScene() const;
  /// Ends the application after the current frame.
  void end();
  bool hasEnded() const;
  /// Lets go of all scenes; the application calls it when it stops.
  void reset();

  void setFrameInterval(float seconds);
  float getFrameInterval() const;
  /// Frames a second and draw calls, in the lower left corner.
  void setStatisticsShown(bool shown);
  /// Turns a point with its origin at the top left into the window's.
  Vec2 convertToGL(Vec2 topLeft) const { return {topLeft.x, getWinSize().height - topLeft.y}; }

  /// Draws the running scene into the window. False when that shows it already.
  bool drawScene();
  /// One frame without input: scene change, main-thread queue, actions, timers, drawing (if `draw`), release
  /// pool. `input` runs after the main-thread queue. Tells whether the window has a new picture.
  bool frame(float seconds, bool draw, const std::function<void()>& input = {});

 private:
  Director();
  ~Director();
  struct State;
  State* state_;
};

}  // namespace eng
