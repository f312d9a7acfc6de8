/*
 * Builds a cell with a picture, a count and a frame to tap, and decides which tip a tap brings up.
 * The id travels in the button's tag to ShowPrizeTip, which is a free function because the cells
 * of OpenChestLayer call it too. Equipment gets its own card, and other ids get an ItemShowLayer.
 */
#include "GameLayer/LayerModule/BagLayer/PrizeCell.h"

#include "GameClass/Rules/GoodsRules.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/ItemShowLayer.h"
#include "GameLayer/LayerModule/EquipShowLayer/EquipShowLayer.h"
#include "LocalizedString.h"
#include "engine/ui/ScrollView.h"

using namespace eng;

bool PrizeCell::init(int id, int count) {
  constexpr Vec2 kPicture{25, 25};
  setContentSize(kSize);
  MenuItemButton* button = MenuItemButton::itemFromFrame("tab1_image_bg.png", "tab1_image_selected_bg.png",
                                                         "tab1_image_bg.png", call(this, [](Node* pressed) {
                                                           playWAV("Sound/btn_click.wav");
                                                           ShowPrizeTip(pressed->getTag(), pressed);
                                                         }));
  // The handler has no capture, so the pressed button's tag is what tells it the id.
  button->setTag(id);
  button->setScale(0.8f);
  button->setPosition(kPicture);
  addChild(Menu::create(std::vector<MenuItem*>{button}));
  Sprite* picture = GetSpriteById(id);
  picture->setScale(0.7f);
  picture->setPosition(kPicture);
  addChild(picture);
  parts::text(this, "x" + std::to_string(count), {49, 15}, 10, parts::kLeft);
  return true;
}

void ShowPrizeTip(int id, Node* node) {
  if (GoodsRules::isEquipment(id)) {
    EquipShowLayer* card = EquipShowLayer::createFromSceneFile({id}, false, nullptr, false);
    card->setOperateTitleDelegate(LocalizedString("确定"), {});
    return card->showOnScreen(node);
  }
  // Climbs to the nearest list or window. The node must already stand inside one of them, since
  // nothing else ends the climb.
  Node* place = node;
  while (!dynamic_cast<ScrollView*>(place) && !dynamic_cast<WindowLayer*>(place)) place = place->getParent();
  // From a list it goes one step further up, so that the tip isn't part of what the list scrolls.
  // In OpenChestLayer that parent is the window itself.
  if (dynamic_cast<ScrollView*>(place)) place = place->getParent();
  ItemShowLayer::create(id)->showOnWindow(place, node, 35);
}
