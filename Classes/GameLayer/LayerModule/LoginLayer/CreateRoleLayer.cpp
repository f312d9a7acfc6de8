#include "GameLayer/LayerModule/LoginLayer/CreateRoleLayer.h"

#include "GameFunction.h"
#include "GameLayer/CGeneralLayerManage.h"
#include "GameLayer/GeneralLayer/LocalizedString.h"
#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "engine/text/BitmapLabel.h"
#include "engine/ui/Menu.h"

using namespace eng;

bool CreateRoleLayer::init() {
  if (!ColorLayer::init(colors::black, 150)) return false;
  const auto [width, height] = getContentSize();
  BitmapLabel* title = BitmapLabel::create(LocalizedString("创建角色", "创建角色"), "font_chn_28.fnt");
  title->setPosition(width / 2, height / 2 + 30);
  addChild(title);
  auto* done = MenuItemButton::itemFromFrameAndTitle("btn_null.png", LocalizedString("完成创建", "完成创建"),
                                                     12, call(this, &CreateRoleLayer::createDonePressed));
  done->setPosition(width / 2, height / 2 - 30);
  addChild(Menu::create(std::vector<MenuItem*>{done}));
  takeTouches(Menu::kDefaultPriority);
  return true;
}

void CreateRoleLayer::createDonePressed() {
  playWAV("Sound/btn_click.wav");
  CGeneralLayerManage::SharedIntance()->GotoScene(kSceneMainCity);
}
