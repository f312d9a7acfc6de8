#include "GameLayer/LayerModule/ShopLayer/FastShop.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/ShopLayer/Purchase.h"
#include "LocalizedString.h"

using namespace eng;

static constexpr Size kRow{270, 80}, kView{240, 80};
static constexpr float kColumn = 85, kMargin = 15;
static constexpr size_t kShownGoods = 3;

bool FastShop::init(const std::vector<int>& ids) {
  if (!WindowLayer::init(LocalizedString("快速购买", "标题"), {320, 220})) return false;
  ids_ = ids;
  if (ids_.empty()) return true;

  Sprite* line = parts::sprite(this, "dividing_line.png", {160, 94});
  line->setScaleX(270 / line->getContentSize().width);
  parts::button(getMenu(), "btn_green", {196, 34}, call(this, &FastShop::buy),
                LocalizedString("购买", "购买"));
  useButton_ = parts::button(getMenu(), "btn_green", {258, 34}, call(this, &FastShop::use),
                             LocalizedString("使用", "使用"));

  name_ = parts::text(this, "", {100, 80}, 12, parts::kLeft);
  description_ = Label::create("", {.size = 9, .box = {190, 0}, .align = Align::Left});
  description_->setColor(colors::black);
  description_->setAnchorPoint(0, 1);
  description_->setPosition(100, 70);
  addChild(description_);
  parts::text(this, LocalizedString("购买数量:", "购买数量"), {78, 34}, 10, parts::kLeft);
  quantity_ = MakeQuantityBox({36, 20});
  quantity_->setPosition(145, 34);
  addChild(quantity_);

  chosenCell_ = Node::create();
  chosenCell_->setPosition(24, 24);
  chosenCell_->setScale(0.8f);
  addChild(chosenCell_);
  addGoodRow();
  choose(buttons_.front());
  const auto countGoods = [ids] {
    std::vector<int> counts;
    for (const int id : ids) counts.push_back(playerData<StorageDataManage>()->GetGoodCount(id));
    return counts;
  };
  follow(this, countGoods, &FastShop::refresh);
  return true;
}

void FastShop::addGoodRow() {
  Node* row = Node::create();
  row->setPosition(25, 97);
  addChild(row);
  Node* cells = Node::create();
  for (size_t i = 0; i < ids_.size(); ++i) {
    Node* cell = createGoodCell(ids_[i], false);
    cell->setPositionX(kColumn * float(i));
    cells->addChild(cell);
  }
  cells->setContentSize({kColumn * float(ids_.size()) - kMargin, kRow.height});
  if (ids_.size() <= kShownGoods) {
    cells->setPositionX(kMargin);
    row->addChild(cells);
    return;
  }
  auto* view = ScrollView::create(kView, cells);
  view->setDirection(ScrollDirection::Horizontal);
  view->setDelegate(this);
  view->setPositionX(kMargin);
  row->addChild(view);
  arrow_ = parts::sprite(row, "btn_right_small_normal.png", {kRow.width, kRow.height / 2 + 10}, 0.7f);
}

Node* FastShop::createGoodCell(int id, bool chosen) {
  constexpr Vec2 kMiddle{35, 50};
  Node* cell = Node::create();
  MenuItemButton* button = MenuItemButton::itemFromFrame("tab1_image_bg.png", "tab1_image_selected_bg.png",
                                                         "tab1_image_bg.png", call(this, &FastShop::choose));
  button->setTag(id);
  button->setScale(1.1f);
  button->setPosition(kMiddle);
  button->setEnabled(!chosen);
  Menu* menu = Menu::create(std::vector<MenuItem*>{button});
  cell->addChild(menu);

  Sprite* picture = GetSpriteById(id);
  picture->setPosition(kMiddle);
  cell->addChild(picture);
  BitmapLabel* count = parts::title(cell, "", "font_number.fnt", {60, 25}, {1, 0});
  count->setString(std::to_string(playerData<StorageDataManage>()->GetGoodCount(id)));
  parts::sprite(cell, "main_diamond.png", {20, 12}, 0.8f);
  parts::text(cell, std::to_string(GoodsRules::price(id, Property::Diamonds)), {44, 12});
  if (!chosen) {
    buttons_.push_back(button);
    counts_.push_back(count);
  }
  return cell;
}

void FastShop::choose(Node* button) {
  chosen_ = button->getTag();
  for (MenuItem* other : buttons_) other == button ? other->selected() : other->unselected();
  refresh();
}

void FastShop::refresh() {
  for (size_t i = 0; i < ids_.size(); ++i)
    counts_[i]->setString(std::to_string(playerData<StorageDataManage>()->GetGoodCount(ids_[i])));
  chosenCell_->removeAllChildren();
  chosenCell_->addChild(createGoodCell(chosen_, true));
  name_->setString(GetGoodsName(chosen_));
  description_->setString(GetGoodsDescribe(chosen_));
  const bool usable = localData<LocalGoodsData>()->GetSingleValue(chosen_, Property::Usable) != 0;
  useButton_->setVisible(usable || GoodsRules::isScout(chosen_));
}

void FastShop::buy() {
  playWAV("Sound/btn_click.wav");
  BuyTyped(chosen_, quantity_,
           {9999, "请输入购买数量", "购买数量过大", "背包空间不足", "钻石不足，请充值。"});
}

void FastShop::use() {
  playWAV("Sound/btn_click.wav");
  if (playerData<StorageDataManage>()->GetGoodCount(chosen_) == 0)
    return AlertTell(LocalizedFormat("背包里<%s>数量不足,请购买!", "UseItemView ---- 未选中物品",
                                     {GetGoodsName(chosen_)}));
  auto* net = netModule<StorageNetModule>();
  if (!GoodsRules::isScout(chosen_)) {
    net->CTS_UseProperty(chosen_);
  } else if (spiedPlayer_ != 0) {
    net->CTS_SpyBattleInfo(chosen_, spiedPlayer_);
  }
}

void FastShop::scrollViewDidScroll(ScrollView* view) {
  const float hidden = view->getContainer()->getContentSize().width - view->getViewSize().width;
  if (arrow_) arrow_->setVisible(-view->getContentOffset().x < hidden);
}

bool FastShop::onTouchBegan(Touch* touch, TouchEvent*) {
  const bool isOpen = getScaleX() == 1;  // before that a touch may mean what will be there
  if (isOpen && !isTouchableAt(touch->getLocation())) removeFromParent();
  return true;
}
