#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

namespace eng {

class Node;

/// One finger, from its touch-down to its end.
class Touch : public Object {
 public:
  /// The lowest number that no other finger had at touch-down, from 0.
  int getId() const { return id_; }
  Vec2 getLocation() const { return location_; }
  Vec2 getPreviousLocation() const { return previous_; }
  Vec2 getStartLocation() const { return start_; }

 private:
  friend class TouchDispatcher;
  int id_ = 0;
  Vec2 location_, previous_, start_;
  std::vector<Weak<Node>> claimers_;  // in the order of delivery
  bool swallowed_ = false;
};

/// What the touch handlers of a node get along with the touch.
struct TouchEvent {
  enum Phase { Began, Moved, Ended, Cancelled } phase;
};

}  // namespace eng
