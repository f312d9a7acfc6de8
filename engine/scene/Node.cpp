#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/graphics/Renderer.h"

namespace eng {

NodeList::Nodes& NodeList::edit() {
  if (!nodes_) {
    nodes_ = std::make_shared<Nodes>();
  } else if (nodes_.use_count() > 1) {
    nodes_ = std::make_shared<Nodes>(*nodes_);
  }
  return *nodes_;
}

Node::Node() = default;

Node::~Node() {
  for (Node* child : children_) {
    child->parent_ = nullptr;
    child->exit();
  }
}

// --- family

void Node::addChild(Node* child, int z, int tag) {
  if (!ENG_CHECK(child, "no child to add")) return;
  for (const Node* node = this; node; node = node->parent_)
    if (!ENG_CHECK(node != child, "a node can't be its own descendant")) return;
  const Ref<Node> alive(child);
  if (child->parent_) {
    const Ref<Node> self(this);
    child->parent_->removeChild(child, false);
    // It may have changed the tree as it left, or gone elsewhere.
    if (!child->parent_) Node::addChild(child, z, tag);
    return;
  }
  child->tag_ = tag;
  child->parent_ = this;
  insert(child, z);
  if (running_) child->enter();
}

void Node::insert(Node* child, int z) {
  child->z_ = z;
  NodeList::Nodes& nodes = children_.edit();
  if (nodes.empty() || nodes.back()->z_ <= z) {
    nodes.emplace_back(child);
  } else {
    nodes.emplace(std::ranges::upper_bound(nodes, z, {}, &Node::getZOrder), child);
  }
}

void Node::erase(Node* child) {
  NodeList::Nodes& nodes = children_.edit();
  const auto last = std::find(nodes.rbegin(), nodes.rend(), child);  // what goes is mostly what came last
  nodes.erase(std::next(last).base());
}

void Node::removeChild(Node* child, bool cleanup) {
  if (!child || child->parent_ != this) return;
  const Ref<Node> alive(child);
  child->exit();
  if (child->parent_ != this) return;  // it moved on as it left
  if (cleanup) child->cleanup();
  child->parent_ = nullptr;
  erase(child);
}

void Node::removeAllChildren(bool cleanup) {
  const NodeList children = children_;
  for (size_t i = children.size(); i-- > 0;) removeChild(children[i], cleanup);
}

void Node::removeFromParent(bool cleanup) {
  if (parent_) parent_->removeChild(this, cleanup);
}

void Node::reorderChild(Node* child, int z) {
  if (!child || child->parent_ != this) return;
  const Ref<Node> alive(child);
  erase(child);
  insert(child, z);
}

void Node::setZOrder(int z) {
  if (parent_) {
    parent_->reorderChild(this, z);
  } else {
    z_ = z;
  }
}

Node* Node::getChildByTag(int tag) const {
  for (Node* child : children_)
    if (child->tag_ == tag) return child;
  return nullptr;
}

void Node::cleanup() {
  stopAllActions();
  unscheduleAll();
  const NodeList children = children_;
  for (Node* child : children) child->cleanup();
}

// --- place

void Node::setPosition(Vec2 position) {
  position_ = position;
  transformDirty_ = true;
}

void Node::setAnchorPoint(Vec2 anchor) {
  anchor_ = anchor;
  transformDirty_ = true;
}

void Node::setAnchorCountsForPosition(bool counts) {
  anchorCounts_ = counts;
  transformDirty_ = true;
}

void Node::setContentSize(Size size) {
  size_ = size;
  transformDirty_ = true;
}

void Node::setScale(float x, float y) {
  scaleX_ = x;
  scaleY_ = y;
  transformDirty_ = true;
}

void Node::setRotation(float degrees) {
  rotation_ = degrees;
  transformDirty_ = true;
}

void Node::setTurn(const Turn& turn) {
  const bool isFlat = std::fmod(turn.degrees, 360.f) == 0 && turn.distance == 1;
  turn_ = isFlat ? nullptr : std::make_unique<Turn>(turn);
}

Vec2 Node::getAnchorInPoints() const {
  const Size size = getContentSize();
  return {anchor_.x * size.width, anchor_.y * size.height};
}

const Transform& Node::getNodeToParentTransform() const {
  if (!transformDirty_) return transform_;
  transformDirty_ = false;
  const Vec2 anchor = getAnchorInPoints();
  float cos = 1, sin = 0;
  if (rotation_ != 0) {
    const float radians = -rotation_ * std::numbers::pi_v<float> / 180;
    cos = std::cos(radians);
    sin = std::sin(radians);
  }
  transform_ = {cos * scaleX_, sin * scaleX_, -sin * scaleY_, cos * scaleY_, 0, 0};
  const Vec2 origin = position_ - transform_(anchor) + (anchorCounts_ ? Vec2{} : anchor);
  transform_.tx = origin.x;
  transform_.ty = origin.y;
  return transform_;
}

Transform Node::getNodeToWorldTransform() const {
  Transform transform = getNodeToParentTransform();
  for (const Node* node = parent_; node; node = node->parent_)
    transform = node->getNodeToParentTransform() * transform;
  return transform;
}

Rect Node::getBoundingBox() const {
  return getNodeToParentTransform().bounds(Rect({}, getContentSize()));
}

Vec2 Node::convertToNodeSpace(Vec2 world) const {
  Transform toNode;
  // What is scaled to nothing has no points: the place is one that no rectangle holds.
  if (!getNodeToWorldTransform().invert(toNode)) return {-1e9f, -1e9f};
  return toNode(world);
}

Vec2 Node::convertToWorldSpace(Vec2 own) const {
  return getNodeToWorldTransform()(own);
}

Vec2 Node::convertToWorldSpaceAR(Vec2 own) const {
  return convertToWorldSpace(own + getAnchorInPoints());
}

bool Node::isDraggedAlong(const Touch* touch) const {
  if (!touch->hasMoved()) return false;
  const Node* view = parent_;
  while (view && !view->followsFinger()) view = view->parent_;
  return view;
}

bool Node::isShownAt(Vec2 world) const {
  if (!visible_) return false;
  for (const Node* node = parent_; node; node = node->parent_) {
    if (!node->visible_) return false;
    const auto clip = node->getClipRect();
    if (clip && !clip->contains(node->convertToNodeSpace(world))) return false;
  }
  return true;
}

bool Node::isTouchableAt(Vec2 world) const {
  return Rect({}, getContentSize()).contains(convertToNodeSpace(world)) && isShownAt(world);
}

// --- life on the scene

void Node::enter() {
  if (leaving_) return;
  static uint64_t last = 0;
  enterOrder_ = ++last;
  const bool isChild = parent_;
  onEnter();
  if (!isChild) return;
  if (!parent_ || !parent_->running_) {
    exit();  // it was taken off on the way in
  } else if (running_ && !treeEntered_ && parent_->treeEntered_) {
    onEnterTransitionDidFinish();  // else the end of its parent's entering tells it too
  }
}

void Node::exit() {
  if (!running_ || leaving_) return;  // it may remove itself on the way out
  const Node* const former = parent_;
  leaving_ = true;
  onExit();
  leaving_ = false;
  if (parent_ && parent_ != former && parent_->running_) enter();  // it moved on as it left
}

void Node::onEnter() {
  running_ = true;
  Scheduler::shared()->resume(this);
  ActionManager::shared()->resume(this);
  const NodeList children = children_;
  for (Node* child : children)
    if (running_ && child->parent_ == this && !child->running_) child->enter();
}

void Node::onEnterTransitionDidFinish() {
  treeEntered_ = true;
  const NodeList children = children_;
  for (Node* child : children)
    if (child->parent_ == this && child->running_ && !child->treeEntered_)
      child->onEnterTransitionDidFinish();
}

void Node::onExit() {
  running_ = treeEntered_ = false;
  Scheduler::shared()->pause(this);
  ActionManager::shared()->pause(this);
  const NodeList children = children_;
  for (Node* child : children)
    if (child->parent_ == this) child->exit();
}

// --- time

Action* Node::runAction(Action* action) {
  if (ENG_CHECK(action, "no action to run")) ActionManager::shared()->run(this, action, !running_);
  return action;
}

void Node::stopActionByTag(int tag) {
  ActionManager::shared()->stopByTag(this, tag);
}

void Node::stopAllActions() {
  ActionManager::shared()->stopAll(this);
}

Action* Node::getActionByTag(int tag) const {
  return ActionManager::shared()->find(this, tag);
}

void Node::schedule(TimerHandler handler, float interval, int times, float delay) {
  const bool waits = !running_ && handler.target() == this;
  Scheduler::shared()->schedule(std::move(handler), interval, times, delay, waits);
}

void Node::unschedule(const TimerHandler& handler) {
  Scheduler::shared()->unschedule(handler);
}

void Node::scheduleUpdate() {
  Scheduler::shared()->scheduleUpdate(this, !running_);
}

void Node::unscheduleUpdate() {
  Scheduler::shared()->unscheduleUpdate(this);
}

void Node::unscheduleAll() {
  Scheduler::shared()->unscheduleAll(this);
}

// --- drawing

void Node::visit(Renderer& renderer, const Transform& parent, float parentOpacity) {
  if (!visible_) return;
  const Transform toWorld = parent * getNodeToParentTransform();
  const float opacity = parentOpacity * float(opacity_) / 255;
  if (turn_) renderer.pushTurn(*turn_, toWorld(getAnchorInPoints()));
  const auto clip = getClipRect();
  if (clip) renderer.pushClip(toWorld.bounds(*clip));

  const NodeList children = children_;
  const float childOpacity = opacityReachesChildren_ ? opacity : parentOpacity;
  auto child = children.begin();
  for (; child != children.end() && (*child)->z_ < 0; ++child)
    (*child)->visit(renderer, toWorld, childOpacity);
  draw(renderer, toWorld, opacity);
  for (; child != children.end(); ++child) (*child)->visit(renderer, toWorld, childOpacity);

  if (clip) renderer.popClip();
  if (turn_) renderer.popTurn();
}

}  // namespace eng
