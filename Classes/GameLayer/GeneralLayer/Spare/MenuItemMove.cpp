#include "GameLayer/GeneralLayer/Spare/MenuItemMove.h"

void MenuItemMove::selected() {
  if (!isSelected()) setPositionY(getPositionY() - 1);
  MenuItemButton::selected();
}

void MenuItemMove::unselected() {
  if (isSelected()) setPositionY(getPositionY() + 1);
  MenuItemButton::unselected();
}
