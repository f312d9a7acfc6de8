#pragma once

#include <SDL_keycode.h>
#include <gtest/gtest.h>

#include <functional>
#include <map>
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
/// and everything goes the way of a real finger. Here there is only what a stop shows, in every window size;
/// `GameTour` plays the game itself. The first failure of a test tells all texts on the screen and saves a
/// picture of it.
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
  /// The same, and the test fails when it doesn't appear.
  eng::Node* see(const std::string& part, float wait = 5);
  /// What shows this text in the same row of a list, or else nearest to the node.
  eng::Node* beside(eng::Node* node, const std::string& text);
  /// Drags the list until the text can be seen.
  eng::Node* scrollTo(const std::string& part);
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
  void touch(eng::Vec2 place, int finger = 0);
  void moveTo(eng::Vec2 place, int finger = 0);
  void letGo(int finger = 0);
  /// Two fingers about this place, whose distance goes from one value to the other.
  void pinch(eng::Vec2 middle, float from, float to);
  void type(const std::string& text);
  void press(SDL_Keycode key);

  // --- time
  /// Frames of 1/60 s, as fast as they go.
  virtual void run(float seconds);
  /// Frames until the condition holds, for so many real seconds at most; for the game, time goes eight times
  /// as fast meanwhile.
  bool waitFor(const std::function<bool()>& condition, float seconds = 5);

  /// Saves what the window shows.
  void picture(const std::string& stop);

  const WritableFolder folder_;
  const PackedResources resources_;

 private:
  eng::Node* find(const std::string& wanted, const std::function<bool(eng::Node*)>& fits, float wait);
  bool canTouch(eng::Node* node);
  void sendFinger(unsigned type, eng::Vec2 place, int finger);

  std::unique_ptr<eng::ApplicationDelegate> emptyGame_;
  std::string wanted_;
  std::map<int, eng::Vec2> fingers_;
};
