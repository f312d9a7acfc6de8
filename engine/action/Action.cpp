#include "engine/action/Action.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Node.h"

namespace eng {

namespace {

/// Frame times that make up a whole in exact numbers miss it by their rounding.
constexpr float kRounding = 1e-5f;

template <class T, class... Args>
Action* make(Args&&... args) {
  auto* action = new T(std::forward<Args>(args)...);
  releaseLater(action);
  return action;
}

/// Changes a value of the node from what it is at the start to `end`.
template <class T>
class Change : public TimedAction {
 public:
  using Get = std::function<T(const Node&)>;
  using Set = std::function<void(Node&, const T&)>;
  using End = std::function<T(const T& start)>;
  Change(float seconds, Get get, End end, Set set)
      : TimedAction(seconds), get_(std::move(get)), set_(std::move(set)), end_(std::move(end)) {}

  void start(Node* node) override {
    TimedAction::start(node);
    from_ = get_(*node);
    to_ = end_(from_);
  }
  void progress(float part) override { set_(*node_, part == 1 ? to_ : from_ + (to_ - from_) * part); }

 private:
  Get get_;
  Set set_;
  End end_;
  T from_{}, to_{};
};

template <class T>
auto to(T end) {
  return [end](const T&) { return end; };
}
template <class T>
auto by(T distance) {
  return [distance](const T& start) { return start + distance; };
}

class Instant : public Action {
 public:
  explicit Instant(void (*run)(Node*)) : run_(run) {}
  float step(float seconds) override {
    run_(node_);
    return seconds;
  }

 private:
  void (*run_)(Node*);
};

class CallAction : public Action {
 public:
  explicit CallAction(Callback<Node*> handler) : handler_(std::move(handler)) {}
  void keepTargets(bool keep) override { target_ = keep ? handler_.target() : nullptr; }
  float step(float seconds) override {
    handler_(node_);
    return seconds;
  }

 private:
  Callback<Node*> handler_;
  Ref<Object> target_;
};

class Delay : public TimedAction {
 public:
  using TimedAction::TimedAction;
  void progress(float) override {}
};

class Jump : public TimedAction {
 public:
  Jump(float seconds, Vec2 position, float height, int jumps)
      : TimedAction(seconds), to_(position), height_(height), jumps_(jumps) {}
  void start(Node* node) override {
    TimedAction::start(node);
    from_ = node->getPosition();
  }
  void progress(float part) override {
    if (part == 1) return node_->setPosition(to_);
    const float jump = part * jumps_ - std::floor(part * jumps_);
    node_->setPosition(from_ + (to_ - from_) * part + Vec2{0, 4 * height_ * jump * (1 - jump)});
  }

 private:
  Vec2 from_, to_;
  float height_;
  int jumps_;
};

class Animate : public TimedAction {
 public:
  explicit Animate(Animation* animation)
      : TimedAction(animation->secondsPerFrame * animation->frames.size()), animation_(animation) {}
  void start(Node* node) override {
    TimedAction::start(node);
    sprite_ = dynamic_cast<Sprite*>(node);
    ENG_CHECK(sprite_, "only sprites can be animated");
    before_ = sprite_ ? sprite_->getDisplayFrame() : nullptr;
    shown_ = -1;
  }
  void progress(float part) override {
    const int count = int(animation_->frames.size());
    if (!sprite_ || count == 0) return;
    const int frame = std::clamp(int(part * count + kRounding), 0, count - 1);
    if (std::exchange(shown_, frame) != frame) sprite_->setDisplayFrame(animation_->frames[frame]);
    if (part == 1 && animation_->restoreFirst) sprite_->setDisplayFrame(before_);
  }

 private:
  Ref<Animation> animation_;
  Sprite* sprite_ = nullptr;
  Ref<SpriteFrame> before_;
  int shown_ = -1;
};

class Orbit : public TimedAction {
 public:
  Orbit(float seconds, const Turn& from, const Turn& change)
      : TimedAction(seconds), from_(from), change_(change) {}
  void progress(float part) override {
    node_->setTurn({from_.degrees + change_.degrees * part, from_.axis + change_.axis * part,
                    from_.distance + change_.distance * part});
  }

 private:
  Turn from_, change_;
};

/// Steps one after the other, as often as told.
class Sequence : public TimedAction {
 public:
  Sequence(std::vector<Ref<Action>> steps, int times)
      : TimedAction(sum(steps) * times), steps_(std::move(steps)) {
    count_ = steps_.size() * std::max(times, 0);
    lastTimed_ = count_;
    while (lastTimed_ > 0 && at(lastTimed_ - 1)->duration() == 0) --lastTimed_;
  }

  void keepTargets(bool keep) override {
    for (const auto& step : steps_) step->keepTargets(keep);
  }
  void start(Node* node) override {
    TimedAction::start(node);
    next_ = 0;
    passed_ = 0;
    started_ = false;
  }

  float step(float seconds) override {
    while (next_ < count_) {
      Action* action = current();
      seconds = action->step(seconds);
      if (seconds < 0) return seconds;
      if (finishOne()) return seconds;
    }
    return seconds;
  }

