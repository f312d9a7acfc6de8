#pragma once

#include "GameClass/SubModule/AllianceModule/AllianceRecords.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// An alliance that the player may apply to.
class AllianceInfoLayer : public WindowLayer {
 public:
  ENG_CREATE(AllianceInfoLayer)
  bool init(const AllianceBasicInfo& alliance);
};
