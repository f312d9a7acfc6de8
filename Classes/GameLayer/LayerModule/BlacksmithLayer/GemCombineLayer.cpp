#include "GameLayer/LayerModule/BlacksmithLayer/GemCombineLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/InfoPanel.h"
#include "LocalizedString.h"
#include "engine/action/Action.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

static constexpr int kNeeded = GoodsRules::kCombinedGems;
static constexpr float kSlotScale = 0.55f;

/// "攻击+5"
static std::string attributeOf(int gem) {
  const PropertyMap* row = localData<LocalGoodsData>()->GetAllSingleValue(gem);
  return GetGoodsName(wholeValue(row, Property::Attribute)) + "+" +
         std::to_string(wholeValue(row, Property::Amount));
}

static void putGem(Node* slot, int gem) {
  slot->removeAllChildren();
  if (gem == 0) return;
  Sprite* picture = GetSpriteById(gem);
  picture->setPosition(slot->getContentSize().width / 2, slot->getContentSize().height / 2);
  slot->addChild(picture, 2);
}

bool GemCombineLayer::init() {
  if (!Layer::init()) return false;
  grid_ = CellGrid::create();
  grid_->setPosition(17, 16);
  grid_->onChoose(call(this, &GemCombineLayer::showGem));
  addChild(grid_);
  addPanel();
  // While combined gems move, all stays as it was.
  const auto findGems = [this] { return moving_ ? grid_->getCells() : CellGrid::goodsInBag(PropGem); };
  follow(this, findGems, &GemCombineLayer::showCells);
  NotificationCenter::shared()->observe("CREATE_GEM_ANIMATE", call(this, &GemCombineLayer::createGemAnimate));
  return true;
}

void GemCombineLayer::addPanel() {
  constexpr Size kPanel{209, 245};
  panel_ = Node::create();
  panel_->setPosition(213, 16);
  addChild(panel_);
  NineSlice* background = NineSlice::createWithFile("aliance_lottery_bg.png");
  background->setPreferredSize(kPanel);
  background->setAnchorPoint(0, 0);
  panel_->addChild(background);
  contents_ = Node::create();
  panel_->addChild(contents_);

  hint_ = parts::text(contents_, "", {kPanel.width / 2, 228}, 11);
  name_ = parts::text(contents_, "", {150, 190}, 12);
  attribute_ = parts::text(contents_, "", {150, 172}, 10);
  parts::text(contents_, LocalizedString("合成后:", "宝石合成"), {44, 118}, 10);
  nextName_ = parts::text(contents_, "", {150, 96}, 12);
  nextAttribute_ = parts::text(contents_, "", {150, 78}, 10);
  empty_ = parts::text(panel_, LocalizedString("您未获得任何宝石,继续努力吧.", "宝石合成"),
                       {kPanel.width / 2, 158}, 12);

  const auto addSlot = [this](Vec2 place) {
    return parts::sprite(contents_, "tab1_image_bg.png", place, kSlotScale);
  };
  for (int i = 0; i < kNeeded; ++i)
    slots_[size_t(i)] = addSlot({45 + 32 * float(i % 2), 196 - 32 * float(i / 2)});
  nextSlot_ = addSlot({61, 88});

  button_ = InfoPanel::addButton(contents_, LocalizedString("合成", "按钮"), kPanel.width / 2,
                                 call(this, &GemCombineLayer::combine));
}

void GemCombineLayer::showCells(std::vector<CellGrid::Cell> cells) {
  const int count = int(cells.size()), place = std::clamp(grid_->getChosen(), 0, std::max(count - 1, 0));
  contents_->setVisible(false);
  empty_->setVisible(cells.empty());
  grid_->showCells(std::move(cells));
  // Where all of a gem were combined, the next level mostly lies.
  if (count > 0) grid_->choose(grid_->getChosen() < 0 ? place : grid_->getChosen());
}

void GemCombineLayer::showGem(int index) {
  if (index < 0) return;
  gem_ = grid_->getCells()[size_t(index)].id;
  // The cell still shows the old number while combined gems move.
  const int count = playerData<StorageDataManage>()->GetGoodCount(gem_), next = GoodsRules::nextGem(gem_);
  contents_->setVisible(true);
  for (int i = 0; i < kNeeded; ++i) putGem(slots_[size_t(i)], i < count ? gem_ : 0);
  putGem(nextSlot_, next);
  name_->setString(GetGoodsName(gem_));
  attribute_->setString(attributeOf(gem_));
  nextName_->setString(next ? GetGoodsName(next) : "");
  nextAttribute_->setString(next ? attributeOf(next) : "");
  hint_->setString(next ? LocalizedString("4颗相同宝石可合成一个高级宝石", "宝石合成提示")
                        : LocalizedString("该宝石已经达到最高等级", "宝石合成最高提示"));
  button_->setEnabled(next && count >= kNeeded);
}

void GemCombineLayer::combine() {
  button_->setEnabled(false);
  netModule<StorageNetModule>()->CTS_CombinationGem(gem_);
}

/// The four meet, and what they become moves to its slot.
void GemCombineLayer::createGemAnimate() {
  moving_ = true;
  const Vec2 middle = (slots_[0]->getPosition() + slots_[3]->getPosition()) * 0.5f;
  for (Node* slot : slots_) {
    if (slot->getChildren().empty()) continue;
    Node* picture = slot->getChildren().front();
    const Vec2 meeting = picture->getPosition() + (middle - slot->getPosition()) * (1 / kSlotScale);
    picture->runAction(
        sequence(moveTo(0.5f, meeting), call(picture, [picture] { picture->setVisible(false); })));
  }
  Sprite* made = GetSpriteById(GoodsRules::nextGem(gem_));
  made->setScale(kSlotScale);
  made->setPosition(middle);
  made->setVisible(false);
  contents_->addChild(made, 100);
  made->runAction(sequence(delay(0.5f), call(made, [made] { made->setVisible(true); }),
                           moveTo(0.8f, nextSlot_->getPosition()), call(this, [this, made] {
                             made->removeFromParent();
                             moving_ = false;
                             showCells(CellGrid::goodsInBag(PropGem));
                           })));
}
