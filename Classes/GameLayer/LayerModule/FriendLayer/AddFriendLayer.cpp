#include "GameLayer/LayerModule/FriendLayer/AddFriendLayer.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerListLayer.h"
#include "GameLayer/LayerModule/WorldMapLayer/CellForm.h"

using namespace eng;

bool AddFriendLayer::init() {
  if (!TabWindow::init(LocalizedString("添加好友", "好友"))) return false;
  getFrame()->leaveRoomForTabs();
  const Ref<PlayerListLayer> grid =
      PlayerListLayer::create(PlayerListLayer::Neighbours, PlayerListLayer::usualGrid());
  grid->onChoose(call(this, &AddFriendLayer::pressPlayer));
  grid->addPageLabel({30, -15}, 12);
  addTabs({{LocalizedString("邻居", "好友"), [grid] { return grid.get(); }}}, {21, 250}, {21, 45});

  parts::text(this, LocalizedString("玩家ID", "好友"), {165, 30}, 14, parts::kRight)->setZOrder(2);
  id_ = NumberBox(this, {215, 30}, LocalizedString("请输入", "好友"), 7);
  id_->setZOrder(2);
  parts::button(getMenu(), "btn_small_null", {348, 30}, call(this, &AddFriendLayer::pressBTNAddFriend),
                LocalizedString("添加好友", "好友"));
  return true;
}

static void askToBeFriend(int player) {
  playerData<FriendInfoDataManage>()->RequestAddFriend(player);
}

void AddFriendLayer::pressPlayer(int player) {
  CustomAlertLayer::GetsharedInstance()->AlertShow(LocalizedString("是否添加该好友?"), kAlertAsks,
                                                   call(this, [player] { askToBeFriend(player); }));
}

void AddFriendLayer::pressBTNAddFriend() {
  constexpr int kFirst = 1000001, kLast = 9999998;
  playWAV("Sound/btn_click.wav");
  const std::string& text = id_->getText();
  if (text.empty()) return;
  const int player = StringToInteger(text);
  if (player == GeneralDataManage::sharedInstance()->GetPlayID()) return tell("无法添加自己为好友!");
  if (player < kFirst || player > kLast) return tell("输入的玩家ID有误!");
  askToBeFriend(player);
}