  void progress(float part) override {
    const float now = part * duration();
    while (next_ < count_) {
      Action* action = current();
      const float length = action->duration();
      auto* timed = dynamic_cast<TimedAction*>(action);
      // Beyond its end, the course stays with the last step that takes time; the end itself finishes all.
      const bool stays = part != 1 && (now < passed_ + length || next_ + 1 >= lastTimed_);
      if (timed && length > 0) {
        timed->progress(stays ? (now - passed_) / length : 1);
        if (stays) return;
      } else {
        if (next_ >= lastTimed_ && part != 1) return;
        action->step(0);
      }
      passed_ += length;
      if (finishOne()) return;
    }
  }

 private:
  static float sum(const std::vector<Ref<Action>>& steps) {
    float seconds = 0;
    for (const auto& step : steps) seconds += step->duration();
    return seconds;
  }
  Action* at(size_t i) const { return steps_[i % steps_.size()]; }
  Action* current() {
    Action* action = at(next_);
    if (!std::exchange(started_, true)) action->start(node_);
    return action;
  }
  /// Goes on to the next step. True when there may be none.
  bool finishOne() {
    ++next_;
    started_ = false;
    const ActionManager& manager = *ActionManager::shared();
    return manager.isStopped() || (manager.isRemoved() && next_ < count_ && at(next_)->duration() > 0);
  }

  std::vector<Ref<Action>> steps_;
  size_t count_ = 0, next_ = 0, lastTimed_ = 0;
  float passed_ = 0;
  bool started_ = false;
};

class Forever : public Action {
 public:
  explicit Forever(Action* action) : action_(action) {}
  float duration() const override { return std::numeric_limits<float>::infinity(); }
  void keepTargets(bool keep) override { action_->keepTargets(keep); }
  void start(Node* node) override {
    Action::start(node);
    action_->start(node);
  }
  float step(float seconds) override {
    for (;;) {
      seconds = action_->step(seconds);
      const ActionManager& manager = *ActionManager::shared();
      if (seconds < 0 || manager.isStopped() || manager.isRemoved()) return seconds;
      action_->start(node_);
      if (action_->duration() <= kRounding) return -1;  // once a frame is often enough
    }
  }

 private:
  Ref<Action> action_;
};

/// Steps that begin at the same time.
class Together : public TimedAction {
 public:
  explicit Together(std::vector<Ref<Action>> actions)
      : TimedAction(longest(actions)), actions_(std::move(actions)) {}

  void keepTargets(bool keep) override {
    for (const auto& action : actions_) action->keepTargets(keep);
  }
  void start(Node* node) override {
    TimedAction::start(node);
    ended_.assign(actions_.size(), false);
    for (const auto& action : actions_) action->start(node);
  }
  float step(float seconds) override {
    float least = seconds;
    for (size_t i = 0; i < actions_.size(); ++i) {
      if (ended_[i]) continue;
      const float left = actions_[i]->step(seconds);
      ended_[i] = left >= 0;
      least = std::min(least, left);
      if (ActionManager::shared()->isStopped()) return seconds;
    }
    return least;
  }
  void progress(float part) override {
    for (size_t i = 0; i < actions_.size(); ++i) {
      const float length = actions_[i]->duration();
      const float own = part == 1 || length == 0 ? 1 : part * duration() / length;
      if (ended_[i]) continue;
      ended_[i] = part == 1 || (own >= 1 && length < duration());
      if (auto* timed = dynamic_cast<TimedAction*>(actions_[i].get())) {
        timed->progress(ended_[i] ? 1 : own);
      } else {
        actions_[i]->step(0);
      }
      if (ActionManager::shared()->isStopped()) return;
    }
  }

 private:
  static float longest(const std::vector<Ref<Action>>& actions) {
    float seconds = 0;
    for (const auto& action : actions) seconds = std::max(seconds, action->duration());
    return seconds;
  }

  std::vector<Ref<Action>> actions_;
  std::vector<bool> ended_;
};

class Ease : public TimedAction {
 public:
  Ease(TimedAction* action, std::function<float(float)> course)
      : TimedAction(action->duration()), action_(action), course_(std::move(course)) {}
  void keepTargets(bool keep) override { action_->keepTargets(keep); }
  void start(Node* node) override {
    TimedAction::start(node);
    action_->start(node);
  }
  void progress(float part) override { action_->progress(part == 0 || part == 1 ? part : course_(part)); }

