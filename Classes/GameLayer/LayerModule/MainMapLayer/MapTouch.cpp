#include "GameLayer/LayerModule/MainMapLayer/MapTouch.h"

#include <algorithm>
#include <cmath>

#include "GameFunction.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "engine/action/Action.h"

using namespace eng;
using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

// Actions of the map.
static constexpr int kBounce = 1, kFling = 4;

static float length(Vec2 distance) {
  return distanceBetweenTwoPoints({}, distance);
}

void MapTouch::began(Touch* touch) {
  map_.removeBtnList();
  map_.getMainMap()->stopActionByTag(kFling);
  touches_.push_back(touch);
  panning_ = false;
  const MapBuilding* hit = selectedObjectForLocation(touch->getLocation());
  if (touches_.size() == 1 && hit && hit->serial == currentBuilding()) {
    startDrag(*hit, touch->getLocation());
  } else {
    endDrag(false);
    unSelectedSprite();
  }
}

void MapTouch::moved(Touch* touch) {
  if (drag_) {
    dragTo(touch->getLocation());
    return;
  }
  const Vec2 distance = touch->getLocation() - touch->getPreviousLocation();
  if (panning_) {
    lastPanDelta_ = distance;
    lastMoveTime_ = Clock::now();
  }
  zoom();
  if (length(distance) > 2) {
    panning_ = true;
    unSelectedSprite();
  }
  map_.getMainMap()->setPosition(map_.getMainMap()->getPosition() + distance);
}

void MapTouch::ended(Touch* touch) {
  const bool hasCollected = std::exchange(skipsTouchEnd_, false);
  if (drag_) {
    dragTo(touch->getLocation());
    endDrag(true);
    unSelectedSprite();
  } else if (touches_.size() == 1 && panning_) {
    fling();
  } else if (touches_.size() == 1 && !hasCollected) {
    MapBuilding* building = selectedObjectForLocation(touch->getLocation());
    if (building && building == selectedObjectForLocation(touch->getStartLocation())) tap(*building);
  }
  forget(touch);
}

void MapTouch::cancelled(Touch* touch) {
  endDrag(false);
  unSelectedSprite();
  forget(touch);
}

void MapTouch::forget(Touch* touch) {
  std::erase(touches_, touch);
  lastPanDelta_ = {};  // what two fingers did flings nothing
  TileMap* map = map_.getMainMap();
  if (!touches_.empty() || map->getScale() <= kBounceScale) return;
  map->stopActionByTag(kBounce);
  map->runAction(easeExponentialOut(scaleTo(0.5f, kBounceScale)))->setTag(kBounce);
}

int MapTouch::currentBuilding() const {
  return map_.getIsBuildingTempExist() ? TMXObjectGroupExtend::kNewBuilding : selected_;
}

MapBuilding* MapTouch::getSelected() const {
  return map_.getOgeLayer()->getDicFromObjects(selected_);
}

MapBuilding* MapTouch::selectedObjectForLocation(Vec2 place) const {
  TMXObjectGroupExtend* buildings = map_.getOgeLayer();
  const Tile tile = map_.tilePosFromLocation(place);
  MapBuilding* placed = buildings->getDicFromObjects(TMXObjectGroupExtend::kNewBuilding);
  if (placed) return placed->covers(tile) ? placed : nullptr;
  return buildings->getBuildingAt(tile);
}

void MapTouch::zoom() {
  if (touches_.size() < 2) return;
  const Touch &a = *touches_[0], &b = *touches_[1];
  const float change = distanceBetweenTwoPoints(a.getLocation(), b.getLocation()) -
                       distanceBetweenTwoPoints(a.getPreviousLocation(), b.getPreviousLocation());
  TileMap* map = map_.getMainMap();
  if (std::abs(change) <= kPinchThreshold || (change < 0 && map->getScale() <= map_.getMinScale())) return;
  map_.setMapAnchorAndPosition((a.getLocation() + b.getLocation()) * 0.5f);
  map->stopActionByTag(kBounce);
  map->setScale(change > 0 ? map->getScale() * kZoomStep : map->getScale() / kZoomStep);
}

