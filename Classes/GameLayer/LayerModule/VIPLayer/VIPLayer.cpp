#include "GameLayer/LayerModule/VIPLayer/VIPLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "LocalizedString.h"

using namespace eng;

static constexpr int kLevels = 6, kFirstGift = 25110;
static constexpr int kThresholds = 0, kGifts = 1;  // rows of the levels' file
static constexpr float kFirstLevel = 141, kLevelWidth = 47;

static int playerID() {
  return GeneralDataManage::sharedInstance()->GetPlayID();
}

static std::string badgeOf(int level) {
  return "vip_v" + std::to_string(level) + ".png";
}

bool VIPLayer::init() {
  if (!WindowLayer::init(LocalizedString("会员"))) return false;
  levels_ = Dictionary::load("LocalPlists/vipLevels.plist");
  if (!levels_) levels_ = Dictionary::create();

  parts::text(this, LocalizedString("会员剩余时间:"), {178, 268}, 12, parts::kLeft);
  restTime_ = parts::text(this, "", {262, 268}, 12, parts::kLeft);
  button_ = parts::button(getMenu(), "btn_small_null", {376, 258}, call(this, &VIPLayer::press),
                          LocalizedString("开通VIP"));
  parts::text(this, LocalizedString("会员特权"), {28, 160}, 12, parts::kLeft);
  for (int i = 0; i < kLevels; ++i)
    parts::sprite(this, badgeOf(i + 1), {18 + kFirstLevel + kLevelWidth * float(i), 160});
  parts::panel(this, {218, 85}, {400, 136});
  addChild(getVipDescScrollLayer());

  status_ = Node::create();
  addChild(status_);
  follow(this, &VIPLayer::getStatus, &VIPLayer::showStatus);
  follow(this, &VIPLayer::showRestTime);
  return true;
}

VIPLayer::Status VIPLayer::getStatus() {
  const int player = playerID();
  const auto* vip = playerData<VIPManager>();
  return {vip->IsVIP(player), vip->IsCanGetVIPGift(player), vip->VIPPoint(player), vip->GetVIPLevel(player)};
}

void VIPLayer::showStatus(const Status& status) {
  const bool isOver = !status.isVIP && status.points > 0;
  const int growth = status.isVIP ? 10 : isOver ? -8 : 0;
  status_->removeAllChildren();
  parts::text(status_, LocalizedString("当前等级:"), {22, 268}, 12, parts::kLeft);
  if (status.isVIP || isOver) parts::sprite(status_, badgeOf(std::max(status.level, 1)), {98, 268});
  if (!status.isVIP)
    parts::text(status_, LocalizedString(isOver ? "已到期" : "未开通"), {isOver ? 122.f : 78.f, 268}, 12,
                parts::kLeft);
  parts::text(status_, LocalizedFormat("当前成长积分:%d", "", {status.points}), {22, 250}, 12, parts::kLeft);
  parts::text(status_, LocalizedFormat("当前成长速度:%d/天", "", {growth}), {178, 250}, 12, parts::kLeft);
  status_->addChild(getProgressLayer(status));

  button_->setTitleString(LocalizedString(status.isVIP ? "领取奖励" : "开通VIP"));
  button_->setEnabled(!status.isVIP || status.hasGift);
}

void VIPLayer::showRestTime() {
  constexpr int kDay = 24 * 3600;
  const int seconds = std::max(playerData<VIPManager>()->VIPRestTime(playerID()), 0);
  restTime_->setString(seconds > kDay
                           ? LocalizedFormat("%d天%d小时", "", {seconds / kDay, seconds % kDay / 3600})
                           : GetTimeStringBySeconds(seconds));
}

/// The points on a strip with the levels' thresholds, by turns above it and below.
Node* VIPLayer::getProgressLayer(const Status& status) const {
  constexpr float kWidth = 360;
  Node* layer = Node::create();
  layer->setPosition(38, 178);
  NineSlice* back = NineSlice::createWithFile("progress_bar_bg.png");
  back->setPreferredSize({kWidth, 28});
  back->setAnchorPoint(0, 0);
  back->setPosition(0, 13);
  layer->addChild(back);

  const int highest = StringToInteger(getValue(kThresholds, kLevels - 1));
  const bool isGrowing = status.isVIP;
  Sprite* filling = parts::sprite(layer, isGrowing ? "dwe_idle.png" : "vip_decr.png", {0, 15});
  filling->setAnchorPoint(0, 0);
  filling->setScaleX(std::min(GetFraction(status.points, highest), 1.f) * kWidth /
                     filling->getContentSize().width);
  filling->setScaleY(24 / filling->getContentSize().height);

  for (int i = 0; i < kLevels; ++i) {
    const float x = GetFraction(StringToInteger(getValue(kThresholds, i)), highest) * kWidth;
    const bool isAbove = i % 2 == 0;
    parts::sprite(layer, isAbove ? "vip_down.png" : "vip_up.png", {x, isAbove ? 43.f : 10.f});
    parts::sprite(layer, badgeOf(i + 1), {x - 5, isAbove ? 52.f : 1.f});
  }
  return layer;
}

std::string VIPLayer::getValue(int row, int level) const {
  const Dictionary* entry = levels_->dictionary(std::to_string(row));
  const Dictionary* values = entry ? entry->dictionary("Values") : nullptr;
  return values ? values->text(std::to_string(level)) : "";
}

ScrollView* VIPLayer::getVipDescScrollLayer() {
  std::vector<Node*> rows;
  for (int i = 0; i < int(levels_->count()); ++i) rows.push_back(createDescCellLayer(i));
  ScrollView* view = ScrollView::create(Size{400, 128});
  view->setPosition(18, 21);
  SetListCells(view, rows);
  return view;
}

Node* VIPLayer::createDescCellLayer(int row) {
  constexpr float kHeight = 30;
  Node* cell = Node::create();
  cell->setContentSize({400, kHeight});
  parts::sprite(cell, "dividing_line.png", {200, 0})->setScaleX(0.9f);
  const Dictionary* entry = levels_->dictionary(std::to_string(row));
  parts::text(cell, entry ? entry->text("Name") : "", {10, kHeight / 2}, 11, parts::kLeft);

  Menu* menu = Menu::create();
  cell->addChild(menu);
  for (int i = 0; i < kLevels; ++i) {
    const Vec2 place{kFirstLevel + kLevelWidth * float(i), kHeight / 2};
    if (row != kGifts) {
      parts::text(cell, getValue(row, i), place, 11);
      continue;
    }
    MenuItemButton* gift =
        MenuItemButton::itemFromFrame("tab1_image_bg.png", "tab1_image_selected_bg.png", "tab1_image_bg.png",
                                      call(this, &VIPLayer::showGift));
    gift->setTag(kFirstGift + i);
    gift->setScale(0.5f);
    gift->setPosition(place);
    menu->addChild(gift);
    Sprite* picture = GetSpriteById(kFirstGift + i);
    picture->setScale(0.5f);
    picture->setPosition(place);
    cell->addChild(picture);
  }
  return cell;
}

void VIPLayer::press() {
  playWAV("Sound/btn_click.wav");
  auto* vip = playerData<VIPManager>();
  if (vip->IsVIP(playerID())) {
    vip->GetVIPGift(playerID());
  } else {
    OpenQuickShop({Item::FirstVipCard, Item::LastVipCard});
  }
}

void VIPLayer::showGift(Node* button) {
  ItemShowLayer::create(button->getTag())->showOnWindow(this, button, 35);
}
