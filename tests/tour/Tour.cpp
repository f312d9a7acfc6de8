/*
 * Drives the running application as a player would. Searches walk the running scene for a node
 * whose middle can be seen; gestures turn places into SDL finger events, and running frames lets
 * the application handle them. A search leaves its description in wanted_, which a later failure
 * message quotes, so a node is best used right after it was found. Time passes either as frames
 * without a pause in run, or paced by the real clock in waitFor. A listener registered at program
 * start adds the screen's texts and a picture to a test's first failure.
 */
#include "tests/tour/Tour.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <iostream>
#include <thread>
#include <utility>

#include "GameFunction.h"
#include "engine/base/Text.h"
#include "engine/scene/Director.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/Label.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/BuildFolder.h"

using namespace eng;

namespace {

constexpr float kFrame = 1 / 60.f;
// Game time against real time in waitFor: a frame of 1/60 s is due every 1/480 s.
constexpr float kHaste = 8;

std::string pictureFolder() {
  const std::string folder = buildFolder() + "tour/";
  std::filesystem::create_directories(folder);
  return folder;
}

class EmptyGame : public ApplicationDelegate {
 public:
  bool applicationDidFinishLaunching() override {
    Director::shared()->replaceScene(Node::create());
    return true;
  }
  void applicationDidEnterBackground() override {}
  void applicationWillEnterForeground() override {}
};

Vec2 middleOf(const Node* node) {
  const Size size = node->getContentSize();
  return node->convertToWorldSpace({size.width / 2, size.height / 2});
}

// The middle alone decides, since that is where a tap lands: a node half outside the window still
// counts while its middle is inside.
bool isSeen(const Node* node) {
  const Vec2 middle = middleOf(node);
  return node->isShownAt(middle) && Rect({0, 0}, Director::shared()->getWinSize()).contains(middle);
}

/// The last fitting one in drawing order: it lies on top.
Node* findIn(Node* node, const std::function<bool(Node*)>& fits) {
  // An invisible node hides everything below it. Children are tried from last to first and before
  // their parent. A `fits` that returns false throughout makes this a walk over all visible nodes,
  // which `beside` and the failure report use.
  if (!node || !node->isVisible()) return nullptr;
  const auto children = node->getChildren();
  for (size_t i = children.size(); i > 0; --i)
    if (Node* found = findIn(children[i - 1], fits)) return found;
  return fits(node) ? node : nullptr;
}

Node* findSeen(const std::function<bool(Node*)>& fits) {
  return findIn(Director::shared()->getRunningScene(),
                [&](Node* node) { return fits(node) && isSeen(node); });
}

// The node itself may be the list; null if there is none around it.
ScrollView* listAround(const Node* node) {
  while (node && !dynamic_cast<const ScrollView*>(node)) node = node->getParent();
  return const_cast<ScrollView*>(dynamic_cast<const ScrollView*>(node));
}

// A label faded out completely counts as having no text, so a search doesn't find it.
std::string textOf(const Node* node) {
  if (node->getOpacity() == 0) return {};
  if (const auto* label = dynamic_cast<const Label*>(node)) return label->getString();
  if (const auto* label = dynamic_cast<const BitmapLabel*>(node)) return label->getString();
  return {};
}

// The part is captured by copy, as the returned function can outlive the argument.
std::function<bool(Node*)> mentions(const std::string& part) {
  return [part](Node* node) { return textOf(node).find(part) != std::string::npos; };
}

/// Tells what the player had before him when a test's first check failed.
class FailureReport : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo& test) override {
    told_ = false;
    name_ = std::string(test.test_suite_name()) + "_" + test.name();
    // Names of parameterized tests contain slashes, which would otherwise be taken for folders in
    // the picture's path.
    std::replace(name_.begin(), name_.end(), '/', '_');
  }
  void OnTestPartResult(const testing::TestPartResult& result) override {
    // The exchange comes last on purpose: a failure before the application has started doesn't use
    // up the test's one report.
    if (!result.failed() || !application::isStarted() || std::exchange(told_, true)) return;
    std::string texts;
    findSeen([&](Node* node) {
      if (const std::string text = textOf(node); !text.empty()) texts += "  " + text + "\n";
      return false;
    });
    const std::string path = pictureFolder() + "failed_" + name_ + ".png";
    application::saveScreenshot(path);
    std::cout << "The window shows these texts, the topmost first (" << path << "):\n" << texts << std::flush;
  }
  bool told_ = false;
  std::string name_;  // gtest can't be asked while it reports
};
// Runs during static initialization, before any test. The listener belongs to gtest from here on,
// which deletes it.
const bool kReports = (testing::UnitTest::GetInstance()->listeners().Append(new FailureReport), true);

}  // namespace

