/*
 * Lets the player set how many soldiers of each class guard the wall, and shows the allies on a
 * second tab. The first follow in createGarrison reads army, wall and limit together and merges
 * them into the picker. shown_ holds the wall's counts from the last merge, by which the player's
 * own changes are told apart. refresh shows the chosen weight against the limit, and commit sends
 * the choice.
 */
#include "GameLayer/LayerModule/BarracksLayer/CityWallGarrisonLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BarracksLayer/AlliedArmies.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "LocalizedString.h"

using namespace eng;

// Each class gets an entry, even with a count of 0, so the lookup with at() during the merge finds
// every soldier class.
static ArmyRules::Troops onWall() {
  ArmyRules::Troops troops;
  for (int soldier = Property::FirstSoldier; soldier <= Property::LastSoldier; ++soldier)
    troops[soldier] = playerData<MilitaryAffairsManager>()->GetArmsCountByClass(soldier, ArmsOnWall);
  return troops;
}

bool CityWallGarrisonLayer::init(int serial) {
  if (!WindowLayer::init(LocalizedString("哨塔", "CityWallGarrisonLayer-哨塔界面标题"))) return false;
  serial_ = serial;
  getFrame()->leaveRoomForTabs();
  // The page has to exist before the tabs, because the first tab hands out garrison_.
  createGarrison();
  addTabs({{LocalizedString("驻军", "CityWallGarrisonLayer－－驻军"), [this] { return garrison_.get(); }},
           {LocalizedString("盟军", "CityWallGarrisonLayer－－盟军"),
            [] { return static_cast<Node*>(AlliedArmies::create()); }}},
          {22, 250}, {0, 0});
  return true;
}

void CityWallGarrisonLayer::createGarrison() {
  garrison_ = Node::create();
  Node* page = garrison_;
  parts::panel(page, {217, 120.5f}, {400, 205});
  parts::text(page, LocalizedString("驻军上限:", "CityWallGarrisonLayer－－城墙守备驻军上限标签"), {28, 234},
              12, parts::kLeft);
  total_ = parts::title(page, "", "font_brown_20.fnt", {90, 234}, parts::kLeft);
  Menu* menu = Menu::create();
  page->addChild(menu, 1);
  parts::button(menu, "btn_small_null", {362, 236}, call(this, &CityWallGarrisonLayer::commit),
                LocalizedString("确定", "CityWallGarrisonLayer-城墙防御配兵确定按钮"), 14);

  picker_ = TroopPicker::create({396, 188}, call(this, &CityWallGarrisonLayer::refresh));
  picker_->setPosition(20, 26);
  page->addChild(picker_);
  const auto read = [this] {
    // Without a building of this serial the limit is 0.
    const BuildStruct* tower = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial_);
    const int limit = tower ? localData<LocalBuildData>()->GetSingleProperty({tower->type, tower->level},
                                                                             Property::GarrisonLimit)
                            : 0;
    return std::tuple(playerData<MilitaryAffairsManager>()->getArmyList(), onWall(), limit);
  };
  follow(this, read, [this](const auto& now) {
    const auto& [all, onWall, limit] = now;
    // What the player hasn't changed follows the wall.
    ArmyRules::Troops chosen = picker_->getChosen();
    // A count equal to the last shown one is untouched and takes the new value. If the wall goes
    // from 10 to 8, a choice of 10 becomes 8, but a choice of 15 stays. A class missing from
    // shown_ counts as 0 there.
    for (auto& [soldier, count] : chosen)
      if (count == shown_[soldier]) count = onWall.at(soldier);
    // Replaced after the loop, which still compares with the old counts.
    shown_ = onWall;
    limit_ = limit;
    // The picker learns the new troops and limit first, as the choice is made within them.
    picker_->setTroops(all, limit);
    picker_->choose(chosen);
    refresh();
  });
}

void CityWallGarrisonLayer::refresh() {
  const int weight = ArmyRules::weight(picker_->getChosen());
  total_->setString(std::to_string(weight) + "/" + std::to_string(limit_));
  // Red means that the limit is reached or passed: 100/100 is red and 99/100 is white. With
  // nothing chosen it stays white, even at 0/0.
  total_->setColor(weight > 0 && weight >= limit_ ? colors::red : colors::white);
}

void CityWallGarrisonLayer::commit() {
  playWAV("Sound/btn_click.wav");
  // Compares with the wall as it is now, not with shown_, and sends nothing if the choice would
  // change nothing.
  if (picker_->getChosen() != onWall()) return netModule<BarbackNetModule>()->Garrison(picker_->getChosen());
  AlertTell(LocalizedString("城防驻军未改变", "CityWallGarrisonView城防驻军未改变"));
}

void CityWallGarrisonLayer::close() {
  // serial_ is read before the window closes, since closing can free it.
  ReopenBuildingMenu(serial_);
  TabWindow::close();
}
