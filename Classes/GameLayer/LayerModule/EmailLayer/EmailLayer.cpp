#include "GameLayer/LayerModule/EmailLayer/EmailLayer.h"

#include "GameClass/CAutoLoginModule.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/EmailLayer/EmailMessageLayer.h"
#include "GameLayer/LayerModule/EmailLayer/EmailWriteLayer.h"
#include "LocalizedString.h"

using namespace eng;

static Weak<EmailLayer> emailLayer;

EmailLayer* EmailLayer::getInstance() {
  return emailLayer;
}

bool EmailLayer::init() {
  if (!TabWindow::init(LocalizedString("邮件", "标题"))) return false;
  emailLayer = this;
  getFrame()->leaveRoomForTabs();
  counter_ = parts::text(this, "", {406, 274}, 14, parts::kRight);
  counter_->setColor(colors::white);
  for (const MailType type : {SystemMessages, PlayerMail}) playerData<PlayerMailData>()->InitMailData(type);
  addTabs({{LocalizedString("消息", "系统消息"), keptPage<EmailMessageLayer>(SystemMessages)},
           {LocalizedString("收信", "收件箱"), keptPage<EmailMessageLayer>(PlayerMail)},
           {LocalizedString("写信", "写信"), keptPage<EmailWriteLayer>()}},
          {21, 250}, {-19.6f, 4});
  follow(this, &EmailLayer::InitMailNums);
  return true;
}

void EmailLayer::InitMailNums() {
  constexpr int kCapacity = 200;
  auto* mails = playerData<PlayerMailData>();
  for (const MailType type : {SystemMessages, PlayerMail})  // after a new login
    if (!mails->IsMailDataInited(type) && !CAutoLoginModule::GetInstance()->isAutoLogin())
      mails->InitMailData(type);
  if (getTab() != WritingTab) mails->FetchNewMails();
  const int count = mails->GetMailSize(SystemMessages) + mails->GetMailSize(PlayerMail);
  counter_->setString(std::to_string(count) + "/" + std::to_string(kCapacity));
  counter_->setVisible(getTab() != WritingTab);
}

void EmailLayer::writeMail(int receiver, const std::string& subject) {
  chooseTab(WritingTab);
  static_cast<EmailWriteLayer*>(getPage())->writeMail(receiver, subject);
}