void MapTouch::fling() {
  const auto push = [](float way) { return way == 0 ? 0 : way + std::copysign(1.3f, way); };
  Vec2 way = lastPanDelta_;
  if (length(way) >= 1 && length(way) <= 2) way = {push(way.x), push(way.y)};
  if (length(way) <= 2 || Clock::now() - lastMoveTime_ >= 250ms) return;
  const float times = std::clamp(length(way) * 4, 12.f, 26.f);
  map_.getMainMap()->runAction(easeSineOut(moveBy(0.8f, way * times)))->setTag(kFling);
}

void MapTouch::tap(const MapBuilding& building) {
  if (map_.getIsBuildingTempExist()) return;  // what is being placed is dragged, never selected
  if (!map_.collecting().pressButton(building.serial)) select(building);
}

void MapTouch::select(const MapBuilding& building) {
  selected_ = building.serial;
  map_.getOgeLayer()->startPulse(building);
  map_.updateArrows(building, building.tile);
  map_.updateBuildLabelPos(building);
  map_.createBtnList(building.serial);
}

void MapTouch::unSelectedSprite() {
  const MapBuilding* building = getSelected();
  selected_ = 0;
  if (!building) return;
  map_.getOgeLayer()->endPulse(*building);
  if (building->spriteBg) building->spriteBg->setVisible(false);
  map_.hideBuildLabel();
  map_.hideArrows();
}

bool MapTouch::detectMapCollision(const MapBuilding& building, Tile tile) {
  const bool free = map_.getOgeLayer()->isFree(building.info, tile);
  if (building.spriteBg) {
    building.spriteBg->setVisible(true);
    building.spriteBg->setColor(free ? colors::white : colors::red);
  }
  map_.placement().setConfirmEnabled(free);
  return !free;
}

void MapTouch::startDrag(const MapBuilding& building, Vec2 place) {
  TMXObjectGroupExtend* buildings = map_.getOgeLayer();
  drag_ = {building.serial, map_.tilePosFromLocation(place) - building.tile, building.tile};
  buildings->endJump(building);
  if (building.serial != TMXObjectGroupExtend::kNewBuilding) buildings->setMapInfoCompatible(building);
  map_.beforeMoveBuild(building);
}

void MapTouch::dragTo(Vec2 place) {
  TMXObjectGroupExtend* buildings = map_.getOgeLayer();
  MapBuilding* building = buildings->getDicFromObjects(drag_->serial);
  if (!building) return;
  drag_->tile = map_.tilePosFromLocationForMoving(place, drag_->grab, building->info);
  buildings->updateObjectAndSpriteCoord(*building, drag_->tile);
  map_.updateArrows(*building, drag_->tile);
  detectMapCollision(*building, drag_->tile);
  if (building->serial == TMXObjectGroupExtend::kNewBuilding) {
    building->tile = drag_->tile;
    map_.placement().updateMenuPosition();
  } else {
    map_.updateBuildLabelPos(*building);
  }
}

void MapTouch::endDrag(bool drops) {
  if (!drag_) return;
  const Drag drag = *std::exchange(drag_, std::nullopt);
  TMXObjectGroupExtend* buildings = map_.getOgeLayer();
  MapBuilding* building = buildings->getDicFromObjects(drag.serial);
  if (!building) return;
  if (building->serial == TMXObjectGroupExtend::kNewBuilding) {
    if (drops) map_.uploadNewCoord(*building);
    return;
  }
  const bool moves = drops && drag.tile != building->tile && buildings->isFree(building->info, drag.tile);
  if (moves) building->tile = drag.tile;
  buildings->updateObjectAndSpriteCoord(*building, building->tile);
  buildings->setMapInfoCollision(*building);
  map_.afterMoveBuild(*building);
  map_.updateBuildLabelPos(*building);
  if (moves) map_.uploadNewCoord(*building);
}
