/*
 * Lets the player invite others into his alliance, answer applications and withdraw invitations,
 * with one tab for each. Nearly everything goes through showLists(): it first tries to send the
 * invitation that waits in invited_, then fills the grid of the current tab. Both steps may need
 * lists that aren't there yet; showLists() then returns false and leaves the rest to a later call.
 * A tap on a player first asks a question, and the alert's handlers do the work.
 */
#include "GameLayer/LayerModule/AllianceLayer/AllianceInviteLayer.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "LocalizedString.h"

using namespace eng;

// Stays false while the alliance isn't known, so a missing record holds nobody up. With 20 places,
// 20 members count as full and 19 don't.
static bool isFull() {
  AllianceInfo own;
  return alliances()->GetAInfo(own) == 0 &&
         own.memberCount >= localData<LocalAllianceData>()->getALevelDataOne(own.level).members;
}

bool AllianceInviteLayer::init() {
  constexpr float kBottom = 27;
  if (!TabWindow::init(LocalizedString("联盟"))) return false;
  getFrame()->leaveRoomForTabs();
  parts::panel(this, {217, 146}, {408, 206});
  caption_ = parts::text(this, LocalizedString("玩家ID"), {32, kBottom}, 14, parts::kLeft);
  id_ = EditBox::create(Size{80, 20}, NineSlice::createWithFrameName("shurukuang.png", {3, 3, 1, 1}));
  id_->setPosition(125, kBottom);
  id_->setFont("HYb1gj", 12);
  id_->setFontColor(colors::black);
  id_->setPlaceholder(LocalizedString("请输入"));
  id_->setInputMode(InputMode::Decimal);
  addChild(id_, 2);
  button_ = parts::button(getMenu(), "btn_small_null", {375, kBottom},
                          call(this, &AllianceInviteLayer::pressButton), "");

  addTabs({{LocalizedString("邀请入盟"), page(PlayerListLayer::Neighbours)},
           {LocalizedString("批准入盟"), page(PlayerListLayer::Players)},
           {LocalizedString("取消邀请"), page(PlayerListLayer::Players)}},
          {21, 250}, {19, 45}, Approve);
  // Has to follow the tabs and the controls: it shows or hides caption_ and id_, names button_,
  // and showLists() fills the page of the current tab.
  tabChosen(Approve);
  followAlliances(this, &AllianceInviteLayer::showLists);
  closeUnless(this, mayRecruit);
  return true;
}

/// The player comes back to the grid's page that he had left.
std::function<Node*()> AllianceInviteLayer::page(PlayerListLayer::PLAYER_LIST_TYPE type) {
  // The closure keeps the grid, hence mutable: the first call builds it, later ones return the
  // same node. Each call of page() makes its own closure, so the two tabs of type Players don't
  // share a grid.
  return [this, type, grid = Ref<PlayerListLayer>()]() mutable {
    if (grid) return grid.get();
    grid = PlayerListLayer::create(type, PlayerListLayer::usualGrid());
    grid->addPageLabel({197, -16}, 12);
    grid->addPageButtons({162, -16}, {232, -16});
    grid->onChoose(call(this, &AllianceInviteLayer::tapPlayer));
    return grid.get();
  };
}

void AllianceInviteLayer::tabChosen(int tab) {
  caption_->setVisible(tab == Invite);
  id_->setVisible(tab == Invite);
  button_->setTitleString(LocalizedString(tab == Invite ? "邀请" : "刷新"));
  alliances()->UpdateAInfo();
  alliances()->UpdateAAppedList();
  alliances()->UpdateAInviteList();
  showLists();
}

bool AllianceInviteLayer::showLists() {
  // An invitation that can't go out yet holds back the list as well; both wait for the next call.
  if (!sendInvitation()) return false;
  std::vector<unsigned> players;
  if (getTab() == Approve && alliances()->GetAAppedList(players, false) != 0) return false;
  if (getTab() == Withdraw && alliances()->GetAInviteList(players) != 0) return false;
  // The cast holds because page() makes nothing but PlayerListLayer. On the Invite tab neither
  // list is read, so the grid gets an empty one.
  static_cast<PlayerListLayer*>(getPage())->setPlayerList({players.begin(), players.end()});
  return true;
}

