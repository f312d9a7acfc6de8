/*
 * Runs the whole application, from SDL events at one end to pixels at the other. Each test starts
 * it with a `Game` of its own, whose launch puts a `Screen` on a new scene, and stops it again
 * before the next test. Events wait in SDL's queue until `application::frame` takes them, and
 * `Screen` writes down what arrives. The windows start with two pixels to a point; SDL counts y
 * from the top, the game from the bottom.
 */
#include "engine/Application.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include "engine/action/Action.h"
#include "engine/base/NotificationCenter.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "engine/touch/TouchDispatcher.h"
#include "engine/ui/TextInput.h"
#include "tests/support/WritableFolder.h"

using namespace eng;
using testing::ElementsAre;

namespace {

/// A white bar on black that writes down what the player does.
class Screen : public ColorLayer, public TextInputClient {
 public:
  ENG_CREATE(Screen)
  bool init() override {
    takeTouches(0);
    setKeypadEnabled(true);
    // The bar is 240 points wide, which is the left half of a window of 960 pixels.
    return ColorLayer::init(colors::white, 255, {240, 320});
  }
  bool onTouchBegan(Touch* touch, TouchEvent*) override { return note("down", touch); }
  void onTouchMoved(Touch* touch, TouchEvent*) override { note("move", touch); }
  void onTouchEnded(Touch* touch, TouchEvent*) override { note("up", touch); }
  void onTouchCancelled(Touch* touch, TouchEvent*) override { note("cancel", touch); }
  void keyBackClicked() override { log.push_back("back"); }
  void insertText(const std::string& text) override { log.push_back(text); }
  void deleteBackward() override { log.push_back("delete"); }
  void returnPressed() override { log.push_back("return"); }
  void inputEnded() override { log.push_back("closed"); }
  void cameBack() { log.push_back("came back"); }

  // Empties the log as it returns it, so each check sees what came since the one before.
  std::vector<std::string> take() { return std::exchange(log, {}); }

 private:
  // The result is what `onTouchBegan` returns to claim the touch, so that its moves and its end
  // are reported too. Fractions of a point are cut off.
  bool note(const std::string& what, Touch* touch) {
    const Vec2 at = touch->getLocation();
    log.push_back(what + " " + std::to_string(int(at.x)) + " " + std::to_string(int(at.y)));
    return true;
  }
  std::vector<std::string> log;
};

class Game : public ApplicationDelegate {
 public:
  bool applicationDidFinishLaunching() override {
    ++launches;
    screen = Screen::create();
    Director::shared()->replaceScene(Node::create());
    Director::shared()->getRunningScene()->addChild(screen);
    // The scene is already in place when this fails, so a failed start has something to clean up.
    return works;
  }
  void applicationDidEnterBackground() override { ++hidden; }
  void applicationWillEnterForeground() override { ++shown; }

  bool works = true;
  int launches = 0, hidden = 0, shown = 0;
  Ref<Screen> screen;
};

// `SDL_Event` is a union: a motion keeps its place in another member than a button does. SDL
// copies the event into its queue, so a local one will do.
void mouse(Uint32 type, int x, int y) {
  SDL_Event event{};
  event.type = type;
  if (type == SDL_MOUSEMOTION) {
    event.motion.x = x;
    event.motion.y = y;
  } else {
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = x;
    event.button.y = y;
  }
  SDL_PushEvent(&event);
}

void press(SDL_Keycode key) {
  SDL_Event event{};
  event.type = SDL_KEYDOWN;
  event.key.keysym.sym = key;
  SDL_PushEvent(&event);
}

}  // namespace

