#include "GameLayer/LayerModule/BagLayer/EquipInfoLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/BagLayer/GemSelectLayer.h"
#include "GameLayer/LayerModule/BagLayer/InfoPanel.h"
#include "GameLayer/LayerModule/BagLayer/SocketTip.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "LocalizedString.h"
#include "engine/ui/Menu.h"

using namespace eng;

static constexpr int kPictureTag = 110, kTipTag = 120;

bool EquipInfoLayer::init() {
  if (!Layer::init()) return false;
  InfoPanel::addBackground(this);
  name_ = InfoPanel::addText(this, 17, {191, 21}, Align::Center, {10, 214});
  level_ = InfoPanel::addText(this, 13, {133, 15}, Align::Center, {40, 200});
  for (size_t i = 0; i < attributes_.size(); ++i) {
    const Vec2 place{i % 2 ? 133.f : 28.f, 175 - 20 * float(i / 2)};
    attributes_[i] = InfoPanel::addText(this, 14, {100, 16}, Align::Left, place);
  }
  bonus_ = InfoPanel::addText(this, 12, {180, 16}, Align::Left, {28, 117});
  bonus_->setColor({0, 200, 0});
  price_ = InfoPanel::addText(this, 14, {100, 16}, Align::Left, {95, 56});
  hint_ = InfoPanel::addText(this, 14, {150, 26}, Align::Center, {25, 113});
  gold_ = Sprite::createWithFrameName("item_gold.png");
  gold_->setPosition(76, 64);
  gold_->setScale(0.7f);
  addChild(gold_, 2);

  Menu* menu = Menu::create();
  addChild(menu, 2);
  for (size_t i = 0; i < sockets_.size(); ++i) {
    sockets_[i] = MenuItemButton::itemFromFrame("tab1_image_bg.png", "tab1_image_selected_bg.png", nullptr,
                                                call(this, &EquipInfoLayer::tapSocket));
    sockets_[i]->setTag(int(i));
    sockets_[i]->setName("socket" + std::to_string(i));
    sockets_[i]->setScale(0.7f);
    menu->addChild(sockets_[i]);
  }
  sellButton_ =
      InfoPanel::addButton(this, LocalizedString("出售", "按钮"), 103, call(this, &EquipInfoLayer::sell));
  const auto read = [this] {
    return std::pair(piece_ ? std::optional<Equipment>(*piece_) : std::nullopt,
                     playerData<LordDataManage>()->GetModuleProperty(Property::LordLevel));
  };
  follow(this, read, &EquipInfoLayer::refresh);
  return true;
}

void EquipInfoLayer::setEquipInfo(EquipInfo* piece) {
  piece_ = piece;
  removeChildByTag(kTipTag);
  refresh();
}

void EquipInfoLayer::refresh() {
  const EquipInfo* piece = piece_;
  showSockets();
  gold_->setVisible(piece);
  sellButton_->setVisible(piece && piece->owner == 0);
  hint_->setString(piece ? "" : LocalizedString("请选择要查看的装备", "提示"));
  for (Label* label : {name_.get(), level_.get(), bonus_.get(), price_.get()}) label->setString("");
  for (Label* label : attributes_) label->setString("");
  if (!piece) return;

  const bool worn = piece->owner != 0;
  name_->setString(GetGoodsName(piece->id) + (worn ? LocalizedString("(已装备)", "已装备") : ""));
  name_->setColor(GetEquipNameColor(piece->id));
  const int needed = int(localData<LocalEquipData>()->GetSingleValue(piece->id, Property::Requirement));
  const bool tooHigh = playerData<LordDataManage>()->GetModuleProperty(Property::LordLevel) < needed;
  level_->setString(LocalizedFormat("需要等级:%d", "", {needed}));
  level_->setColor(tooHigh ? Color{255, 0, 0} : colors::black);
  for (size_t i = 0; i < attributes_.size(); ++i)
    attributes_[i]->setString(LocalizedFormat(kAttributeTexts[i].text, "",
                                              {piece->GetEquipProperty(kAttributeTexts[i].property, true)}));
  int armyType;
  if (const int soldier = GetArmyTypeAdditionByWeapon(piece->id, armyType))
    bonus_->setString(LocalizedFormat("额外提升：%s属性10%%", "", {GetGoodsName(soldier)}));
  price_->setString(std::to_string(piece->SalePrice()));
}

void EquipInfoLayer::showSockets() {
  constexpr float kPitch = 48;
  const int count = piece_ ? piece_->SocketCount() : 0;
  for (int i = 0; i < int(sockets_.size()); ++i) {
    MenuItem* socket = sockets_[size_t(i)];
    const Size size = socket->getContentSize();
    socket->setVisible(i < count);
    socket->setPosition(102 + kPitch * (float(i) - float(count - 1) / 2), 96);
    socket->removeChildByTag(kPictureTag);
    const int gem = piece_ ? piece_->GetGemID(i) : 0;
    if (gem == 0) continue;
    Sprite* picture = GetSpriteById(gem);
    picture->setPosition(size.width / 2, size.height / 2);
    socket->addChild(picture, 2, kPictureTag);
  }
}

void EquipInfoLayer::tapSocket(Node* button) {
  removeChildByTag(kTipTag);
  if (!piece_) return;
  const int socket = button->getTag(), gem = piece_->GetGemID(socket);
  SocketTip* tip = SocketTip::create(
      gem, call(this, [this, socket, gem] { gem == 0 ? openGems(socket) : removeGem(socket); }));
  tip->setPosition(button->getPosition() + Vec2{5 - tip->getContentSize().width / 2, 10});
  addChild(tip, 10, kTipTag);
}

void EquipInfoLayer::removeGem(int socket) {
  if (!piece_) return;
  const int gem = piece_->GetGemID(socket), tool = GoodsRules::gemTool(gem);
  if (playerData<StorageDataManage>()->GetGoodCount(tool) > 0) {
    netModule<StorageNetModule>()->CTS_EquipWithGemNew(piece_, TakeGem, gem, socket, tool);
  } else {
    FastShop::createWithGoodIDVec(Item::kGemTools)->open();
  }
}

void EquipInfoLayer::openGems(int socket) {
  if (piece_) GemSelectLayer::create(piece_.get(), socket)->open();
}

void EquipInfoLayer::sell() {
  playWAV("Sound/btn_click.wav");
  if (piece_) netModule<StorageNetModule>()->CTS_SellEquipment(*piece_);
}
