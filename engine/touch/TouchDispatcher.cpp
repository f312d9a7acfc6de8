#include "engine/touch/TouchDispatcher.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <utility>

#include "engine/base/NotificationCenter.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Node.h"

namespace eng {

struct TouchHandler : Object {
  Weak<Node> node;
  int priority = 0;
  bool swallow = false, forAll = false, removed = false;
  // As of the last sorting:
  uint64_t enterOrder = 0;
  int depth = 0;

  uint64_t currentOrder() const { return node && node->isRunning() ? node->getEnterOrder() : 0; }

  /// The answer of "began"; true for all others that were heard.
  bool hear(Touch* touch, TouchEvent::Phase phase) {
    const Ref<Node> alive(node.get());
    if (removed || !alive || !alive->isRunning()) return false;
    TouchEvent event{phase};
    switch (phase) {
      case TouchEvent::Began:
        if (!forAll) return alive->onTouchBegan(touch, &event);
        alive->onTouchesBegan({touch}, &event);
        break;
      case TouchEvent::Moved:
        forAll ? alive->onTouchesMoved({touch}, &event) : alive->onTouchMoved(touch, &event);
        break;
      case TouchEvent::Ended:
        forAll ? alive->onTouchesEnded({touch}, &event) : alive->onTouchEnded(touch, &event);
        break;
      case TouchEvent::Cancelled:
        forAll ? alive->onTouchesCancelled({touch}, &event) : alive->onTouchCancelled(touch, &event);
        break;
    }
    return true;
  }
};

namespace {

using Handlers = std::vector<Ref<TouchHandler>>;

int depthOf(const Node* node) {
  int depth = 0;
  while ((node = node->getParent())) ++depth;
  return depth;
}

/// The branches in which they lie, from their nearest common ancestor on; the same twice where one holds the
/// other.
std::pair<const Node*, const Node*> branches(const Node* x, int xDepth, const Node* y, int yDepth) {
  for (int i = xDepth; i > yDepth; --i) x = x->getParent();
  for (int i = yDepth; i > xDepth; --i) y = y->getParent();
  while (x != y && x->getParent() != y->getParent()) {
    x = x->getParent();
    y = y->getParent();
  }
  return {x, y};
}

/// Whether `a` hears before `b`, both being on the scene: at equal priority the branch that entered later
/// lies on top, and a node lies on top of its own ancestors.
bool isBefore(const TouchHandler* a, const TouchHandler* b) {
  if (a->forAll != b->forAll) return b->forAll;
  if (a->priority != b->priority) return a->priority < b->priority;
  const auto [x, y] = branches(a->node, a->depth, b->node, b->depth);
  return x == y ? a->depth > b->depth : x->getEnterOrder() > y->getEnterOrder();
}

bool isDrawnBelow(const Node* node, const Node* cover) {
  const auto [x, y] = branches(node, depthOf(node), cover, depthOf(cover));
  if (x == y || !x->getParent()) return false;
  return std::pair(x->getZOrder(), x->getEnterOrder()) < std::pair(y->getZOrder(), y->getEnterOrder());
}

bool isIn(const Node* node, const Node* ancestor) {
  while (node && node != ancestor) node = node->getParent();
  return node;
}

bool isScrolledBy(const Node* node, const Node* view) {
  return view && view->followsFinger() && isIn(node, view);
}

}  // namespace

struct TouchDispatcher::State {
  std::unordered_map<Node*, Ref<TouchHandler>> handlers;
  Handlers sorted;
  bool changed = false;
  std::vector<Ref<Touch>> touches;
  std::vector<Weak<Node>> covers, dismissed;
  Ref<Touch> last;
  bool rests = false;  // at its place

  bool isResting(Vec2 place) const {
    constexpr float kNear = 25;
    if (!rests || !last || !last->isRecent_) return false;
    const Vec2 way = place - last->getLocation();
    return std::hypot(way.x, way.y) < kNear;
  }

  /// By a cover, or because it goes.
  bool isOutOfReach(const Node* node) const {
    const auto hides = [node](const Weak<Node>& cover) {
      return cover && cover->isRunning() && isDrawnBelow(node, cover);
    };
    const auto holds = [node](const Weak<Node>& gone) { return gone && isIn(node, gone); };
    return node && (std::ranges::any_of(covers, hides) || std::ranges::any_of(dismissed, holds));
  }

  /// Neither covers nor goes, from here on.
  void forget(const Node* node) {
    for (auto* nodes : {&covers, &dismissed})
      std::erase_if(*nodes, [node](const Weak<Node>& it) { return !it || it == node; });
  }

  void add(Node* node, int priority, bool swallow, bool forAll) {
    if (!node) return;
    Ref<TouchHandler>& handler = handlers[node];
    if (!handler || !handler->node || handler->forAll != forAll) {
      if (handler) handler->removed = true;
      handler = new TouchHandler();
      handler->node = node;
      handler->forAll = forAll;
    }
    handler->priority = priority;
    handler->swallow = swallow;
    changed = true;
  }

  TouchHandler* find(Node* node) const {
    const auto it = handlers.find(node);
    return it == handlers.end() ? nullptr : it->second.get();
  }

