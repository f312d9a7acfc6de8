#include "GameLayer/LayerModule/EmailLayer/EmailWriteLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/Rules/MailRules.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/MailModule/MailNetModule.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/EmailLayer/MailParts.h"
#include "GameLayer/LayerModule/FriendLayer/EmailFriendListLayer.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"

using namespace eng;

static constexpr Color kPlaceholder{100, 100, 100};
static const Rect kContent{58, 54, 360, 124};

bool EmailWriteLayer::init() {
  if (!Layer::init()) return false;
  takeTouches(kDefaultPriority, false);
  receiverBox_ = mailparts::line(this, LocalizedString("收信人"), 224, 180);
  subject_ = mailparts::line(this, LocalizedString("主题"), 201, 180);
  subject_->setTouchEnabled(true);
  subject_->setReturnKind(ReturnKind::Done);
  subject_->setPlaceholder(LocalizedString("请输入"));
  subject_->setPlaceholderColor(kPlaceholder);

  mailparts::textFrame(this);
  content_ = TextField::create(LocalizedString("请输入内容..."),
                               {.size = 12, .box = kContent.size(), .align = Align::Left});
  content_->setColor(colors::black);
  content_->setPlaceholderColor(kPlaceholder);
  content_->setAnchorPoint(0, 0);
  content_->setPosition(kContent.origin());
  addChild(content_, 1);

  Menu* menu = Menu::create();
  addChild(menu, 2);
  const auto add = [&](const char* title, Vec2 place, auto handler) {
    parts::button(menu, "btn_small_null", place, call(this, handler), title);
  };
  add(LocalizedString("好友", "按钮标题"), {390, 224}, &EmailWriteLayer::pressBTNFriend);
  add(LocalizedString("发送", "按钮标题"), {390, 37}, &EmailWriteLayer::pressBTNSend);
  union_ = MenuItemImage::create(Sprite::createWithFrameName("dobu_select.png"),
                                 Sprite::createWithFrameName("dobu_select2.png"), nullptr,
                                 call(this, &EmailWriteLayer::pressBTNUnion));
  union_->setPosition(298, 224);
  union_->setName("union");
  menu->addChild(union_);
  unionLabel_ = parts::text(this, LocalizedString("盟内"), {312, 224}, 12, parts::kLeft);

  follow(this, &EmailWriteLayer::SetReceiveName);
  NotificationCenter::shared()->observe("SEND_EMAIL_SUCCESS", call(this, &EmailWriteLayer::sendEmailSuc));
  setLetter(PlayerMailData::draft());
  return true;
}

void EmailWriteLayer::setLetter(const Letter& letter) {
  subject_->setText(letter.subject);
  content_->setString(letter.content);
  setReceiveID(letter.receiver);
}

void EmailWriteLayer::onExit() {
  const Letter letter = getLetter();
  PlayerMailData::draft() = letter == sent_ ? Letter() : letter;
  Layer::onExit();
}

void EmailWriteLayer::onTouchEnded(Touch* touch, TouchEvent*) {
  kContent.contains(convertToNodeSpace(touch->getLocation())) ? content_->attach() : content_->detach();
}

// The receiver

void EmailWriteLayer::SetReceiveName() {
  AllianceInfo alliance;
  const int own = GeneralDataManage::sharedInstance()->GetPlayID();
  const bool isKnown = AllianceInfoDataManage::GetIntance()->GetAInfo(alliance) == 0;
  const bool leads = isKnown && alliance.positionOf(unsigned(own)) >= AllianceRules::Manager;
  union_->setVisible(leads);
  unionLabel_->setVisible(leads);
  if (isKnown && !leads && receiver_ == kWholeAlliance) receiver_ = 0;
  receiver_ == kWholeAlliance ? union_->selected() : union_->unselected();

  const PlayerInfo* player = playerData<GamePlayerInfoManage>()->GetPlayInfo(receiver_);
  receiverBox_->setText(receiver_ == 0                ? LocalizedString("请选择收件人")
                        : receiver_ == kWholeAlliance ? LocalizedString("盟内")
                        : player                      ? player->nickname
                                                      : std::to_string(receiver_));
}

void EmailWriteLayer::setReceiveID(int id) {
  receiver_ = id;
  SetReceiveName();
  if (id != 0 && id != kWholeAlliance) FetchPlayers({id}, askedPlayers_);
}

void EmailWriteLayer::writeMail(int receiver, const std::string& subject) {
  const std::string line = LocalizedFormat("回复：%s ", "回复的主题", {subject});
  setLetter({receiver, cutUtf8(line, MailRules::kLongestSubject), line});
}

void EmailWriteLayer::pressBTNFriend() {
  playWAV("Sound/btn_click.wav");
  EmailFriendListLayer::create(call(this, &EmailWriteLayer::setReceiveID))->open();
}

void EmailWriteLayer::pressBTNUnion() {
  playWAV("Sound/btn_click.wav");
  setReceiveID(receiver_ == kWholeAlliance ? 0 : kWholeAlliance);
}

std::vector<int> EmailWriteLayer::getReceivers() const {
  if (receiver_ != kWholeAlliance) return {receiver_};
  AllianceInfo alliance;
  AllianceInfoDataManage::GetIntance()->GetAInfo(alliance);
  std::vector<int> receivers = {int(alliance.president)};
  for (const auto* members : {&alliance.managers, &alliance.members})
    for (const AllianceMember& member : *members) receivers.push_back(int(member.player));
  return receivers;
}

// Sending

void EmailWriteLayer::pressBTNSend() {
  using namespace MailRules;
  playWAV("Sound/btn_click.wav");
  const Letter letter = getLetter();
  const auto tellLength = [](const char* text, size_t excess) {
    AlertTell(LocalizedFormat(text, "写信", {excess}));
  };
  if (letter.receiver == 0) return tell("收信人不能为空!");
  if (letter.subject.empty()) return tell("主题不能为空!");
  if (letter.content.empty()) return tell("内容不能为空!");
  if (letter.subject.size() > kLongestSubject)
    return tellLength("主题超过%d个字符.", letter.subject.size() - kLongestSubject);
  if (letter.content.size() > kLongestContent)
    return tellLength("内容超过%d个字符.", letter.content.size() - kLongestContent);
  if (letter == sent_) return tell("该邮件已发送成功!");
  const auto send = [this, letter] {
    if (netModule<MailNetModule>()->SendMail(getReceivers(), letter.subject, letter.content))
      sending_ = letter;
  };
  if (receiver_ != kWholeAlliance) return send();
  // Others have joined and left while he wrote.
  AllianceInfoDataManage::GetIntance()->UpdateMemberList(
      call(this, [send](bool came) { came ? send() : tell("发送失败!"); }));
}

void EmailWriteLayer::sendEmailSuc(Object* done) {
  const auto* result = dynamic_cast<TDataType<bool>*>(done);
  if (!result || sending_.receiver == 0) return;
  if (result->GetValue()) sent_ = sending_;
  sending_ = {};
  tell(result->GetValue() ? "发送成功!" : "发送失败!");
}