void AllianceInviteLayer::pressButton() {
  playWAV("Sound/btn_click.wav");
  if (getTab() == Invite) return inviteByID();
  getTab() == Approve ? alliances()->ClearAAppedList() : alliances()->ClearAInviteList();
  showLists();
}

void AllianceInviteLayer::inviteByID() {
  // Both ends count: 1000001 and 9999998 go through, 1000000 and 9999999 are refused.
  constexpr int kFirst = 1000001, kLast = 9999998;
  if (id_->getText().empty()) return;
  const int player = StringToInteger(id_->getText());
  if (isFull()) return AlertTell(LocalizedString("联盟人数已达上限!"));
  if (player == GeneralDataManage::sharedInstance()->GetPlayID())
    return AlertTell(LocalizedString("你输入的是自己的ID!"));
  if (player < kFirst || player > kLast) return AlertTell(LocalizedString("输入的玩家ID有误!"));
  invite(player);
}

/// Many of those who were invited have answered since.
void AllianceInviteLayer::invite(int player) {
  // There is room for one: a second call before the first is sent replaces it.
  invited_ = player;
  alliances()->ClearAInviteList();
  showLists();
}

/// False while the open invitations are on their way.
bool AllianceInviteLayer::sendInvitation() {
  std::vector<unsigned> open;
  if (invited_ == 0) return true;
  if (alliances()->GetAInviteList(open) != 0) return false;
  // Emptied before anything is sent or told, so the next showLists() doesn't repeat it. While the
  // list was missing, invited_ kept its value for another try.
  const unsigned player = unsigned(std::exchange(invited_, 0));
  if (open.size() >= AllianceRules::kMostInvitations) {
    AlertTell(LocalizedString("联盟邀请已达上限10人!"));
  } else if (std::ranges::find(open, player) != open.end()) {
    AlertTell(LocalizedString("该玩家已被你的联盟邀请!"));
  } else {
    whenDone(alliances()->InvitePlayer(player),
             call(this, [] { AlertTell(LocalizedString("成功发送邀请!")); }), "邀请失败!",
             {{AllianceRules::HasAlliance, "该玩家已经加入联盟!"},
              {AllianceRules::HasApplied, "该玩家已经申请联盟!"},
              {AllianceRules::IsInvited, "该玩家已被联盟邀请!"},
              {AllianceRules::LeftToday, "该玩家退出联盟未满一天,现在不能邀请!"}});
  }
  return true;
}

void AllianceInviteLayer::tapPlayer(int player) {
  const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player);
  const std::string name = info ? info->nickname : "player" + std::to_string(player);
  // Takes name by reference, which works because the question is formatted before tapPlayer()
  // returns; the handlers, which run later, hold the player by value.
  const auto ask = [this, &name](const char* question, const char* yes, const char* no, AlertHandler ok,
                                 AlertHandler cancel = {}) {
    auto* alert = CustomAlertLayer::GetsharedInstance();
    alert->AlertShow(LocalizedFormat(question, "", {name}), kAlertAsks, std::move(ok), std::move(cancel));
    alert->SetStrInYesNO(yes, no);
  };
  const auto operate = [this, player](auto operation, const char* failed) {
    const auto send = [=] {
      whenDone((alliances()->*operation)(unsigned(player)), {}, failed,
               {{AllianceRules::IsFull, "联盟人数已达上限!"}});
    };
    return call(this, send);
  };
  switch (getTab()) {
    case Invite:
      if (isFull()) return AlertTell(LocalizedString("联盟成员已达上限!"));
      return ask("邀请 %s 加入联盟.", LocalizedString("邀请"), nullptr,
                 call(this, [this, player] { invite(player); }));
    case Approve:
      if (isFull()) return AlertTell(LocalizedString("联盟人数已达上限!"));
      // Here "no" is an answer too: it rejects the application, while in the other two cases it
      // has no handler.
      return ask("审核 %s 的入盟申请.", LocalizedString("同意"), LocalizedString("拒绝"),
                 operate(&AllianceInfoDataManage::ApproveApp, kOperationFailed),
                 operate(&AllianceInfoDataManage::RejectApp, kOperationFailed));
    default:
      return ask("取消 %s 的入盟邀请.", nullptr, nullptr,
                 operate(&AllianceInfoDataManage::CancelInvite, "取消邀请失败!"));
  }
}
