/*
 * Lays the awards from a chest out in a grid of four columns that scrolls up and down. init sizes
 * the container by the number of rows and createGoodCell fills it. A tap on a cell hands the
 * award's id to ShowPrizeTip, which finds its way from the pressed button up to this window.
 */
#include "GameLayer/LayerModule/BagLayer/OpenChestLayer.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/PrizeCell.h"
#include "LocalizedString.h"
#include "engine/ui/ScrollView.h"

using namespace eng;

bool OpenChestLayer::init(const std::vector<Award_Struct>& awards) {
  constexpr int kColumns = 4;
  constexpr float kColumnWidth = 64, kRowHeight = 70;
  constexpr Size kView{270, 140};
  if (!WindowLayer::init(LocalizedString("宝箱", "宝箱"), {300, 200})) return false;

  // Rounds up, so that a last row that isn't full still gets its height: 9 awards give (9 + 3) / 4
  // = 3 rows, and none give 0.
  const size_t rows = (awards.size() + kColumns - 1) / kColumns;
  Node* container = Node::create();
  container->setContentSize({kView.width, kRowHeight * float(rows)});
  for (size_t i = 0; i < awards.size(); ++i) {
    Node* cell = createGoodCell(awards[i]);
    // Rows are counted from the top while y grows upwards. With 9 awards the container is 210
    // high, and the award at index 5 is in column 1 of row 1, at x = 14 + 64 = 78 and y = 210 -
    // 140 + 5 = 75.
    cell->setPosition(14 + kColumnWidth * float(i % kColumns),
                      container->getContentSize().height - kRowHeight * float(i / kColumns + 1) + 5);
    container->addChild(cell);
  }
  auto* view = ScrollView::create(kView, container);
  view->setDirection(ScrollDirection::Vertical);
  // Starts at the first row. Three rows give 140 - 210 = -70, and a single row gives 70, which
  // lifts it to the top of the view.
  view->setContentOffset({0, kView.height - container->getContentSize().height});
  view->setPosition(15, 20);
  addChild(view);
  return true;
}

Node* OpenChestLayer::createGoodCell(const Award_Struct& award) {
  Node* cell = Node::create();
  MenuItemButton* button = MenuItemButton::itemFromFrame("tab1_image_bg.png", "tab1_image_selected_bg.png",
                                                         "tab1_image_bg.png", call(this, [](Node* pressed) {
                                                           playWAV("Sound/btn_click.wav");
                                                           ShowPrizeTip(pressed->getTag(), pressed);
                                                         }));
  // The handler captures nothing and reads the id from this tag.
  button->setTag(award.id);
  button->setScale(0.85f);
  Menu* menu = Menu::create(std::vector<MenuItem*>{button});
  cell->addChild(menu);
  Sprite* picture = GetSpriteById(award.id);
  picture->setScale(0.75f);
  cell->addChild(picture);
  for (Node* node : std::initializer_list<Node*>{button, picture}) node->setPosition(25, 37);
  parts::text(cell, "+" + std::to_string(award.count), {25, 2}, 10)->setColor({255, 127, 0});
  return cell;
}
