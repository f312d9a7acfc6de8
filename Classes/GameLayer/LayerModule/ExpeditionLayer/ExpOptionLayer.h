#pragma once

#include <array>

#include "GameLayer/GeneralLayer/SelectedButton.h"
#include "GameLayer/LayerModule/BarracksLayer/TroopPicker.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionPage.h"

/// The next army: its purpose, its target and its soldiers.
class ExpOptionLayer : public eng::Node, public ExpeditionPage {
 public:
  ENG_CREATE(ExpOptionLayer)
  bool init() override;
  void refresh() override;

 private:
  void addPurposes();
  void choosePurpose(int purpose);
  void chooseTarget();
  void troopsChanged();
  void march();

  std::array<eng::Ref<SelectedButton>, 3> purposes_;
  eng::Ref<LabelTTFAutoResize> target_, command_, marches_, distance_, time_;
  eng::Ref<eng::MenuItem> march_;
  eng::Ref<TroopPicker> picker_;
};