INSTANTIATE_TEST_SUITE_P(Window, Tour, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);

Tour::Tour() : emptyGame_(std::make_unique<EmptyGame>()) {}
Tour::~Tour() = default;

ApplicationDelegate& Tour::game() {
  return *emptyGame_;
}

void Tour::SetUp() {
  ASSERT_TRUE(application::start(game(), GetParam().width, GetParam().height));
  run(kFrame);
}

void Tour::TearDown() {
  application::stop();
}

void Tour::show(Node* node) {
  Node* scene = Node::create();
  scene->addChild(node);
  Director::shared()->replaceScene(scene);
  run(2 * kFrame);
}

// With a wait of 0 the scene is searched once and no frame runs.
Node* Tour::find(const std::string& wanted, const std::function<bool(Node*)>& fits, float wait) {
  wanted_ = wanted;
  Node* found = nullptr;
  waitFor([&] { return (found = findSeen(fits)) != nullptr; }, wait);
  return found;
}

Node* Tour::named(const std::string& name, float wait) {
  return find(
      "named " + name, [&](Node* node) { return node->getName() == name; }, wait);
}

Node* Tour::showing(const std::string& text, float wait) {
  return find(
      "showing \"" + text + "\"", [&](Node* node) { return textOf(node) == text; }, wait);
}

Node* Tour::mentioning(const std::string& part, float wait) {
  return find("mentioning \"" + part + "\"", mentions(part), wait);
}

// A miss fails the test but doesn't end it: null is returned, and a tap on it then reports a
// second failure.
Node* Tour::see(const std::string& part, float wait) {
  Node* found = mentioning(part, wait);
  EXPECT_TRUE(found) << "The window shows no node " << wanted_;
  return found;
}

// Climbs from the node's parent outwards and stops at the first level that holds the text, so
// nearness is compared within one level and a button in the same row wins over a closer one
// outside it.
Node* Tour::beside(Node* node, const std::string& text) {
  const std::string place = wanted_;
  // Set before the null check, so that a failing tap names both the text and the node it should
  // have been beside.
  wanted_ = "showing \"" + text + "\" beside the one " + place;
  if (!node) return nullptr;
  const Vec2 middle = middleOf(node);
  const ScrollView* list = listAround(node);
  for (Node* around = node->getParent(); around; around = around->getParent()) {
    // The container holds all rows; searching it would return a neighbour's button for a row that
    // has none.
    if (list && around == list->getContainer()) break;  // the next row
    Node* nearest = nullptr;
    const auto distance = [&](Node* it) { return distanceBetweenTwoPoints(middleOf(it), middle); };
    findIn(around, [&](Node* it) {
      if (textOf(it) == text && isSeen(it) && (!nearest || distance(it) < distance(nearest))) nearest = it;
      return false;
    });
    if (nearest) return nearest;
  }
  return nullptr;
}

Node* Tour::scrollTo(const std::string& part) {
  // To the list's end, then back from there: what a list fills only when it comes near is met on the way.
  for (float way = 1; way >= -1; way -= 2) {
    for (;;) {
      if (Node* found = mentioning(part)) return found;
      // The text may exist in a part of a list that is scrolled away; then that list is dragged.
      // Otherwise the topmost list in sight is tried.
      Node* hidden = findIn(Director::shared()->getRunningScene(), mentions(part));
      ScrollView* list = hidden && listAround(hidden) ? listAround(hidden) : any<ScrollView>();
      if (!list) break;
      const Vec2 before = list->getContentOffset();
      const Size view = list->getViewSize();
      const bool sideways = list->getDirection() == ScrollDirection::Horizontal;
      // A third of the view at a time leaves an overlap, so a row isn't jumped over. On the way to
      // the end the finger goes up, or left in a horizontal list.
      drag(list, sideways ? Vec2{-way * view.width / 3, 0} : Vec2{0, way * view.height / 3});
      run(0.5f);
      // An offset that moved less than a point means that this end is reached.
      if (distanceBetweenTwoPoints(before, list->getContentOffset()) < 1) break;
    }
  }
  ADD_FAILURE() << "No list shows \"" << part << "\"";
  return nullptr;
}

bool Tour::canTouch(Node* node) {
  if (!node)
    ADD_FAILURE() << "The window shows no node " << wanted_;
  else if (!isSeen(node))
    ADD_FAILURE() << "The middle of the node " << node->getName() << " can't be seen";
  else
    return true;
  return false;
}

