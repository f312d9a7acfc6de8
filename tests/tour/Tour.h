#pragma once

#include <SDL_keycode.h>
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <typeinfo>

#include "engine/Application.h"
#include "engine/scene/Node.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

struct WindowSize {
  int width, height;

  static std::vector<WindowSize> all() { return {{960, 640}, {1024, 768}, {1280, 720}}; }
  static std::string nameOf(const testing::TestParamInfo<WindowSize>& info) { return info.param.name(); }
  std::string name() const { return std::to_string(width) + "x" + std::to_string(height); }
  friend void PrintTo(const WindowSize& size, std::ostream* out) { *out << size.name(); }
};

/// A scripted player in front of the real application: it finds what the window shows, taps, drags and types,
/// and everything goes the way of a real finger. Each stop runs in every window size. `GameTour` plays
/// the game itself; here there is only what a stop shows.
class Tour : public testing::TestWithParam<WindowSize> {
 protected:
  Tour();
  ~Tour() override;
  void SetUp() override;
  void TearDown() override;
  /// Who is launched; as it is, a game that shows nothing until `show`.
  virtual eng::ApplicationDelegate& game();
  /// Makes the node the only one of a new scene.
  void show(eng::Node* node);

  // --- seeing: the topmost node whose middle can be seen, or null. `wait` is how many seconds it has to
  // appear.
  /// By the name of the member that its scene file binds it to.
  eng::Node* named(const std::string& name, float wait = 0);
  /// By the text it shows.
  eng::Node* showing(const std::string& text, float wait = 0);
  /// By a part of the text it shows.
  eng::Node* mentioning(const std::string& part, float wait = 0);
  template <class T>
  T* tagged(int tag, float wait = 0) {
    const auto fits = [tag](eng::Node* node) { return node->getTag() == tag && dynamic_cast<T*>(node); };
    return dynamic_cast<T*>(find("with the tag " + std::to_string(tag), fits, wait));
  }
  template <class T>
  T* any(float wait = 0) {
    const auto fits = [](eng::Node* node) { return dynamic_cast<T*>(node) != nullptr; };
    return dynamic_cast<T*>(find(std::string("of the class ") + typeid(T).name(), fits, wait));
  }

  // --- doing. The test fails where the node is null or can't be seen.
  void tap(eng::Node* node);
  void tap(eng::Vec2 place);
  /// From the node's middle by this many points; rests there and lets go, so that nothing is flung.
  void drag(eng::Node* node, eng::Vec2 distance, float seconds = 0.2f);
  void touch(eng::Vec2 place);
  void moveTo(eng::Vec2 place);
  void letGo();
  void type(const std::string& text);
  void press(SDL_Keycode key);

  // --- time
  /// Frames of 1/60 s, as fast as they go.
  void run(float seconds);
  /// Frames in real time until the condition holds; false when it doesn't within the limit.
  bool waitFor(const std::function<bool()>& condition, float seconds = 5);

  /// Saves what the window shows.
  void picture(const std::string& stop);

  const WritableFolder folder_;
  const PackedResources resources_;

 private:
  eng::Node* find(const std::string& wanted, const std::function<bool(eng::Node*)>& fits, float wait);
  bool canTouch(eng::Node* node);
  void sendFinger(unsigned type, eng::Vec2 place);

  std::unique_ptr<eng::ApplicationDelegate> emptyGame_;
  std::string wanted_;
  eng::Vec2 finger_;
};