 private:
  Ref<TimedAction> action_;
  std::function<float(float)> course_;
};

Action* ease(Action* action, std::function<float(float)> course) {
  auto* timed = dynamic_cast<TimedAction*>(action);
  return ENG_CHECK(timed, "only timed actions can be eased") ? make<Ease>(timed, std::move(course)) : action;
}

constexpr float kOvershoot = 1.70158f;

}  // namespace

void TimedAction::start(Node* node) {
  Action::start(node);
  elapsed_ = 0;
}

float TimedAction::step(float seconds) {
  elapsed_ += seconds;
  const float left = elapsed_ - duration();
  if (left < -kRounding) {
    progress(elapsed_ / duration());
    return -1;
  }
  progress(1);
  return std::max(left, 0.f);
}

// --- place

namespace {
Action* move(float seconds, Change<Vec2>::End end) {
  return make<Change<Vec2>>(
      seconds, [](const Node& n) { return n.getPosition(); }, std::move(end),
      [](Node& n, Vec2 position) { n.setPosition(position); });
}
Action* fade(float seconds, float opacity) {
  return make<Change<float>>(
      seconds, [](const Node& n) { return float(n.getOpacity()); }, to(opacity),
      [](Node& n, float value) { n.setOpacity(uint8_t(std::lround(std::clamp(value, 0.f, 255.f)))); });
}
}  // namespace

Action* moveTo(float seconds, Vec2 position) {
  return move(seconds, to(position));
}

Action* moveBy(float seconds, Vec2 distance) {
  return move(seconds, by(distance));
}

Action* jumpTo(float seconds, Vec2 position, float height, int jumps) {
  return make<Jump>(seconds, position, height, jumps);
}

Action* scaleTo(float seconds, float scale) {
  return scaleTo(seconds, scale, scale);
}

Action* scaleTo(float seconds, float x, float y) {
  return make<Change<Vec2>>(
      seconds,
      [](const Node& n) {
        return Vec2{n.getScaleX(), n.getScaleY()};
      },
      to(Vec2{x, y}), [](Node& n, Vec2 scale) { n.setScale(scale.x, scale.y); });
}

Action* rotateBy(float seconds, float degrees) {
  return make<Change<float>>(
      seconds, [](const Node& n) { return n.getRotation(); }, by(degrees),
      [](Node& n, float value) { n.setRotation(value); });
}

Action* orbitCamera(float seconds, float radius, float radiusChange, float angleZ, float angleZChange,
                    float angleX, float angleXChange) {
  return make<Orbit>(seconds, Turn{angleZ, angleX, radius}, Turn{angleZChange, angleXChange, radiusChange});
}

// --- look

Action* fadeIn(float seconds) {
  return fade(seconds, 255);
}

Action* fadeOut(float seconds) {
  return fade(seconds, 0);
}

Action* fadeTo(float seconds, uint8_t opacity) {
  return fade(seconds, opacity);
}

Action* tintTo(float seconds, Color color) {
  struct Tone {
    float r = 0, g = 0, b = 0;
    explicit Tone(Color c) : r(c.r), g(c.g), b(c.b) {}
    Tone(float r = 0, float g = 0, float b = 0) : r(r), g(g), b(b) {}
    Tone operator+(const Tone& o) const { return {r + o.r, g + o.g, b + o.b}; }
    Tone operator-(const Tone& o) const { return {r - o.r, g - o.g, b - o.b}; }
    Tone operator*(float f) const { return {r * f, g * f, b * f}; }
    Color color() const {
      const auto channel = [](float f) { return uint8_t(std::lround(std::clamp(f, 0.f, 255.f))); };
      return {channel(r), channel(g), channel(b)};
    }
  };
  return make<Change<Tone>>(
      seconds, [](const Node& n) { return Tone(n.getColor()); }, to(Tone(color)),
      [](Node& n, const Tone& tone) { n.setColor(tone.color()); });
}

Action* show() {
  return make<Instant>([](Node* node) { node->setVisible(true); });
}

Action* hide() {
  return make<Instant>([](Node* node) { node->setVisible(false); });
}

Action* animate(Animation* animation) {
  return ENG_CHECK(animation, "no animation") ? make<Animate>(animation) : delay(0);
}

// --- order

Action* delay(float seconds) {
  return make<Delay>(seconds);
}

Action* removeSelf() {
  return make<Instant>([](Node* node) {
    ActionManager::shared()->setRemoved();
    node->removeFromParent();
  });
}

Action* callAction(Callback<Node*> handler) {
  return make<CallAction>(std::move(handler));
}

Action* sequenceOf(std::vector<Ref<Action>> actions) {
  return make<Sequence>(std::move(actions), 1);
}

Action* togetherOf(std::vector<Ref<Action>> actions) {
  return make<Together>(std::move(actions));
}

Action* repeat(Action* action, int times) {
  return make<Sequence>(std::vector<Ref<Action>>{action}, times);
}

Action* repeatForever(Action* action) {
  return make<Forever>(action);
}

// --- eases

Action* easeBackOut(Action* action) {
  return ease(action, [](float t) {
    --t;
    return 1 + (kOvershoot + 1) * t * t * t + kOvershoot * t * t;
  });
}

Action* easeBackIn(Action* action) {
  return ease(action, [](float t) { return (kOvershoot + 1) * t * t * t - kOvershoot * t * t; });
}

Action* easeExponentialOut(Action* action) {
  return ease(action, [](float t) { return 1 - std::exp2(-10 * t); });
}

Action* easeSineOut(Action* action) {
  return ease(action, [](float t) { return std::sin(std::numbers::pi_v<float> * t / 2); });
}

Action* easeOut(Action* action, float rate) {
  return ease(action, [rate](float t) { return 1 - std::pow(1 - t, rate); });
}

}  // namespace eng
