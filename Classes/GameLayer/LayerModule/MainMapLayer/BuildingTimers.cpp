#include "GameLayer/LayerModule/MainMapLayer/BuildingTimers.h"

#include <algorithm>

#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"

using namespace eng;

bool BuildingTimers::isBuildBuilding(int serial) {
  const TimeStruct* work = playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeBuilding, 0, serial);
  return work && work->seconds > 0;
}

BuildingTimers::Work BuildingTimers::createWork() const {
  Work work{createMovingSprite("animate_smoke_0", 1, 5, 0.2f, true),
            createMovingSprite("animate_hmmer_0", 1, 4, 0.2f, true),
            ProgressBarLayer::create(Size{70, 23}, 0, 1, 0), BitmapLabel::create("", "font_chn_20.fnt")};
  work.smoke->setScale(0.8f);
  work.hammer->setScale(0.8f);
  work.bar->setAnchorCountsForPosition(true);
  TileMap* map = map_.getMainMap();
  for (Node* node : work.nodes()) map->addChild(node);
  return work;
}

void BuildingTimers::refreshBuildingAnimateAndPressBar() {
  auto* city = playerData<PlayerSceneData>();
  for (const TimeStruct& timer : city->getMapTimeList()) {
    const MapBuilding* building = map_.getOgeLayer()->getDicFromObjects(timer.serial);
    if (timer.type != TimeBuilding || !building) continue;
    const bool isNew = !works_.contains(timer.serial);
    if (isNew) works_[timer.serial] = createWork();
    const Work& work = works_[timer.serial];
    const int total = GetBuildSeconds({timer.id, timer.level + 1});
    const int left = std::max(timer.seconds, 0);
    work.bar->updateProgress(std::clamp(total - left, 0, total), total, 0);
    work.time->setVisible(left > 0);
    work.time->setString(converSecondsToString(left));
    updateBuildingAnimatePosAndPressBar(*building);
    if (isNew && building == map_.touch().getSelected()) map_.updateBuildLabelPos(*building);
  }
}

void BuildingTimers::removeBuildingAnimateAndPressBar(int serial) {
  const auto found = works_.find(serial);
  if (found == works_.end()) return;
  const Work work = std::move(found->second);
  works_.erase(found);
  for (Node* node :
       {Ref<Node>(work.smoke), Ref<Node>(work.hammer), Ref<Node>(work.bar), Ref<Node>(work.time)})
    node->removeFromParent();
}

void BuildingTimers::updateBuildingAnimatePosAndPressBar(const MapBuilding& building) {
  const auto work = works_.find(building.serial);
  if (work == works_.end()) return;
  const Vec2 top = map_.getPositionForAnchorPoint(building, building.info.anchorHeight);
  const Vec2 middle = building.type == BuildingType::Wall
                          ? top - Vec2{0, 30}
                          : map_.getPositionForAnchorPoint(building, building.info.anchorHeight / 2);
  work->second.smoke->setPosition(middle);
  work->second.hammer->setPosition(middle);
  work->second.bar->setPosition(top);
  work->second.time->setPosition(top - Vec2{0, 2});
  // People work before their building and behind those before it.
  const int z = building.sprite->getZOrder();
  work->second.smoke->setZOrder(z);
  work->second.hammer->setZOrder(z);
  const int raised = std::max(z - 990, 0);  // over a building that is dragged
  work->second.bar->setZOrder(996 + raised);
  work->second.time->setZOrder(997 + raised);
}

void BuildingTimers::updateBuildImage(int serial) {
  removeBuildingAnimateAndPressBar(serial);
  MapBuilding* building = map_.getOgeLayer()->getDicFromObjects(serial);
  const BuildStruct* now = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial);
  if (!building || !now) return;
  const bool hasNewLook = map_.getOgeLayer()->setLevel(*building, now->level);
  if (hasNewLook && building->type == BuildingType::Wall) createAnimateForCityWall();
  if (building == map_.touch().getSelected()) map_.updateBuildLabelPos(*building);
  if (map_.popMenu().isOpenFor(serial)) map_.createBtnList(serial);
}

void BuildingTimers::createAnimateForCityWall() {
  struct Torches {
    int fromLevel;
    Vec2 places[4];
  };
  static constexpr Torches kTorches[] = {{3, {{364, 247}, {550, 155}, {742, 149}, {928, 243}}},
                                         {8, {{313, 270}, {527, 164}, {752, 154}, {968, 264}}},
                                         {13, {{350, 261}, {574, 151}, {723, 150}, {946, 264}}},
                                         {18, {{302, 289}, {564, 157}, {723, 153}, {986, 284}}},
                                         {19, {}}};
  for (Ref<Sprite>& torch : torches_)
    if (torch) std::exchange(torch, nullptr)->removeFromParent();
  const int level = playerData<PlayerSceneData>()->GetBuildLevel(BuildingType::Wall);
  const int row = int(std::ranges::upper_bound(kTorches, level, {}, &Torches::fromLevel) - kTorches) - 1;
  if (row < 0 || row == std::size(kTorches) - 1) return;
  for (size_t i = 0; i < torches_.size(); ++i) {
    torches_[i] = createMovingSprite("animate_fire_" + std::to_string(row) + "_", 0, 4, 0.1f);
    torches_[i]->setPosition(kTorches[row].places[i]);
    map_.getMainMap()->addChild(torches_[i], 1002);
  }
}