TEST(Application, BringsInputToTheGame) {
  Game game;
  ASSERT_TRUE(application::start(game, 960, 720));
  ASSERT_TRUE(application::start(game, 960, 720));  // once is enough
  EXPECT_EQ(game.launches, 1);
  EXPECT_TRUE(application::frame(0));
  Screen* screen = game.screen;

  mouse(SDL_MOUSEBUTTONDOWN, 20, 20);
  // Both moves come before one frame, and just the last is passed on. It is at (40, 30), which
  // gives x = 40 / 2 = 20 and y = (720 - 30) / 2 = 345.
  mouse(SDL_MOUSEMOTION, 30, 20);
  mouse(SDL_MOUSEMOTION, 40, 30);
  application::frame(0);
  mouse(SDL_MOUSEBUTTONUP, 40, 30);
  application::frame(0);
  EXPECT_THAT(screen->take(), ElementsAre("down 10 350", "move 20 345", "up 20 345"));

  // The wheel is played as two fingers around the mouse, here at (200, 350). They go down 32
  // points to either side, move to 30, and are cancelled rather than lifted, so the game sees no
  // tap.
  SDL_Event wheel{};
  wheel.type = SDL_MOUSEWHEEL;
  wheel.wheel.y = -1;
  wheel.wheel.mouseX = 400;
  wheel.wheel.mouseY = 20;
  SDL_PushEvent(&wheel);
  application::frame(0);
  EXPECT_THAT(screen->take(), ElementsAre("down 168 350", "down 232 350", "move 170 350", "move 230 350",
                                          "cancel 170 350", "cancel 230 350"));
  for (int i = 0; i < 10; ++i) application::frame(0);
  // One notch lasts four frames with six calls each. The first was taken above, which leaves 18,
  // and the other seven frames add nothing.
  EXPECT_EQ(screen->take().size(), 3 * 6) << "it ends";

  textinput::start(screen);
  SDL_Event text{};
  text.type = SDL_TEXTINPUT;
  std::strcpy(text.text.text, "城");
  SDL_PushEvent(&text);
  // The first escape closes the input, and the second, with no input open, reaches the game as the
  // back key.
  for (const SDL_Keycode key : {SDLK_BACKSPACE, SDLK_RETURN, SDLK_ESCAPE, SDLK_ESCAPE}) press(key);
  application::frame(0);
  EXPECT_THAT(screen->take(), ElementsAre("城", "delete", "return", "closed", "back"));

  NotificationCenter::shared()->observe(application::kCameToForeground, call(screen, &Screen::cameBack));
  mouse(SDL_MOUSEBUTTONDOWN, 0, 0);
  application::frame(0);
  screen->take();
  // The finger is still down, so going to the background has to cancel it. The second call of each
  // pair must change nothing.
  for (int twice = 0; twice < 2; ++twice) application::enterBackground();
  EXPECT_TRUE(application::frame(0));
  for (int twice = 0; twice < 2; ++twice) application::enterForeground();
  EXPECT_THAT(screen->take(), ElementsAre("cancel 0 360", "came back"));
  EXPECT_EQ(game.hidden, 1);
  EXPECT_EQ(game.shown, 1);

  Director::shared()->end();
  EXPECT_FALSE(application::frame(0));
  application::stop();
}

TEST(Application, DrawsWhatTurnsInSpace) {
  Game game;
  game.works = false;
  EXPECT_FALSE(application::start(game, 960, 640));
  EXPECT_FALSE(application::isStarted());
  game.works = true;
  ASSERT_TRUE(application::start(game, 960, 640));
  const WritableFolder folder;
  const auto brightness = [&](int x) {
    const std::string file = (folder.path() + "picture.png");
    EXPECT_TRUE(application::saveScreenshot(file));
    Image image;
    EXPECT_TRUE(image.load(file));
    // Reads the first of four bytes of a pixel in row 320, the middle of the window. One channel
    // is enough between black and white.
    return int(image.pixels[4 * (320 * size_t(image.width) + x)]);
  };
  application::frame(0);
  EXPECT_EQ(brightness(20), 255);
  // A quarter turn in one second. At 0.75 s it stands at 67.5 degrees, where the bar's half width
  // of 240 pixels shrinks to about 92, leaving perspective aside: pixel 20 is black and pixel 240,
  // the axis, still white.
  game.screen->runAction(orbitCamera(1, 1, 0, 0, 90, 0, 0));
  application::frame(0.75f);
  EXPECT_EQ(brightness(20), 0);     // its sides come together
  EXPECT_EQ(brightness(240), 255);  // about its middle
  application::frame(0.25f);
  EXPECT_EQ(brightness(230), 0);  // seen from the edge, and it stays so
  application::stop();
}

TEST(Application, DrawsOnlyANewPicture) {
  Game game;
  ASSERT_TRUE(application::start(game, 960, 640));
  application::frame(0);
  Node* scene = Director::shared()->getRunningScene();
  Label* label = Label::create("00:09", 20);
  Sprite* sprite = Sprite::createWithTexture(Texture::create({1, 1, {255, 0, 0, 255}}));
  for (Node* node : {(Node*)label, (Node*)sprite}) {
    node->setPosition(300, 100);
    scene->addChild(node);
  }
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"new nodes", [] {}},
      {"a text", [&] { label->setString("00:08"); }},
      {"a place", [&] { sprite->setPosition(310, 100); }},
      {"the same texture's pixels",
       [&] {
         sprite->getTexture()->update({1, 1, {0, 255, 0, 255}});
       }},
      {"the window's size", [] { Director::shared()->setFrameSize(480, 320); }},
      {"back from another game", [] {
         // Nothing in the scene differs here, yet the picture must be drawn anew.
         application::enterBackground();
         application::enterForeground();
       }}};
  for (const auto& [what, change] : changes) {
    change();
    EXPECT_TRUE(Director::shared()->frame(0, true)) << what;
    Director::shared()->frame(0, true);  // a text gets its sharp picture once its size stays
    // Setting the text it already has must not count as a change.
    label->setString(label->getString());
    EXPECT_FALSE(Director::shared()->frame(0, true)) << what;
  }
  application::stop();
}