// SDL wants fractions of the window with y counted from the top, while the engine counts from the
// bottom: in a window of 960 by 640, (240, 160) becomes 0.25 and 0.75. The event is only queued
// here; the caller has to run a frame.
void Tour::sendFinger(unsigned type, Vec2 place, int finger) {
  const Size window = Director::shared()->getWinSize();
  SDL_Event event{};
  event.type = type;
  event.tfinger.fingerId = finger;
  event.tfinger.x = place.x / window.width;
  event.tfinger.y = 1 - place.y / window.height;
  SDL_PushEvent(&event);
  fingers_[finger] = place;
}

void Tour::touch(Vec2 place, int finger) {
  sendFinger(SDL_FINGERDOWN, place, finger);
  run(kFrame);
}

void Tour::moveTo(Vec2 place, int finger) {
  sendFinger(SDL_FINGERMOTION, place, finger);
  run(kFrame);
}

// Lifts the finger where it was last sent, so it needs a touch or move before.
void Tour::letGo(int finger) {
  sendFinger(SDL_FINGERUP, fingers_[finger], finger);
  run(kFrame);
}

// From 100 to 180 about (200, 150), the fingers go from x 150 and 250 to 110 and 290.
void Tour::pinch(Vec2 middle, float from, float to) {
  const auto at = [&](float distance) { return Vec2{distance / 2, 0}; };
  touch(middle - at(from), 0);
  touch(middle + at(from), 1);
  constexpr int kSteps = 12;
  for (int i = 1; i <= kSteps; ++i) {
    const Vec2 side = at(from + (to - from) * float(i) / kSteps);
    // Queued without a frame of its own, so that both fingers move in the same frame.
    sendFinger(SDL_FINGERMOTION, middle - side, 0);
    moveTo(middle + side, 1);
  }
  letGo(0);
  letGo(1);
}

void Tour::tap(Vec2 place) {
  touch(place);
  letGo();
}

void Tour::tap(Node* node) {
  if (canTouch(node)) tap(middleOf(node));
}

void Tour::drag(Node* node, Vec2 distance, float seconds) {
  if (!canTouch(node)) return;
  const Vec2 start = middleOf(node);
  touch(start);
  const int steps = std::max(1, int(seconds / kFrame));
  // Each place is reckoned from the start, so rounding doesn't add up and the last one is exactly
  // the full distance.
  for (int i = 1; i <= steps; ++i) moveTo(start + distance * (float(i) / float(steps)));
  run(0.1f);
  letGo();
}

void Tour::type(const std::string& text) {
  for (size_t done = 0; done < text.size();) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    // SDL's text field has a fixed size, and one byte stays free for the closing zero. Longer text
    // is split over several events, queued before the frame runs.
    const std::string part = cutUtf8(text.substr(done), sizeof(event.text.text) - 1);
    part.copy(event.text.text, part.size());
    SDL_PushEvent(&event);
    done += part.size();
  }
  run(kFrame);
}

void Tour::press(SDL_Keycode key) {
  SDL_Event event{};
  event.type = SDL_KEYDOWN;
  event.key.keysym.sym = key;
  SDL_PushEvent(&event);
  run(kFrame);
}

// Rounds to whole frames, at least one: 0.5 s is 30 frames, and 0 still runs one.
void Tour::run(float seconds) {
  // Only the last one is looked at; the others would take most of the time.
  for (int frames = std::max(1, int(seconds / kFrame + 0.5f)); frames > 0; --frames)
    application::frame(kFrame, frames == 1);
}

// The condition is checked before the first frame, so one that already holds costs nothing. The
// limit is real time: 5 seconds allow up to 2400 frames, or 40 seconds of the game.
bool Tour::waitFor(const std::function<bool()>& condition, float seconds) {
  using namespace std::chrono;
  const auto start = steady_clock::now();
  for (int frames = 1; !condition(); ++frames) {
    if (duration<float>(steady_clock::now() - start).count() >= seconds) return false;
    application::frame(kFrame, false);
    // The due time is reckoned from the start, so a slow frame is made up for by the next ones.
    std::this_thread::sleep_until(
        start + duration_cast<steady_clock::duration>(duration<float>(kFrame * frames / kHaste)));
  }
  return true;
}

// The window size is part of the file's name, as in "exile_960x640.png", so runs in different
// sizes don't overwrite each other.
void Tour::picture(const std::string& stop) {
  EXPECT_TRUE(application::saveScreenshot(pictureFolder() + stop + "_" + GetParam().name() + ".png"));
}
