#include "engine/Application.h"

#include <SDL.h>

#include <algorithm>
#include <clocale>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/NotificationCenter.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Director.h"
#include "engine/touch/Keypad.h"
#include "engine/touch/TouchDispatcher.h"
#include "engine/ui/TextInput.h"

namespace eng::application {

namespace {

constexpr int64_t kMouse = -1;  // among the fingers

ApplicationDelegate* game = nullptr;
SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
bool closed = false, inBackground = false;
Uint64 lastFrame = 0, nextFrame = 0;

/// Moves since the last other touch event. A mouse reports many in a frame; the game gets the last, as from a
/// phone.
std::vector<std::pair<int64_t, Vec2>> moves;

void moveTouch(int64_t finger, Vec2 location) {
  const auto known = std::ranges::find(moves, finger, &std::pair<int64_t, Vec2>::first);
  if (known == moves.end()) {
    moves.emplace_back(finger, location);
  } else {
    known->second = location;
  }
}

void deliverMoves() {
  for (const auto& [finger, location] : std::exchange(moves, {}))
    TouchDispatcher::shared()->touchMove(finger, location);
}

/// What the mouse wheel still has to zoom: above 0 in.
struct {
  Vec2 place;
  int steps = 0;
} wheel;

/// The wheel stands for two fingers, which part or meet a little in each frame. They press nothing.
void pinch() {
  if (wheel.steps == 0) return;
  constexpr int64_t kFingers[] = {-2, -3};
  constexpr Vec2 kNear{30, 0}, kFar{32, 0};
  const bool in = wheel.steps > 0;
  wheel.steps -= in ? 1 : -1;
  TouchDispatcher& touches = *TouchDispatcher::shared();
  const Vec2 from = in ? kNear : kFar, to = in ? kFar : kNear;
  touches.touchDown(kFingers[0], wheel.place - from);
  touches.touchDown(kFingers[1], wheel.place + from);
  touches.touchMove(kFingers[0], wheel.place - to);
  touches.touchMove(kFingers[1], wheel.place + to);
  for (const int64_t finger : kFingers) touches.touchCancel(finger);
}

/// From fractions of the window, from its top left.
Vec2 toPoints(float x, float y) {
  const Size size = Director::shared()->getWinSize();
  return Director::shared()->convertToGL({x * size.width, y * size.height});
}

Vec2 toPoints(int x, int y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(window, &width, &height);
  return toPoints(float(x) / float(width), float(y) / float(height));
}

void followWindowSize() {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(window, &width, &height);
  Director::shared()->setFrameSize(width, height);
}

void pressKey(const SDL_Keysym& key) {
  TextInputClient* typing = textinput::current();
  switch (key.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      // As on a phone, the first press only closes the keyboard.
      if (typing) {
        textinput::stop(typing);
      } else {
        keypad::clickBack();
      }
      break;
    case SDLK_MENU:
    case SDLK_APPLICATION:
      keypad::clickMenu();
      break;
    case SDLK_BACKSPACE:
      if (typing) typing->deleteBackward();
      break;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      if (typing) typing->returnPressed();
      break;
    case SDLK_v:
      if (typing && (key.mod & KMOD_CTRL)) {
        char* text = SDL_GetClipboardText();
        typing->insertText(text);
        SDL_free(text);
      }
      break;
  }
}

void handle(const SDL_Event& event) {
  TouchDispatcher& touches = *TouchDispatcher::shared();
  switch (event.type) {
    case SDL_QUIT:
      closed = true;
      break;
    case SDL_WINDOWEVENT:
      Renderer::shared()->forgetLastPicture();  // the window may have lost it
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) followWindowSize();
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) enterBackground();
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) enterForeground();
      break;
    case SDL_MOUSEMOTION:
      moveTouch(kMouse, toPoints(event.motion.x, event.motion.y));
      break;
    case SDL_FINGERMOTION:
      moveTouch(event.tfinger.fingerId, toPoints(event.tfinger.x, event.tfinger.y));
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
      if (event.button.button != SDL_BUTTON_LEFT) break;
      deliverMoves();
      const Vec2 at = toPoints(event.button.x, event.button.y);
      event.type == SDL_MOUSEBUTTONDOWN ? touches.touchDown(kMouse, at) : touches.touchUp(kMouse, at);
      break;
    }
    case SDL_MOUSEWHEEL: {
      constexpr int kStepsForANotch = 4, kMostSteps = 20;
      wheel.steps = std::clamp(wheel.steps + event.wheel.y * kStepsForANotch, -kMostSteps, kMostSteps);
      wheel.place = toPoints(event.wheel.mouseX, event.wheel.mouseY);
      break;
    }
    case SDL_FINGERDOWN:
    case SDL_FINGERUP: {
      deliverMoves();
      const Vec2 at = toPoints(event.tfinger.x, event.tfinger.y);
      event.type == SDL_FINGERDOWN ? touches.touchDown(event.tfinger.fingerId, at)
                                   : touches.touchUp(event.tfinger.fingerId, at);
      break;
    }
    case SDL_TEXTINPUT:
      if (TextInputClient* typing = textinput::current()) typing->insertText(event.text.text);
      break;
    case SDL_KEYDOWN:
      // Only who types means the repetitions of a held key.
      if (!event.key.repeat || textinput::current()) pressKey(event.key.keysym);
      break;
  }
}

void handleEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) handle(event);
  deliverMoves();
  pinch();
}

bool openWindow(int width, int height, const std::string& title) {
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // the host's own must stay
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                            SDL_WINDOW_OPENGL);
  if (window) context = SDL_GL_CreateContext(window);
  if (!context) return false;
  SDL_GL_SetSwapInterval(0);  // `frame` keeps the time
  followWindowSize();
  return true;
}

}  // namespace

bool start(ApplicationDelegate& delegate, int width, int height, const std::string& title) {
  if (window) return true;
  std::setlocale(LC_NUMERIC, "C");  // a Java host brings the player's, in which 1.5 may be "1,5"
  closed = inBackground = false;
  lastFrame = nextFrame = 0;
  if (!openWindow(width, height, title)) {
    log("The window can't be opened: %s", SDL_GetError());
    stop();
    return false;
  }
  game = &delegate;
  if (game->applicationDidFinishLaunching()) return true;
  log("The game doesn't start.");
  stop();
  return false;
}

bool isStarted() {
  return window != nullptr;
}

bool frame() {
  const Uint64 second = SDL_GetPerformanceFrequency();
  const auto interval = Uint64(double(second) * Director::shared()->getFrameInterval());
  Uint64 now = SDL_GetPerformanceCounter();
  if (now < nextFrame) {
    SDL_Delay(Uint32((nextFrame - now) * 1000 / second));
    now = SDL_GetPerformanceCounter();
  }
  nextFrame = std::max(nextFrame + interval, now);
  const double passed = lastFrame ? double(now - lastFrame) / double(second) : 0;
  lastFrame = now;
  return frame(float(passed));
}

bool frame(float seconds, bool draw) {
  if (!window) return false;
  draw = draw && !inBackground;
  Director& director = *Director::shared();
  if (director.frame(seconds, draw, handleEvents)) SDL_GL_SwapWindow(window);
  return !closed && !director.hasEnded();
}

void enterBackground() {
  if (!window || std::exchange(inBackground, true)) return;
  moves.clear();
  TouchDispatcher::shared()->cancelAll();
  game->applicationDidEnterBackground();
}

void enterForeground() {
  if (!window || !std::exchange(inBackground, false)) return;
  Renderer::shared()->forgetLastPicture();  // a phone's window is a new one
  game->applicationWillEnterForeground();
  NotificationCenter::shared()->post(kCameToForeground);
}

void stop() {
  if (context) {
    Director::shared()->reset();
    drainReleasePool();
    SpriteFrameCache::shared()->removeAll();
    TextureCache::shared()->removeAll();
    Renderer::shared()->closeWindow();
    SDL_GL_DeleteContext(std::exchange(context, nullptr));
  }
  if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  game = nullptr;
}

bool saveScreenshot(const std::string& path) {
  if (!window) return false;
  // What the last frame showed is with the window system by now, so it is drawn once more.
  Renderer::shared()->forgetLastPicture();
  Director::shared()->drawScene();
  Renderer::shared()->forgetLastPicture();  // the window doesn't show this one
  return Renderer::shared()->read().save(path);
}

}  // namespace eng::application
