#include "GameLayer/LayerModule/ShopLayer/BuyGoodLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/ShopLayer/Purchase.h"
#include "LocalizedString.h"

using namespace eng;

void BuyGoodLayer::open(int goods) {
  auto* window = readScene<BuyGoodLayer>("BuyGoodLayer");
  window->goods_ = goods;
  window->m_buyGoodNameLabel->setString(LocalizedFormat("购买<%s>", "购买", {GetGoodsName(goods)}));
  window->showTotal();
  window->WindowLayer::open();
}

const SceneBinding<BuyGoodLayer>& BuyGoodLayer::sceneBinding() {
  using This = BuyGoodLayer;
  static const SceneBinding<This> binding = {
      member("m_buyGoodNameLabel", &This::m_buyGoodNameLabel),
      member("m_buyBtn", &This::m_buyBtn),
      clicks({{2, &This::buy}}),
  };
  return binding;
}

void BuyGoodLayer::onNodeLoaded(Node* node, SceneReader* reader) {
  WindowLayer::onNodeLoaded(node, reader);
  parts::text(this, LocalizedString("购买数量:", "购买数量"), {246, 170}, 12, parts::kRight);
  quantity_ = MakeQuantityBox({40, 20});
  quantity_->setPosition(272, 170);
  quantity_->setDelegate(this);
  addChild(quantity_);
}

void BuyGoodLayer::showTotal() {
  const int64_t price = GoodsRules::price(goods_, Property::Diamonds);
  SetControlButtonTitle(m_buyBtn, std::to_string(price * GetQuantity(quantity_)));
}

void BuyGoodLayer::buy() {
  BuyTyped(goods_, quantity_, {9998, "请选择要购买数量", "选择的购买数量过大", "背包快满了", "钻石不足"});
  showTotal();
}
