#include "GameLayer/LayerModule/ChatLayer/ChatPlayerMenu.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/FriendLayer/FriendInfoLayer.h"

using namespace eng;

void ChatPlayerMenu::show(const Node* node, const ChatPartner& player, const char* thirdTitle,
                          Callback<int> third) {
  ShowBeside(create(player, thirdTitle, std::move(third)), node, kTag);
}

bool ChatPlayerMenu::init(const ChatPartner& player, const char* thirdTitle, Callback<int> third) {
  constexpr Size kSize{100, 140};
  if (!Layer::init()) return false;
  takeTouches();
  setContentSize(kSize);
  NineSlice* back = NineSlice::createWithFile("tips.png");
  back->setPreferredSize(kSize);
  back->setPosition(kSize.width / 2, kSize.height / 2);
  addChild(back);

  Menu* menu = Menu::create();
  addChild(menu);
  const auto add = [&](const char* title, float y, Callback<int> press) {
    const auto pressed = [this, id = player.player, press = std::move(press)] {
      press(id);
      removeFromParent();
    };
    parts::button(menu, "btn_small_null", {kSize.width / 2, y}, call(this, pressed),
                  LocalizedString(title, "好友"));
  };
  add("加为好友", 110,
      call(this, [](int player) { playerData<FriendInfoDataManage>()->RequestAddFriend(player); }));
  add("查看详情", 70, call(this, FriendInfoLayer::show));
  if (!third)
    third = call(this, [player] { post("CHANGE_TO_PRIVATE_CHAT", TDataType<ChatPartner>::create(player)); });
  add(thirdTitle, 30, std::move(third));
  return true;
}

bool ChatPlayerMenu::onTouchBegan(Touch* touch, TouchEvent*) {
  if (isTouchableAt(touch->getLocation())) return true;
  removeFromParent();
  return false;
}