  const Handlers& sort() {
    const auto hasMoved = [](const TouchHandler* h) { return h->enterOrder != h->currentOrder(); };
    if (!changed && std::ranges::none_of(sorted, hasMoved)) return sorted;
    changed = false;
    sorted.clear();
    std::erase_if(handlers, [](const auto& entry) { return !entry.second->node; });
    for (const auto& [node, handler] : handlers) {
      handler->enterOrder = handler->currentOrder();
      handler->depth = 0;
      for (const Node* n = node->getParent(); n; n = n->getParent()) ++handler->depth;
      sorted.push_back(handler);
    }
    // Those off the scene have no place in it yet.
    const auto end =
        std::partition(sorted.begin(), sorted.end(), [](const auto& h) { return h->enterOrder; });
    std::sort(sorted.begin(), end, isBefore);
    return sorted;
  }
};

Touch::Touch(int64_t finger, int id, Vec2 location)
    : finger_(finger), id_(id), location_(location), previous_(location), start_(location) {}

Touch::~Touch() = default;

void Touch::moveTo(Vec2 location) {
  constexpr float kMoveThreshold = 5;
  previous_ = std::exchange(location_, location);
  const Vec2 way = location - start_;
  if (std::hypot(way.x, way.y) > kMoveThreshold) moved_ = true;
}

TouchDispatcher::TouchDispatcher() : state_(new State()) {}

TouchDispatcher::~TouchDispatcher() {
  delete state_;
}

TouchDispatcher* TouchDispatcher::shared() {
  static auto* it = new TouchDispatcher();  // nodes leave until the very end
  return it;
}

void TouchDispatcher::addTargeted(Node* node, int priority, bool swallow) {
  state_->add(node, priority, swallow, false);
}

void TouchDispatcher::addForAllTouches(Node* node, int priority) {
  state_->add(node, priority, false, true);
}

void TouchDispatcher::remove(Node* node) {
  const auto it = state_->handlers.find(node);
  if (it == state_->handlers.end()) return;
  it->second->removed = true;
  state_->handlers.erase(it);
  state_->changed = true;
}

void TouchDispatcher::setSwallow(Node* node, bool swallow) {
  if (TouchHandler* handler = state_->find(node)) handler->swallow = swallow;
}

void TouchDispatcher::cover(Node* node) {
  state_->forget(node);
  state_->covers.emplace_back(node);
}

void TouchDispatcher::dismiss(Node* node) {
  state_->forget(node);
  state_->dismissed.emplace_back(node);
}

void TouchDispatcher::rest() {
  state_->rests = true;
}

void TouchDispatcher::wake() {
  state_->rests = false;
}

void TouchDispatcher::deliver(Touch* touch, TouchEvent::Phase phase) {
  if (phase == TouchEvent::Began) {
    const Handlers handlers = state_->sort();
    Ref<Node> swallower;
    for (TouchHandler* handler : handlers) {
      if (swallower && !isScrolledBy(swallower, handler->node)) continue;
      if (state_->isOutOfReach(handler->node)) continue;
      const Ref<Node> node(handler->node.get());  // it may leave the scene while it hears
      if (!handler->hear(touch, phase)) continue;
      if (touch->ended_) break;
      touch->claimers_.push_back(handler);
      if (handler->swallow && !swallower) swallower = node;
    }
  } else {
    const Handlers claimers = touch->claimers_;
    if (phase != TouchEvent::Moved) touch->claimers_.clear();
    for (TouchHandler* handler : claimers) {
      // Another may have taken the touch away meanwhile.
      if (phase == TouchEvent::Moved &&
          std::find(touch->claimers_.begin(), touch->claimers_.end(), handler) == touch->claimers_.end())
        continue;
      handler->hear(touch, phase);
    }
  }
}

void TouchDispatcher::finish(Touch* touch, TouchEvent::Phase phase) {
  const Ref<Touch> alive(touch);
  std::erase(state_->touches, alive);
  touch->ended_ = true;
  constexpr float kMoment = 0.4f;
  Scheduler::shared()->schedule(call(touch, &Touch::growOld), 0, 1, kMoment);
  deliver(touch, phase);
  NotificationCenter::shared()->post(kTouchEnded);
}

bool TouchDispatcher::isPressing() const {
  return std::ranges::any_of(state_->touches, [](const auto& touch) { return !touch->moved_; });
}

void TouchDispatcher::steal(Touch* touch, Node* thief) {
  if (!touch || touch->ended_) return;
  deliver(touch, TouchEvent::Cancelled);
  if (TouchHandler* handler = state_->find(thief); handler && !touch->ended_) touch->claimers_ = {handler};
}

Touch* TouchDispatcher::find(int64_t finger) const {
  for (Touch* touch : state_->touches)
    if (touch->finger_ == finger) return touch;
  return nullptr;
}

void TouchDispatcher::touchDown(int64_t finger, Vec2 location) {
  touchCancel(finger);  // its end was lost
  if (state_->isResting(location)) return;
  int id = 0;
  while (std::ranges::any_of(state_->touches, [id](const auto& t) { return t->id_ == id; })) ++id;
  const Ref<Touch> touch(new Touch(finger, id, location));
  state_->touches.push_back(touch);
  state_->last = touch;
  wake();
  deliver(touch, TouchEvent::Began);
}

void TouchDispatcher::touchMove(int64_t finger, Vec2 location) {
  const Ref<Touch> touch(find(finger));
  if (!touch || touch->location_ == location) return;
  touch->moveTo(location);
  deliver(touch, TouchEvent::Moved);
  touch->previous_ = location;  // while another finger moves, this one rests
}

void TouchDispatcher::touchUp(int64_t finger, Vec2 location) {
  Touch* touch = find(finger);
  if (!touch) return;
  touch->moveTo(location);
  finish(touch, TouchEvent::Ended);
}

void TouchDispatcher::touchCancel(int64_t finger) {
  if (Touch* touch = find(finger)) finish(touch, TouchEvent::Cancelled);
}

void TouchDispatcher::cancelAll() {
  state_->last = nullptr;  // its place shows something else now
  while (!state_->touches.empty()) finish(state_->touches.front(), TouchEvent::Cancelled);
}

}  // namespace eng
