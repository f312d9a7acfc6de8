#pragma once

#include "engine/scene/Node.h"

/// A prize in a window: the picture of a resource, goods or equipment, and how many. A tap tells more of it.
class PrizeCell : public eng::Node {
 public:
  static constexpr eng::Size kSize{79, 50};

  static PrizeCell* create(int id, int count) { return eng::create<PrizeCell>(id, count); }
  bool init(int id, int count);
};

/// Tells what this resource, goods or equipment is, in the place of an earlier tip. The tip goes with the
/// list or window in which the node is.
void ShowPrizeTip(int id, eng::Node* node);
