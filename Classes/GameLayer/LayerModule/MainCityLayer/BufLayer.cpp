#include "GameLayer/LayerModule/MainCityLayer/BufLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/PopupActiveAreaView.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "LocalizedString.h"

using namespace eng;

static constexpr float kSide = 20, kStep = 22, kRefreshSeconds = 5;

void BufLayer::onEnter() {
  Layer::onEnter();
  refreshBufLayer();
  schedule(call(this, &BufLayer::refreshBufLayer), kRefreshSeconds);
}

void BufLayer::refreshBufLayer() {
  removeAllChildren();
  const auto* effects = playerData<PropertyTimerData>();
  Node* row = Node::create();
  row->setContentSize({kStep * float(effects->GetTimeCount()), kSide});
  row->setPosition(point_ + Vec2{15, -50});
  addChild(row);
  for (int i = 0; const PropertyTimeStruct* effect = effects->GetTimerStructBy(i); ++i) {
    const float x = kStep * float(i);
    for (Sprite* sprite : {Sprite::createWithFrameName("image_bg.png"), GetSpriteById(effect->goodsID)}) {
      sprite->setAnchorPoint(0, 0);
      sprite->setPosition(x, 0);
      sprite->setScale(kSide / sprite->getContentSize().width);
      row->addChild(sprite);
    }
    auto* tip = PopupActiveAreaView::areaWithFrame({x, 1}, {kSide, kSide});
    tip->setMessage(GetGoodsName(effect->goodsID) + "\n" + GetGoodsDescribe(effect->goodsID) + "\n" +
                        LocalizedString("剩余时间:", "Buff描述") + ConvertSecondToTime(effect->seconds),
                    getParent());  // the row is made anew while the player reads
    tip->setPopLocation(row->getPosition() + Vec2{x, 1});
    row->addChild(tip);
  }
}
