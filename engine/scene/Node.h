#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Geometry.h"
#include "engine/base/Scheduler.h"
#include "engine/touch/Touch.h"

namespace eng {

class Action;
class Node;
class Renderer;
struct Turn;

/// Gives a class its `create(...)`, which takes what its `init` takes.
#define ENG_CREATE(Class)                                     \
  template <class... Args>                                    \
  static Class* create(Args&&... args) {                      \
    return ::eng::create<Class>(std::forward<Args>(args)...); \
  }

/// The children of a node as they were when it was asked: safe to go through while they come and go.
class NodeList {
 public:
  using Nodes = std::vector<Ref<Node>>;
  Nodes::const_iterator begin() const { return get().begin(); }
  Nodes::const_iterator end() const { return get().end(); }
  size_t size() const { return get().size(); }
  bool empty() const { return get().empty(); }
  Node* operator[](size_t i) const { return get()[i]; }
  Node* front() const { return get().front(); }
  Node* back() const { return get().back(); }

 private:
  friend class Node;
  const Nodes& get() const {
    static const Nodes none;
    return nodes_ ? *nodes_ : none;
  }
  /// To change the list without changing it for those who hold it.
  Nodes& edit();
  std::shared_ptr<Nodes> nodes_;
};

/// A place in the scene: everything that is drawn or touched is one.
class Node : public Object {
 public:
  static constexpr int kNoTag = -1;

  ENG_CREATE(Node)
  Node();
  ~Node() override;
  virtual bool init() { return true; }

  // --- family. A parent owns its children; adding a node that has a parent moves it.
  void addChild(Node* child) { addChild(child, child ? child->z_ : 0); }
  void addChild(Node* child, int z) { addChild(child, z, child ? child->tag_ : kNoTag); }
  virtual void addChild(Node* child, int z, int tag);
  /// Clean-up ends the actions and timers of the removed node and of all below it.
  virtual void removeChild(Node* child, bool cleanup = true);
  void removeChildByTag(int tag, bool cleanup = true) { removeChild(getChildByTag(tag), cleanup); }
  void removeAllChildren(bool cleanup = true);
  void removeFromParent(bool cleanup = true);
  void reorderChild(Node* child, int z);
  void setZOrder(int z);
  int getZOrder() const { return z_; }
  Node* getParent() const { return parent_; }
  /// In drawing order: by z, then by the order of adding.
  NodeList getChildren() const { return children_; }
  /// The first direct child with this tag.
  Node* getChildByTag(int tag) const;
  template <class T>
  T* getChildByTag(int tag) const {
    return dynamic_cast<T*>(getChildByTag(tag));
  }
  void setTag(int tag) { tag_ = tag; }
  int getTag() const { return tag_; }
  /// Scene files give their nodes the name of the member they are bound to.
  void setName(std::string name) { name_ = std::move(name); }
  const std::string& getName() const { return name_; }
  void cleanup();

  // --- place
  void setPosition(Vec2 position);
  void setPosition(float x, float y) { setPosition(Vec2{x, y}); }
  void setPositionX(float x) { setPosition(x, position_.y); }
  void setPositionY(float y) { setPosition(position_.x, y); }
  Vec2 getPosition() const { return position_; }
  float getPositionX() const { return position_.x; }
  float getPositionY() const { return position_.y; }
  /// A fraction of the content size: what the position places and what scaling and turning leave where it is.
  void setAnchorPoint(Vec2 anchor);
  void setAnchorPoint(float x, float y) { setAnchorPoint(Vec2{x, y}); }
  Vec2 getAnchorPoint() const { return anchor_; }
  /// False: the position places the lower-left corner; scaling and turning still go about the anchor.
  void setAnchorCountsForPosition(bool counts);
  virtual void setContentSize(Size size);
  virtual Size getContentSize() const { return size_; }
  void setScale(float scale) { setScale(scale, scale); }
  virtual void setScale(float x, float y);
  void setScaleX(float x) { setScale(x, scaleY_); }
  void setScaleY(float y) { setScale(scaleX_, y); }
  float getScale() const { return scaleX_; }
  float getScaleX() const { return scaleX_; }
  float getScaleY() const { return scaleY_; }
  /// Degrees, clockwise.
  void setRotation(float degrees);
  float getRotation() const { return rotation_; }
  /// A turn in space about the anchor point; it changes only what is drawn.
  void setTurn(const Turn& turn);
  virtual void setVisible(bool visible) { visible_ = visible; }
  bool isVisible() const { return visible_; }

