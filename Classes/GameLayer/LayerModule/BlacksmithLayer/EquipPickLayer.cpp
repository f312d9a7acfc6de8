#include "GameLayer/LayerModule/BlacksmithLayer/EquipPickLayer.h"

#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"

using namespace eng;

bool EquipPickLayer::init(Vec2 picture) {
  if (!Layer::init()) return false;
  auto* pieces = GeneralEquipLayer::create();
  pieces->setPosition(17, 16);
  pieces->onPick(call(this, &EquipPickLayer::pick));
  addChild(pieces);
  NineSlice* panel = NineSlice::createWithFile("aliance_lottery_bg.png");
  panel->setPreferredSize({220, 249});
  panel->setAnchorPoint(0, 0);
  panel->setPosition(207, 16);
  addChild(panel);
  panel_ = panel;
  frame_ = parts::sprite(panel_, "tab1_image_bg.png", picture);
  return true;
}

void EquipPickLayer::pick(EquipInfo* piece, Node* cell) {
  clearTips();
  if (!piece) return;
  EquipShowLayer::showCompared(*piece, false, cell);
  frame_->setDisplayFrame(Sprite::createWithFrameName(GetCellFrame(piece->id, false))->getDisplayFrame());
  frame_->removeAllChildren();
  Sprite* picture = GetSpriteById(piece->id);
  picture->setPosition(frame_->getContentSize().width / 2, frame_->getContentSize().height / 2);
  frame_->addChild(picture);
  refreshLayer(*piece);
}
