/*
 * Fills a cell with an equipment, an item, both or neither, and checks its picture, its ID and its
 * callback. Equipment goes before the item: with 73001 and 24105 the cell shows 73001. An empty
 * cell has the ID 0 and a picture of its own.
 */
#include "GameLayer/GeneralLayer/Spare/ItemCell.h"

#include "GameLayer/GeneralLayer/UIHelper.h"
#include "tests/toolkit/Screen.h"

using namespace eng;

using ItemCells = Screen;

TEST_F(ItemCells, ShowWhatTheyHold) {
  for (const char* atlas : {"ToolsImage.plist", "EquipImage.plist"})
    SpriteFrameCache::shared()->addAtlas(atlas);
  const Equipment sword{73001, 5};
  const struct {
    const Equipment* equipment;
    int item, shown;
  } cases[] = {{&sword, 0, 73001}, {&sword, 24105, 73001}, {nullptr, 24105, 24105}, {nullptr, 0, 0}};
  for (const auto& it : cases) {
    ItemCell* cell = ItemCell::create(it.equipment, it.item, true);
    cell->setPosition(100, 100);
    scene()->addChild(cell);
    int pressed = 0;
    // Only a press that names the cell itself as sender counts.
    cell->setItemCallBackSelector(call(cell, [&](Node* sender) { pressed += sender == cell; }));
    tap({100, 100});
    EXPECT_EQ(pressed, 1);
    EXPECT_EQ(cell->getItemID(), it.shown);
    EXPECT_EQ(cell->getEquipInfo() != nullptr, it.equipment != nullptr);
    const SpriteFrame* picture = it.shown ? GetSpriteById(it.shown)->getDisplayFrame()
                                          : SpriteFrameCache::shared()->find("tab1_image_bg.png");
    EXPECT_EQ(find<Sprite>([](auto*) { return true; }, cell)->getDisplayFrame(), picture);
    // All cells take the same place, so each has to go before the next one is tapped.
    cell->removeFromParent();
  }
}