  /// The rectangle around the node, in its parent's points.
  Rect getBoundingBox() const;
  /// Own points to the parent's, and to the window's.
  const Transform& getNodeToParentTransform() const;
  Transform getNodeToWorldTransform() const;
  Vec2 convertToNodeSpace(Vec2 world) const;
  Vec2 convertToWorldSpace(Vec2 own) const;
  /// Counted from the anchor point.
  Vec2 convertToWorldSpaceAR(Vec2 own) const;

  // --- look. Colour never passes to children; opacity does where the kind of node says so.
  virtual void setColor(Color color) { color_ = color; }
  Color getColor() const { return color_; }
  virtual void setOpacity(uint8_t opacity) { opacity_ = opacity; }
  uint8_t getOpacity() const { return opacity_; }
  virtual void setIsOpacityModifyRGB(bool modifies) { opacityModifiesRGB_ = modifies; }
  bool getIsOpacityModifyRGB() const { return opacityModifiesRGB_; }

  // --- life on the scene
  virtual void onEnter();
  virtual void onEnterTransitionDidFinish();
  virtual void onExit();
  bool isRunning() const { return running_; }

  // --- time. Actions and timers wait while the node is not on the scene.
  Action* runAction(Action* action);
  void stopActionByTag(int tag);
  void stopAllActions();
  Action* getActionByTag(int tag) const;
  void schedule(TimerHandler handler, float interval = 0, int times = Scheduler::kForever, float delay = -1);
  void scheduleOnce(TimerHandler handler, float delay) { schedule(std::move(handler), 0, 1, delay); }
  void unschedule(const TimerHandler& handler);
  void scheduleUpdate();
  void unscheduleUpdate();
  void unscheduleAll();

  // --- touch; see TouchDispatcher
  virtual bool onTouchBegan(Touch* touch, TouchEvent* event) { return false; }
  virtual void onTouchMoved(Touch* touch, TouchEvent* event) {}
  virtual void onTouchEnded(Touch* touch, TouchEvent* event) {}
  virtual void onTouchCancelled(Touch* touch, TouchEvent* event) {}
  virtual void onTouchesBegan(const std::vector<Touch*>& touches, TouchEvent* event) {}
  virtual void onTouchesMoved(const std::vector<Touch*>& touches, TouchEvent* event) {}
  virtual void onTouchesEnded(const std::vector<Touch*>& touches, TouchEvent* event) {}
  virtual void onTouchesCancelled(const std::vector<Touch*>& touches, TouchEvent* event) {}
  /// Whether a player can touch the node at this place of the window: the node and its ancestors are visible,
  /// none that clips hides the point, and the point lies inside the node's content.
  bool isTouchableAt(Vec2 world) const;
  /// The same without the last condition.
  bool isShownAt(Vec2 world) const;
  /// Whether what lies in it moves with the finger. Such a view hears the touches on all that it holds.
  virtual bool followsFinger() const { return false; }
  /// Whether the touch drags the view in which the node lies: then its end presses nothing.
  bool isDraggedAlong(const Touch* touch) const;

  // --- drawing
  /// Draws the node and all below it; `parent` leads from the parent's points to the window's.
  virtual void visit(Renderer& renderer, const Transform& parent, float parentOpacity);
  /// Draws the node's own picture. `opacity` holds the node's own and what passed down, 0 to 1.
  virtual void draw(Renderer& renderer, const Transform& toWorld, float opacity) {}
  /// Where it gives a rectangle (in own points), everything below the node is drawn and touched only inside
  /// it.
  virtual std::optional<Rect> getClipRect() const { return std::nullopt; }
  /// Changes with each entering; later ones lie on top for touches.
  uint64_t getEnterOrder() const { return enterOrder_; }

 protected:
  /// For kinds whose opacity reaches their children.
  void setOpacityReachesChildren(bool reaches) { opacityReachesChildren_ = reaches; }
  bool doesOpacityReachChildren() const { return opacityReachesChildren_; }

 private:
  friend class Director;
  void enter();
  void exit();
  void insert(Node* child, int z);
  void erase(Node* child);
  Vec2 getAnchorInPoints() const;

  Node* parent_ = nullptr;  // cleared by the parent
  NodeList children_;
  uint64_t enterOrder_ = 0;
  int z_ = 0, tag_ = kNoTag;
  std::string name_;

  Vec2 position_, anchor_;
  Size size_;
  float scaleX_ = 1, scaleY_ = 1, rotation_ = 0;
  mutable Transform transform_;
  mutable bool transformDirty_ = true;
  std::unique_ptr<Turn> turn_;
  bool anchorCounts_ = true, visible_ = true, running_ = false, opacityModifiesRGB_ = true;
  bool opacityReachesChildren_ = false, treeEntered_ = false, leaving_ = false;
  Color color_;
  uint8_t opacity_ = 255;
};

}  // namespace eng
