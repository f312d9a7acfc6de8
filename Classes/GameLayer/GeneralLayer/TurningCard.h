#pragma once

#include "engine/scene/Node.h"

/// A card of a scene file that shows its node "front" or, turned over, its node "back". The back is mirrored
/// in the file (`scale="-1 1"`), because the card itself turns. The derived class binds both:
///
///     member("front", &ShopCard::front_), member("back", &ShopCard::back_),
class TurningCard : public eng::Node {
 public:
  bool isTurned() const { return turned_; }

 protected:
  void turn();

  eng::Ref<eng::Node> front_, back_;

 private:
  bool turned_ = false;
};
