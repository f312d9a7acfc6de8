#pragma once

#include <array>

#include "GameClass/Rules/ArmyRules.h"
#include "GameLayer/GeneralLayer/CountPicker.h"
#include "GameLayer/GeneralLayer/LabelTTFAutoResize.h"
#include "engine/text/BitmapLabel.h"
#include "engine/ui/ScrollView.h"

/// A list in which the player chooses soldiers of each class, as long as their recruits stay within a limit.
class TroopPicker : public eng::ScrollView {
 public:
  /// `changed` runs after each choice of the player.
  static TroopPicker* create(eng::Size size, eng::Callback<> changed) {
    return eng::create<TroopPicker>(size, std::move(changed));
  }
  bool init(eng::Size size, eng::Callback<> changed);

  /// What is chosen already stays, as far as there is that much.
  void setTroops(const ArmyRules::Troops& available, int limit);
  void choose(const ArmyRules::Troops& troops);
  /// All classes, also those of which there are none.
  ArmyRules::Troops getChosen() const;
  eng::MenuItem* getPlusButton(int row) const { return rows_[row].picker->getPlusButton(); }

 private:
  struct Row {
    eng::Ref<CountPicker> picker;
    eng::Ref<eng::BitmapLabel> count;
    eng::Ref<LabelTTFAutoResize> name;
  };
  void addRow(int index);
  void changed(int index);
  void refresh(const Row& row);

  std::array<Row, 6> rows_;
  int limit_ = 0;
  eng::Callback<> changed_;
};
