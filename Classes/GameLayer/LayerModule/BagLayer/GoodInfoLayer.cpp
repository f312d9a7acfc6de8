/*
 * Shows the goods chosen in the bag and sends the requests to use or discard them. id_ ties the
 * parts together: setGoodID stores it along with the texts and buttons, while clearContent sets it
 * back to 0 and hides both buttons, so a press on either acts on the goods now shown. The texts of
 * a gem are worked out from its data row by gemEffect. The panel isn't changed by use or discard
 * themselves.
 */
#include "GameLayer/LayerModule/BagLayer/GoodInfoLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/BagLayer/InfoPanel.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "LocalizedString.h"

using namespace eng;

static constexpr float kLeft = 63, kRight = 143, kMiddle = 103, kButtonHeight = 34;

/// The attribute's name and what the gem adds to it.
static std::string gemEffect(int gem) {
  const PropertyMap* row = localData<LocalGoodsData>()->GetAllSingleValue(gem);
  // Attribute 0 means that the row raises nothing, and then the description stays empty. Otherwise
  // the attribute is itself an id with a name, which GetGoodsName looks up.
  const int attribute = wholeValue(row, Property::Attribute);
  if (attribute == 0) return "";
  return "增加君主" + GetGoodsName(attribute) + std::to_string(wholeValue(row, Property::Amount));
}

bool GoodInfoLayer::init() {
  if (!Layer::init()) return false;
  InfoPanel::addBackground(this);
  name_ = InfoPanel::addText(this, 17, {191, 21}, Align::Center, {10, 209});
  description_ = InfoPanel::addText(this, 12, {191, 100}, Align::Center, {10, 90});
  hint_ = InfoPanel::addText(this, 14, {150, 26}, Align::Center, {25, 113});
  useButton_ =
      InfoPanel::addButton(this, LocalizedString("使用", "按钮"), kLeft, call(this, &GoodInfoLayer::use));
  discardButton_ = InfoPanel::addButton(this, LocalizedString("丢弃", "按钮"), kRight,
                                        call(this, &GoodInfoLayer::discard));
  // This comes after the labels and buttons are made, because clearContent writes to all five of
  // them.
  clearContent();
  scheduleOnce(call(this,
                    [this] {
                      auto* guide = GuideRegister::sharedInstance();
                      guide->addNode(GuideStep::UseGoods, useButton_);
                      guide->startStep(GuideStep::UseGoods);
                      guide->checkStartStep();
                    }),
               0.3f);
  return true;
}

void GoodInfoLayer::clearContent() {
  id_ = 0;
  name_->setString("");
  description_->setString("");
  hint_->setString(LocalizedString("请选择要查看的道具", "提示"));
  useButton_->setVisible(false);
  discardButton_->setVisible(false);
}

void GoodInfoLayer::setGoodID(int id) {
  id_ = id;
  name_->setString(GetGoodsName(id));
  // A gem is described by what it adds, worked out here, and other goods by their stored text.
  description_->setString(GoodsRules::isGem(id) ? gemEffect(id) : GetGoodsDescribe(id));
  hint_->setString("");
  const bool usable = localData<LocalGoodsData>()->GetSingleValue(id, Property::Usable) != 0;
  useButton_->setVisible(usable);
  SetControlButtonTitle(useButton_, GoodsRules::isChest(id) ? LocalizedString("打开", "按钮")
                                                            : LocalizedString("使用", "按钮"));
  discardButton_->setVisible(true);
  // Without a use button beside it, the discard button stands alone in the middle: x is 103,
  // halfway between 63 and 143.
  discardButton_->setPosition(usable ? kRight : kMiddle, kButtonHeight);
}

void GoodInfoLayer::use() {
  auto* net = netModule<StorageNetModule>();
  // Goods that are no chest and chests that need no key both give 0 here and are sent as ordinary
  // use. A chest with a key is opened if the player has at least one such key, and otherwise the
  // shop opens with that key on offer.
  const int key = GoodsRules::isChest(id_) ? localData<LocalGoodsData>()->GetChestKey(id_) : 0;
  if (key == 0) {
    net->CTS_UseProperty(id_);
  } else if (playerData<StorageDataManage>()->GetGoodCount(key) > 0) {
    net->CTS_OpenChest(id_);
  } else {
    FastShop::createWithGoodIDVec({key})->open();
  }
  GuideRegister::sharedInstance()->checkStartStep();
}

void GoodInfoLayer::discard() {
  // Whatever is chosen when the answer comes, the question was about these.
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      LocalizedString("确定要丢弃所有该物品?", "提示"), kAlertAsks, call(this, [id = id_] {
        // The count is read on confirmation and not when the question is put, so it takes in goods
        // gained or used up in between.
        netModule<StorageNetModule>()->CTS_DiscardProGood(id,
                                                          playerData<StorageDataManage>()->GetGoodCount(id));
      }));
}
