#include "GameLayer/LayerModule/TechnicLayer/UnlockSoldierCell.h"

#include "GameLayer/GeneralLayer/UIHelper.h"

using namespace eng;

void UnlockSoldierCell::initWithSoldierIDAndLevel(int soldier, int level) {
  SetControlButtonTitle(getChildByTag<ControlButton>(1), GetGoodsName(soldier));
  getChildByTag<Sprite>(2)->setDisplayFrame(GetSoldierFrame(soldier));
  getChildByTag(3)->getChildByTag<BitmapLabel>(1)->setString(std::to_string(level));
}
