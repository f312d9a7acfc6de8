#include "GameLayer/GeneralLayer/Spare/ItemCell.h"

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "engine/ui/Menu.h"

using namespace eng;

static constexpr float kCellSize = 95;

bool ItemCell::init(const Equipment* equipment, int itemID, bool inStore) {
  if (!Layer::init()) return false;
  if (equipment) equipment_ = *equipment;
  itemID_ = itemID;
  isInStore_ = inStore;
  setContentSize({kCellSize, kCellSize});
  setAnchorCountsForPosition(true);

  const std::string frame = GetGoodsBGImg(getItemID());
  MenuItem* button = MenuItemButton::itemFromFrame(frame.c_str(), frame.c_str(), frame.c_str(),
                                                   call(this, &ItemCell::ItemButtonCallBack));
  button->setPosition(kCellSize / 2, kCellSize / 2);
  addChild(Menu::create(std::vector<MenuItem*>{button}));
  if (getItemID() != 0) {
    Sprite* picture = GetSpriteById(getItemID());
    picture->setPosition(button->getPosition());
    addChild(picture);
  }
  return true;
}
