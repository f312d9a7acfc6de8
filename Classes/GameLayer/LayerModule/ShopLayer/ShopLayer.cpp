#include "GameLayer/LayerModule/ShopLayer/ShopLayer.h"

#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyControl.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/Stocks.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/ShopLayer/RechargeCellLayer.h"
#include "GameLayer/LayerModule/ShopLayer/ShopGoodCell.h"
#include "LocalizedString.h"
#include "engine/ui/ScrollView.h"

using namespace eng;

namespace {

struct Category {
  const char *title, *picture;
  int page;  ///< of the goods' table
};
enum { kEquipment = 3, kDiamonds };
constexpr Category kCategories[] = {{"内政", "inner", 1},
                                    {"资源", "resource", 3},
                                    {"战争", "battle", 0},
                                    {"装备相关", "equip", 4},
                                    {"钻石", "diamond", -1}};

/// Two rows of cards. Three columns can be seen at a time.
ScrollView* makePage(const std::vector<Node*>& cards) {
  constexpr Size kPage{444, 236};
  constexpr float kColumn = kPage.width / 3, kRow = kPage.height / 2;
  std::vector<Node*> columns;
  for (size_t i = 0; i < cards.size(); ++i) {
    const bool isUpper = i % 2 == 0;
    if (isUpper) {
      columns.push_back(Node::create());
      columns.back()->setContentSize({kColumn, kPage.height});
    }
    cards[i]->setPosition(kColumn / 2, isUpper ? kRow * 1.5f : kRow / 2);
    columns.back()->addChild(cards[i]);
  }
  ScrollView* page = ScrollView::create(kPage);
  page->setDirection(ScrollDirection::Horizontal);
  page->setBounceable(columns.size() > 3);
  page->setPosition(18, 46);
  SetListCells(page, columns);
  return page;
}

std::vector<int> goodsOf(int category) {
  const auto* table = localData<LocalGoodsData>();
  std::vector<int> goods = table->GetPropByType(PropItem, kCategories[category].page);
  constexpr int kAllGems = 5;
  if (category == kEquipment)
    for (const int gem : table->GetPropByType(PropGem, kAllGems)) goods.push_back(gem);
  return goods;
}

}  // namespace

void ShopLayer::open() {
  readScene<ShopLayer>("ShopLayer")->WindowLayer::open();
}

void ShopLayer::openDiamonds() {
  auto* shop = readScene<ShopLayer>("ShopLayer");
  shop->showCategory(kDiamonds);
  shop->m_backBtn->setVisible(false);
  shop->WindowLayer::open();
}

const SceneBinding<ShopLayer>& ShopLayer::sceneBinding() {
  using This = ShopLayer;
  static const SceneBinding<This> binding = {
      member("m_title", &This::m_title),
      member("m_backBtn", &This::m_backBtn),
      member("m_categoryLayer", &This::m_categoryLayer),
      member("m_detailLayer", &This::m_detailLayer),
      member("m_pLabelMagicka", &This::m_pLabelMagicka),
      member("m_pLabelGold", &This::m_pLabelGold),
      member("m_pLabelDiamond", &This::m_pLabelDiamond),
      clicks({{98, &This::showCategories}}),
  };
  return binding;
}

void ShopLayer::onNodeLoaded(Node* node, SceneReader* reader) {
  WindowLayer::onNodeLoaded(node, reader);
  std::vector<Node*> categories;
  for (int i = 0; i < int(std::size(kCategories)); ++i) categories.push_back(createGoodCategoryCell(i));
  m_categoryLayer->addChild(makePage(categories));
  showCategories();
  follow(this, &ShopLayer::refreshResource);
}

Node* ShopLayer::createGoodCategoryCell(int category) {
  constexpr Vec2 kMiddle{55, 55};
  Node* cell = Node::create();
  cell->setContentSize({110, 110});
  cell->setAnchorPoint(0.5f, 0.5f);
  const std::string picture = kCategories[category].picture;
  const std::string normal = picture + "_normal.png", selected = picture + "_selected.png";
  MenuItemButton* button = MenuItemButton::itemFromFrame(normal.c_str(), selected.c_str(), normal.c_str(),
                                                         call(this, [this, category] {
                                                           playWAV("Sound/btn_click.wav");
                                                           showCategory(category);
                                                         }));
  button->setScale(1.1f);
  button->setPosition(kMiddle);
  Menu* menu = Menu::create(std::vector<MenuItem*>{button});
  cell->addChild(menu);
  parts::text(cell, LocalizedString(kCategories[category].title), {55, 17});
  return cell;
}

void ShopLayer::showCategories() {
  m_title->setString(LocalizedString("商店"));
  m_backBtn->setVisible(false);
  m_categoryLayer->setVisible(true);
  m_detailLayer->removeAllChildren();
}

void ShopLayer::showCategory(int category) {
  m_title->setString(LocalizedString(kCategories[category].title));
  m_backBtn->setVisible(true);
  m_categoryLayer->setVisible(false);
  if (category == kDiamonds) return addRechargeCells();
  std::vector<Node*> cards;
  for (const int id : goodsOf(category)) cards.push_back(ShopGoodCell::createWithGoodID(id));
  m_detailLayer->addChild(makePage(cards));
}

void ShopLayer::addRechargeCells() {
  controlModule<MoreMoneyControl>()->GetRechargeInfoList();
  Node* offers = Node::create();
  m_detailLayer->addChild(offers);
  follow(
      offers, [] { return playerData<MoreMoneyDataManage>()->GetRechargeInfoList(); },
      [offers](const std::map<int, RechargeInfo>& all) {
        std::vector<Node*> cells;
        for (const auto& [id, offer] : all)
          if (id != MoreMoneyDataManage::kFreeAmount)
            cells.push_back(RechargeCellLayer::createWithOffer(offer));
        offers->removeAllChildren();
        offers->addChild(makePage(cells));
      });
}

void ShopLayer::refreshResource() {
  ShowStocks(m_pLabelMagicka, m_pLabelGold, m_pLabelDiamond);
}
