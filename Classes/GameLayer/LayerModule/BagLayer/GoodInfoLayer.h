#pragma once

#include "engine/scene/Layer.h"
#include "engine/text/Label.h"
#include "engine/ui/ControlButton.h"

/// Tells about the goods that are chosen in the bag, and uses them or throws them away.
class GoodInfoLayer : public eng::Layer {
 public:
  ENG_CREATE(GoodInfoLayer)
  bool init() override;

  void setGoodID(int id);
  void clearContent();

 private:
  void use();
  void discard();

  int id_ = 0;
  eng::Ref<eng::Label> name_, description_, hint_;
  eng::Ref<eng::ControlButton> useButton_, discardButton_;
};
