#include "tests/tour/Tour.h"

#include <SDL.h>

#include <chrono>
#include <thread>

#include "tests/support/BuildFolder.h"
#include "engine/base/Text.h"
#include "engine/scene/Director.h"
#include "engine/text/BitmapLabel.h"
#include "engine/text/Label.h"

using namespace eng;

namespace {

constexpr float kFrame = 1 / 60.f;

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

bool isSeen(const Node* node) {
  const Vec2 middle = middleOf(node);
  return node->isShownAt(middle) && Rect({0, 0}, Director::shared()->getWinSize()).contains(middle);
}

/// The last fitting one in drawing order: it lies on top.
Node* findIn(Node* node, const std::function<bool(Node*)>& fits) {
  if (!node || !node->isVisible()) return nullptr;
  const auto children = node->getChildren();
  for (size_t i = children.size(); i > 0; --i)
    if (Node* found = findIn(children[i - 1], fits)) return found;
  return fits(node) && isSeen(node) ? node : nullptr;
}

std::string textOf(const Node* node) {
  if (node->getOpacity() == 0) return {};
  if (const auto* label = dynamic_cast<const Label*>(node)) return label->getString();
  if (const auto* label = dynamic_cast<const BitmapLabel*>(node)) return label->getString();
  return {};
}

}  // namespace

INSTANTIATE_TEST_SUITE_P(Window, Tour, testing::ValuesIn(WindowSize::all()), WindowSize::nameOf);

Tour::Tour() : emptyGame_(std::make_unique<EmptyGame>()) {}
Tour::~Tour() = default;

ApplicationDelegate& Tour::game() {
  return *emptyGame_;
}

void Tour::SetUp() {
  // Unseen and unheard, unless told otherwise.
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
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

Node* Tour::find(const std::string& wanted, const std::function<bool(Node*)>& fits, float wait) {
  wanted_ = wanted;
  Node* found = nullptr;
  waitFor([&] { return (found = findIn(Director::shared()->getRunningScene(), fits)) != nullptr; }, wait);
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
  return find(
      "mentioning \"" + part + "\"", [&](Node* node) { return textOf(node).find(part) != std::string::npos; },
      wait);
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

void Tour::sendFinger(unsigned type, Vec2 place) {
  const Size window = Director::shared()->getWinSize();
  SDL_Event event{};
  event.type = type;
  event.tfinger.x = place.x / window.width;
  event.tfinger.y = 1 - place.y / window.height;
  SDL_PushEvent(&event);
  finger_ = place;
  run(kFrame);
}

void Tour::touch(Vec2 place) {
  sendFinger(SDL_FINGERDOWN, place);
}

void Tour::moveTo(Vec2 place) {
  sendFinger(SDL_FINGERMOTION, place);
}

void Tour::letGo() {
  sendFinger(SDL_FINGERUP, finger_);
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
  for (int i = 1; i <= steps; ++i) moveTo(start + distance * (float(i) / float(steps)));
  run(0.1f);
  letGo();
}

void Tour::type(const std::string& text) {
  for (size_t done = 0; done < text.size();) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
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

void Tour::run(float seconds) {
  // Only the last one is looked at; the others would take most of the time.
  for (int frames = std::max(1, int(seconds / kFrame + 0.5f)); frames > 0; --frames)
    application::frame(kFrame, frames == 1);
}

bool Tour::waitFor(const std::function<bool()>& condition, float seconds) {
  using namespace std::chrono;
  const auto start = steady_clock::now();
  for (int frames = 1; !condition(); ++frames) {
    if (duration<float>(steady_clock::now() - start).count() >= seconds) return false;
    application::frame(kFrame, false);
    std::this_thread::sleep_until(start +
                                  duration_cast<steady_clock::duration>(duration<float>(kFrame * frames)));
  }
  return true;
}

void Tour::picture(const std::string& stop) {
  const std::string folder = buildFolder() + "tour/";
  std::filesystem::create_directories(folder);
  EXPECT_TRUE(application::saveScreenshot(folder + stop + "_" + GetParam().name() + ".png"));
}
