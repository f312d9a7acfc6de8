/*
 * Adds a button to the plain tip of ItemShowLayer. Gem 0 stands for an empty socket and picks the
 * title, the empty text and the button's caption.
 */
#include "GameLayer/LayerModule/BagLayer/SocketTip.h"

#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "LocalizedString.h"

using namespace eng;

bool SocketTip::init(int gem, Callback<> change) {
  constexpr float kButtonRoom = 36;
  const std::string title = gem == 0 ? LocalizedString("该宝石孔未镶嵌宝石", "提示") : GetGoodsName(gem);
  if (!ItemShowLayer::init(title, gem == 0 ? "" : GetGoodsDescribe(gem), kButtonRoom)) return false;
  change_ = std::move(change);
  Menu* menu = Menu::create();
  parts::button(menu, "btn_green", {getContentSize().width / 2, 22}, call(this, &SocketTip::press),
                gem == 0 ? LocalizedString("镶嵌", "按钮") : LocalizedString("卸下", "按钮"));
  addChild(menu);
  return true;
}

void SocketTip::press() {
  // The callback runs first, because removal can free the tip and change_ along with it.
  change_();
  removeFromParent();
}
