#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"

#include "engine/graphics/Sprite.h"

using namespace eng;

bool ObliqueMap::init() {
  if (!Layer::init()) return false;
  mainMap_ = Node::create();
  Sprite* ground = Sprite::createWithFile("MainCityMap/map_bg.pvr.ccz");
  ground->setAnchorPoint(0, 0);
  mainMap_->setContentSize(ground->getContentSize());
  mainMap_->addChild(ground);
  addChild(mainMap_);
  return true;
}
