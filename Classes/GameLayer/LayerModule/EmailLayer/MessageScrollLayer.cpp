#include "GameLayer/LayerModule/EmailLayer/MessageScrollLayer.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/EmailLayer/EmailSingleMessage.h"
#include "LocalizedString.h"

using namespace eng;

static constexpr int kRows = 6;

bool MessageScrollLayer::init(MailType type, Callback<int> open) {
  type_ = type;
  open_ = std::move(open);
  if (!PagedLayer::init({.view = {45, 55, EmailSingleMessage::kSize.width, 192},
                         .rows = kRows,
                         .step = {0, EmailSingleMessage::kSize.height},
                         .isVertical = true,
                         .loadsAhead = false}))
    return false;
  pageLabel_ = addPageLabel({238, 37}, 14);
  empty_ = parts::text(
      this, type == SystemMessages ? LocalizedString("当前没有系统消息") : LocalizedString("当前没有邮件"),
      {238, 150}, 14);
  Menu* menu = Menu::create();
  addChild(menu, 2);
  deleteAll_ =
      parts::button(menu, "btn_small_null", {90, 37}, call(this, &MessageScrollLayer::pressBTNdeleteAll),
                    LocalizedString("全部删除", "按钮标题"));
  follow(
      this, [type] { return playerData<PlayerMailData>()->GetMailbox(type); }, &MessageScrollLayer::show);
  return true;
}

void MessageScrollLayer::show(const PlayerMailData::Mailbox& mailbox) {
  reload(std::max(mailbox.total, 0));
  empty_->setVisible(mailbox.total == 0);
  pageLabel_->setVisible(mailbox.total > 0);
  deleteAll_->setEnabled(mailbox.total > 0);
}

void MessageScrollLayer::showMail(int index) {
  showPage(index / kRows);
}

bool MessageScrollLayer::hasThings(int first, int count) {
  return playerData<PlayerMailData>()->GetAllMail(type_, first, count);
}

Node* MessageScrollLayer::makeCell(int index) {
  const CMail* mail = playerData<PlayerMailData>()->GetMail(type_, index);
  return mail ? EmailSingleMessage::create(*mail, open_) : Node::create();
}

void MessageScrollLayer::pressBTNdeleteAll() {
  playWAV("Sound/btn_click.wav");
  const auto newest = [type = type_] {
    const CMail* mail = playerData<PlayerMailData>()->GetMail(type, 0);
    return mail ? mail->id : 0;
  };
  const auto deleteAllMail = [this, newest, shown = newest()] {
    if (newest() != shown) return pressBTNdeleteAll();  // one has come under the question
    playerData<PlayerMailData>()->DelAllMail(type_);
  };
  CustomAlertLayer::GetsharedInstance()->AlertShow(LocalizedString("要删除所有的邮件吗?"), kAlertAsks,
                                                   call(this, deleteAllMail));
}
