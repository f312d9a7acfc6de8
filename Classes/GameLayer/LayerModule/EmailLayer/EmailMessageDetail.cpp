#include "GameLayer/LayerModule/EmailLayer/EmailMessageDetail.h"

#include <algorithm>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/Rules/MailRules.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/MailModule/SpyReport.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FlyUpMessageLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "GameLayer/LayerModule/BarracksLayer/AllianceDetailLayer.h"
#include "GameLayer/LayerModule/BattleReportLayer/BattleReportLayer.h"
#include "GameLayer/LayerModule/EmailLayer/EmailLayer.h"
#include "GameLayer/LayerModule/EmailLayer/MailParts.h"
#include "engine/touch/TouchDispatcher.h"
#include "engine/ui/ScrollView.h"

using namespace eng;

namespace {

constexpr float kBottom = 37;  // the lower buttons
constexpr Size kText{360, 124};
constexpr float kTextSize = 11;

Node* makeLine(const std::string& text) {
  auto* line = LabelTTFAutoResize::create(text, {kText.width, 0}, Align::Left, "HYb1gj", kTextSize);
  line->setColor(colors::black);
  return line;
}

Node* makeRow(const std::vector<std::string>& cells, size_t columns) {
  Node* row = Node::create();
  row->setContentSize({kText.width, 15});
  const float step = kText.width / float(columns);
  for (size_t i = 0; i < cells.size(); ++i)
    parts::text(row, cells[i], {step * float(i), 7}, kTextSize, parts::kLeft);
  return row;
}

/// The levels and then the numbers of the soldiers that have helped an ally.
std::optional<PlayerArmyInfo> readHelpers(const std::vector<std::string>& fields) {
  PlayerArmyInfo army;
  const size_t classes = army.levels.size();
  if (fields.size() < 2 * classes) return {};
  for (size_t i = 0; i < classes; ++i) {
    army.levels[i] = StringToInteger(fields[i]);
    army.counts[i] = StringToInteger(fields[classes + i]);
  }
  return army;
}

}  // namespace

bool EmailMessageDetail::init(int id, Callback<int> open, Callback<int> back) {
  auto* mails = playerData<PlayerMailData>();
  const CMail* mail = mails->GetMail(id);
  if (!mail) return false;
  mails->MakeMailAsRead(id);
  mail_ = *mail;
  open_ = std::move(open);
  back_ = std::move(back);
  follow(this, &EmailMessageDetail::read, &EmailMessageDetail::setCMail);
  follow(this, &EmailMessageDetail::setUpDownMesState);
  return true;
}

EmailMessageDetail::Shown EmailMessageDetail::read() const {
  const CMail* mail = playerData<PlayerMailData>()->GetMail(mail_.id);
  return {mail ? *mail : mail_, mail != nullptr};
}

void EmailMessageDetail::setCMail(const Shown& shown) {
  mail_ = shown.mail;
  if (view_) view_->removeFromParent();
  view_ = Node::create();
  addChild(view_);
  menu_ = Menu::create();
  view_->addChild(menu_, 1);

  const PlayerInfo* sender = playerData<GamePlayerInfoManage>()->GetPlayInfo(mail_.senderId);
  const std::string name = mail_.type == SystemMessages ? LocalizedString("系统管理员", "发信人")
                           : sender                     ? sender->nickname
                                                        : std::to_string(mail_.senderId);
  mailparts::line(view_, LocalizedString("主题"), 224, 250)->setText(mail_.title);
  mailparts::line(view_, LocalizedString("发信人"), 201, 250)->setText(name);
  addText();

  addButton(LocalizedString("返回"), {390, 224}, call(this, [this] { back_(getForwardMes() + 1); }));
  const bool letter = mail_.type == PlayerMail;
  forward_ = addButton(LocalizedString("上一封"), {letter ? 210.f : 300.f, kBottom},
                       call(this, [this] { turnTo(getForwardMes()); }));
  next_ = addButton(LocalizedString("下一封"), {letter ? 300.f : 390.f, kBottom},
                    call(this, [this] { turnTo(getNextMes()); }));
  setUpDownMesState();
  if (shown.exists) addAction();
}

void EmailMessageDetail::addText() {
  mailparts::textFrame(view_);
  auto* text = ScrollView::create(kText);
  text->setPosition(58, 54);
  view_->addChild(text, 1);
  std::string content = mail_.content;
  if (content.ends_with('\n')) content.pop_back();  // a table follows
  std::vector<Node*> lines = {makeLine(mail_.extraText), makeLine(content)};
  SpyReport report;
  if (mail_.messageType == MessageType::SpyReport && ReadSpyReport(mail_.reportFields, report)) {
    if (!report.above.empty()) lines.push_back(makeLine(report.above));
    for (const auto& row : report.rows) lines.push_back(makeRow(row, report.rows[0].size()));
    for (const std::string& line : report.below) lines.push_back(makeLine(line));
  }
  SetListCells(text, lines);
}

