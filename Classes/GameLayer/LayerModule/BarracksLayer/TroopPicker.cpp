#include "GameLayer/LayerModule/BarracksLayer/TroopPicker.h"

#include <algorithm>

#include "GameClass/DefineModule/Property.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"

using namespace eng;

static constexpr float kRowHeight = 50;

bool TroopPicker::init(Size size, Callback<> changed) {
  if (!ScrollView::init(size)) return false;
  changed_ = std::move(changed);
  setDirection(ScrollDirection::Vertical);
  getContainer()->setContentSize({size.width, kRowHeight * 6});
  setContentOffset({0, size.height - kRowHeight * 6});
  for (int i = 0; i < 6; ++i) addRow(i);
  return true;
}

void TroopPicker::addRow(int index) {
  Node* list = getContainer();
  const float y = kRowHeight * (5.5f - float(index));
  const int soldier = Property::FirstSoldier + index;
  parts::sprite(list, GetSoldierFrame(soldier), {20, y}, 0.4f);
  Row& row = rows_[index];
  row.picker = CountPicker::create(190, 10, call(this, [this, index] { this->changed(index); }));
  row.picker->setPosition(173, y);
  list->addChild(row.picker);
  // Beside the slider, whose sword would cover them.
  row.name = parts::text(list, "", {308, y + 9}, 11, parts::kLeft);
  row.count = parts::title(list, "", "font_brown_20.fnt", {308, y - 9}, parts::kLeft);
  parts::title(list, std::to_string(ArmyRules::weight(soldier)), "font_brown_20.fnt", {378, y - 9},
               parts::kRight);
  parts::sprite(list, "item_carrying.png", {386, y - 9}, 0.5f);
}

void TroopPicker::setTroops(const ArmyRules::Troops& available, int limit) {
  limit_ = limit;
  const ArmyRules::ByClass counts = ArmyRules::byClass(available);
  for (size_t i = 0; i < rows_.size(); ++i) {
    rows_[i].picker->setMaximum(counts[i]);
    rows_[i].name->setString(GetGoodsName(Property::FirstSoldier + int(i)) + ":" + std::to_string(counts[i]));
    refresh(rows_[i]);
  }
}

void TroopPicker::choose(const ArmyRules::Troops& troops) {
  const ArmyRules::ByClass counts = ArmyRules::byClass(troops);
  for (size_t i = 0; i < rows_.size(); ++i) {
    rows_[i].picker->setValue(counts[i]);
    refresh(rows_[i]);
  }
}

ArmyRules::Troops TroopPicker::getChosen() const {
  ArmyRules::Troops troops;
  for (size_t i = 0; i < rows_.size(); ++i)
    troops[Property::FirstSoldier + int(i)] = rows_[i].picker->getValue();
  return troops;
}

void TroopPicker::changed(int index) {
  const int weight = ArmyRules::weight(Property::FirstSoldier + index);
  CountPicker* picker = rows_[index].picker;
  const int room = limit_ - ArmyRules::weight(getChosen()) + picker->getValue() * weight;
  picker->setValue(std::min(picker->getValue(), std::max(room, 0) / weight));
  refresh(rows_[index]);
  if (picker->getMaximum() == 0) rows_[index].count->setColor(colors::red);  // there are none to choose
  changed_();
}

void TroopPicker::refresh(const Row& row) {
  const int count = row.picker->getValue(), maximum = row.picker->getMaximum();
  row.count->setString(std::to_string(count) + "/" + std::to_string(maximum));
  row.count->setColor(count > 0 && count == maximum ? colors::red : colors::white);
}
