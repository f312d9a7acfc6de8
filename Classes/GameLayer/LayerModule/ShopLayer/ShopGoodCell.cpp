#include "GameLayer/LayerModule/ShopLayer/ShopGoodCell.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/SceneFile.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/ShopLayer/BuyGoodLayer.h"
#include "GameLayer/LayerModule/ShopLayer/ShopLayer.h"

using namespace eng;

ShopGoodCell* ShopGoodCell::createWithGoodID(int id) {
  auto* card = readScene<ShopGoodCell>("ShopGoodCell");
  card->id_ = id;
  card->m_goodNameLabel->setString(GetGoodsName(id));
  card->nameBehind_->setString(GetGoodsName(id));
  card->description_->setString(GetGoodsDescribe(id));
  card->m_goodMoneyLabel->setString(std::to_string(GoodsRules::price(id, Property::Diamonds)));
  Sprite* picture = GetSpriteById(id);
  picture->setPosition(55, 64);
  card->front_->addChild(picture);
  follow(card, &ShopGoodCell::showHeld);
  return card;
}

const SceneBinding<ShopGoodCell>& ShopGoodCell::sceneBinding() {
  using This = ShopGoodCell;
  static const SceneBinding<This> binding = {
      member("m_goodSpriteLayer", &This::front_),        member("m_goodInfoLayer", &This::back_),
      member("m_goodNameLabel", &This::m_goodNameLabel), member("m_goodMoneyLabel", &This::m_goodMoneyLabel),
      member("m_buyGoodBtn", &This::m_buyGoodBtn),       member("m_goodInfoBtn", &This::m_goodInfoBtn),
      member("m_goodDescBtn", &This::m_goodDescBtn),     member("nameBehind", &This::nameBehind_),
      member("description", &This::description_),        member("held", &This::held_),
      clicks({{1, &This::turn}, {2, &This::buy}}),
  };
  return binding;
}

void ShopGoodCell::buy() {
  BuyGoodLayer::open(id_);
}

void ShopGoodCell::showHeld() {
  const int count = playerData<StorageDataManage>()->GetGoodCount(id_);
  held_->setString(LocalizedFormat("当前已拥有%d个", "", {count}));
}
