#pragma once

#include "engine/scene/Layer.h"

/// The city.
class ObliqueMap : public eng::Layer {
 public:
  static constexpr int kTag = 66;

  ENG_CREATE(ObliqueMap)
  bool init() override;
  /// Its scale, anchor and position are what the player sees of the city.
  eng::Node* getMainMap() const { return mainMap_; }

 private:
  eng::Ref<eng::Node> mainMap_;
};