MenuItem* EmailMessageDetail::addButton(const char* title, Vec2 place, Callback<> press) {
  const auto click = [press = std::move(press)] {
    playWAV("Sound/btn_click.wav");
    press();
  };
  return parts::button(menu_, "btn_small_null", place, call(this, click), title);
}

void EmailMessageDetail::addAction() {
  const Vec2 place{mail_.type == PlayerMail ? 390.f : 210.f, kBottom};
  if (mail_.type == PlayerMail) {
    addButton(LocalizedString("回复"), place, call(this, &EmailMessageDetail::writeBack));
    return;
  }
  switch (mail_.messageType) {
    case MessageType::FriendRequest:
      addButton(LocalizedString("同意"), place, call(this, [this] { answerFriend(true); }));
      addButton(LocalizedString("拒绝"), {120, kBottom}, call(this, [this] { answerFriend(false); }));
      return;
    case MessageType::MarchBegun:
      addButton(LocalizedString("请求支援"), place, call(this, &EmailMessageDetail::askForSupport));
      return;
    case MessageType::OwnAttack:
    case MessageType::Attacked:
      if (const auto report = readBattleReport(mail_.reportFields))
        addButton(LocalizedString("查看详情"), place,
                  call(this, [report = *report] { BattleReportLayer::show(report); }));
      return;
    case MessageType::Helped:
      if (const auto army = readHelpers(mail_.reportFields))
        addButton(LocalizedString("查看详情"), place,
                  call(this, [army = *army] { AllianceDetailLayer::createWithArmyInfo(army)->open(); }));
      return;
  }
  if (!mail_.HasAttachment()) return;
  parts::sprite(view_, "tab1_image_bg.png", {112, 35}, 0.55f);
  Sprite* icon = GetSpriteById(mail_.attachmentId);
  icon->setPosition(112, 35);
  icon->setScale(0.43f);
  view_->addChild(icon);
  parts::text(view_, "x" + std::to_string(mail_.attachmentCount), {132, 35}, 14, parts::kLeft);
  addButton(mail_.claimed ? LocalizedString("已领取") : LocalizedString("领取附件"), place,
            call(this, &EmailMessageDetail::claimAttachment))
      ->setEnabled(!mail_.claimed);
}

// The mails before and behind this one, which may be gone

int EmailMessageDetail::getForwardMes() const {
  const auto& mails = playerData<PlayerMailData>()->GetMailbox(mail_.type).mails;
  return int(std::ranges::count_if(mails, [this](const CMail& mail) { return mail.id > mail_.id; })) - 1;
}

int EmailMessageDetail::getNextMes() const {
  const auto& mails = playerData<PlayerMailData>()->GetMailbox(mail_.type).mails;
  return int(std::ranges::count_if(mails, [this](const CMail& mail) { return mail.id >= mail_.id; }));
}

void EmailMessageDetail::setUpDownMesState() {
  auto* mails = playerData<PlayerMailData>();
  forward_->setEnabled(getForwardMes() >= 0);
  next_->setEnabled(getNextMes() < mails->GetMailSize(mail_.type));
  const CMail* awaited = mails->GetMail(mail_.type, awaited_);
  if (awaited) open_(awaited->id);
}

void EmailMessageDetail::turnTo(int index) {
  auto* mails = playerData<PlayerMailData>();
  if (!mails->GetAllMail(mail_.type, index, 1)) {
    awaited_ = index;
    TouchDispatcher::shared()->wake();  // one may turn on quickly
  } else if (const CMail* mail = mails->GetMail(mail_.type, index)) {
    open_(mail->id);
  }
}

// What the player does about it

void EmailMessageDetail::writeBack() {
  if (auto* window = EmailLayer::getInstance()) window->writeMail(mail_.senderId, mail_.title);
}

void EmailMessageDetail::claimAttachment() {
  if (playerData<StorageDataManage>()->isStorageWillFull(mail_.attachmentId, mail_.attachmentCount))
    return tell("背包空间不足");
  playerData<PlayerMailData>()->MakeAttachmentClaimed(mail_.id);
}

void EmailMessageDetail::answerFriend(bool accept) {
  const auto validate = [this, accept] { playerData<PlayerMailData>()->ValidateFriend(mail_.id, accept); };
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      accept ? LocalizedString("同意该好友请求.") : LocalizedString("拒绝该好友请求."), kAlertAsks,
      call(this, validate));
}

void EmailMessageDetail::askForSupport() {
  if (!alliances()->HaveAlliance())
    return tell("您还未加入联盟,请加入联盟.只有联盟成员才可以向其它成员请求支援!");
  CustomAlertLayer::GetsharedInstance()->AlertShow(LocalizedString("向盟友请求支援吗?"), kAlertAsks,
                                                   call(this, &EmailMessageDetail::Email_AppealToAlliance));
}

void EmailMessageDetail::Email_AppealToAlliance() {
  const auto done = [] { FlyUpMessageLayer::GetsharedInstance()->setMessage(LocalizedString("发送成功!")); };
  whenDone(alliances()->AppealToAlliance(), call(this, done), "发送失败!");
}
