#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

namespace eng {

struct TouchHandler;

/// One finger, from its touch-down to its end.
class Touch : public Object {
 public:
  ~Touch() override;
  /// The lowest number that no other finger had at touch-down, from 0.
  int getId() const { return id_; }
  Vec2 getLocation() const { return location_; }
  /// Before the event that is being delivered.
  Vec2 getPreviousLocation() const { return previous_; }
  Vec2 getStartLocation() const { return start_; }
  /// It went more than 5 points from its start, whether or not it came back: a drag, no tap.
  bool hasMoved() const { return moved_; }

 private:
  friend class TouchDispatcher;
  Touch(int64_t finger, int id, Vec2 location);
  void moveTo(Vec2 location);
  void growOld() { isRecent_ = false; }

  const int64_t finger_;
  const int id_;
  Vec2 location_, previous_;
  const Vec2 start_;
  std::vector<Ref<TouchHandler>> claimers_;  // in the order of delivery
  bool moved_ = false, ended_ = false;
  bool isRecent_ = true;  // until a moment after its end
};

/// What the touch handlers of a node get along with the touch.
struct TouchEvent {
  enum Phase { Began, Moved, Ended, Cancelled } phase;
};

}  // namespace eng
