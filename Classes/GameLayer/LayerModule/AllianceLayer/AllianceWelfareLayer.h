#pragma once

#include "GameClass/LocalDataModule/AllianceData/LocalAllianceData.h"
#include "GameClass/SubModule/AllianceModule/AllianceRecords.h"
#include "engine/text/Label.h"
#include "engine/ui/MenuItem.h"

/// What the alliance gives its members: more production, and gold and goods once a day.
class AllianceWelfareLayer : public eng::Node {
 public:
  ENG_CREATE(AllianceWelfareLayer)
  bool init() override;

 private:
  void showLevel(int level);
  void show();
  void take();

  ALevelDataStr level_;
  AMemberState state_;
  eng::Ref<eng::Node> gifts_;
  eng::Ref<eng::Label> goldBonus_, magickaBonus_, points_, caption_, time_;
  eng::Ref<eng::MenuItem> button_;
};
