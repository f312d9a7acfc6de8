#include "GameLayer/LayerModule/BlacksmithLayer/EquipStrengthenLayer.h"

#include "FormatText.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/InfoPanel.h"
#include "LocalizedString.h"
#include "engine/base/Log.h"

using namespace eng;

bool EquipStrengthenLayer::init() {
  if (!EquipPickLayer::init({58, 190})) return false;
  Node* panel = getPanel();
  const Size size = panel->getContentSize();
  name_ = parts::text(panel, "", {97, 217}, 11, {0, 0});
  addAttributes();
  addMaterials();
  bar_ = ProgressBarLayer::create({100, 23}, 0, 100, 50);
  bar_->setPosition(57, 43);
  panel->addChild(bar_);
  chance_ = parts::text(panel, "", {size.width / 2, size.height * 0.22f}, 7);
  chance_->setColor({255, 0, 0});
  InfoPanel::addButton(panel, LocalizedString("强化", "强化"), 114, call(this, [] { log("强化"); }))
      ->setPositionY(24);
  return true;
}

void EquipStrengthenLayer::addAttributes() {
  float y = 204;
  for (const char* name : {"攻击", "防御", "智力", "体力", "统御力"}) {
    parts::text(getPanel(), LocalizedString(name, name), {98, y}, 8, parts::kLeft);
    Label* value = parts::text(getPanel(), "0+", {148, y}, 8, parts::kLeft);
    parts::text(getPanel(), "0", {148 + value->getContentSize().width, y}, 8, parts::kLeft)
        ->setColor({0, 255, 0});
    y -= 10;
  }
}

void EquipStrengthenLayer::addMaterials() {
  Node* panel = getPanel();
  parts::text(panel, LocalizedString("强化所需材料：", "强化所需材料"), {26, 152}, 9, {0, 0});
  for (int i = 0; i < 4; ++i) {
    Node* slot = parts::sprite(panel, "tab1_image_bg.png", {50 + 40 * float(i), 130}, 0.6f);
    const Size size = slot->getContentSize();
    parts::sprite(slot, "item_gold.png", {size.width / 2, size.height * 0.6f});
    lastMaterial_ = parts::text(slot, "1/3", {size.width / 2, size.height * 0.2f}, 9);
  }
  MenuItemButton* essence = MenuItemButton::itemFromFrame("tab1_image_bg.png", nullptr, nullptr,
                                                          call(this, [] { log("奥术精华按钮"); }));
  const Size size = essence->getContentSize();
  parts::sprite(essence, "item_gold.png", {size.width / 2, size.height / 2})->setZOrder(1);
  essence->setScale(0.8f);
  essence->setPosition(panel->getContentSize().width / 2, panel->getContentSize().height * 0.35f);
  Menu* menu = Menu::create(std::vector<MenuItem*>{essence});
  panel->addChild(menu);
}

void EquipStrengthenLayer::refreshLayer(const EquipInfo& piece) {
  constexpr float kChance = 80;
  name_->setString(GetGoodsName(piece.id) + "+" + std::to_string(piece.level + 1));
  name_->setColor(GetEquipNameColor(piece.id));
  lastMaterial_->setString("100000");
  bar_->updateProgress(0, 100, kChance);
  chance_->setString(LocalizedFormat("当前强化成功概率：%.2f%%", "当前强化成功概率", {kChance}));
}
