#include "GameLayer/GeneralLayer/MenuItemTab.h"

bool MenuItemTab::initFromFrameAndTitle(const char* normal, const char* selected, const char* disabled,
                                        const char* title, float size, eng::MenuHandler handler,
                                        eng::Color color) {
  if (!MenuItemButton::initFromFrameAndTitle(normal, selected, disabled, title, size, std::move(handler),
                                             color)) {
    return false;
  }
  if (getTitle()) getTitle()->setScale(1.2f);
  return true;
}
