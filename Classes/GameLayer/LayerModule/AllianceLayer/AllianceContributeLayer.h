#pragma once

#include "GameLayer/GeneralLayer/Slider.h"
#include "engine/text/Label.h"
#include "engine/ui/MenuItem.h"

/// Where a member gives gold to his alliance, for contribution points.
class AllianceContributeLayer : public eng::Node {
 public:
  ENG_CREATE(AllianceContributeLayer)
  bool init() override;

 private:
  void show();
  void contribute();
  /// That the slider stands for.
  int getPoints() const { return int(slider_->getValue()) / step_; }

  int step_ = 1;  // the gold for one point
  eng::Ref<Slider> slider_;
  eng::Ref<eng::Label> points_, cost_;
  eng::Ref<eng::MenuItem> button_;
};
