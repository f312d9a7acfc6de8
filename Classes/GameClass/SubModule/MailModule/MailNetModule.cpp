#include "GameClass/SubModule/MailModule/MailNetModule.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"

namespace {

constexpr int kMailGroup = 0x100a;
constexpr int kMessagesBack = 4;

i32 sender() {
  return GeneralDataManage::sharedInstance()->GetPlayID();
}

CMail readMail(CommandMessage* message, MailType type) {
  CMail mail{.type = type};
  mail.id = message->ReadInt();
  mail.senderId = message->ReadInt();
  mail.title = message->ReadString();
  mail.content = message->ReadString();
  if (type == SystemMessages) mail.messageType = message->ReadInt();
  mail.read = message->ReadShort() != 0;
  mail.extraText = message->ReadString();
  mail.attachmentId = message->ReadInt();
  mail.attachmentCount = message->ReadCount();
  mail.claimed = message->ReadShort() != 0;
  return mail;
}

}  // namespace

void MailNetModule::ReqNewMailNumber() {
  send(kMailGroup, 21);
}

bool MailNetModule::GetMailListSize(MailType type) {
  return ask(kMailGroup, 19, sender(), i32(type));
}

bool MailNetModule::GetMailList(MailType type, int start, int count) {
  return ask(kMailGroup, type == PlayerMail ? 1 : 3, sender(), i32(start), i32(count));
}

bool MailNetModule::SendMail(const std::vector<int>& receivers, const std::string& title,
                             const std::string& content) {
  constexpr i16 kLetter = 1;
  return ask(kMailGroup, 5, sender(), List<u16, i32>(receivers.begin(), receivers.end()), title, content,
             kLetter, i32(0));
}

bool MailNetModule::DelMail(const std::vector<int>& ids) {
  return ask(kMailGroup, 8, sender(), List<i16, i32>(ids.begin(), ids.end()));
}

bool MailNetModule::DelAllMail(MailType type) {
  return ask(kMailGroup, 23, sender(), u8(type));
}

bool MailNetModule::MakeAttachmentClaimed(int id) {
  return ask(kMailGroup, 12, sender(), i32(id));
}

bool MailNetModule::MakeMailAsRead(int id) {
  return send(kMailGroup, 17, sender(), i32(id));
}

void MailNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<MailNetModule> kReplies[] = {
      {kMailGroup, 2, &MailNetModule::GetMailListBack, kEndsWait},
      {kMailGroup, kMessagesBack, &MailNetModule::GetMailListBack, kEndsWait},
      {kMailGroup, 6, &MailNetModule::SendMailBack, kEndsWait},
      {kMailGroup, 9, &MailNetModule::DelMailBack, kEndsWait},
      {kMailGroup, 13, &MailNetModule::MakeAttachmentClaimedBack, kEndsWait},
      {kMailGroup, 20, &MailNetModule::GetMailSizeBack, kEndsWait},
      {kMailGroup, 22, &MailNetModule::ReqNewMailNumberBack},
      {kMailGroup, 24, &MailNetModule::DelAllMailBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}

void MailNetModule::ReqNewMailNumberBack(CommandMessage* message) {
  const int unread = message->ReadShort();
  if (!message->CheckError()) playerData<PlayerMailData>()->UnreadTold(unread);
}

void MailNetModule::GetMailListBack(CommandMessage* message) {
  const MailType type = message->Action() == kMessagesBack ? SystemMessages : PlayerMail;
  const int result = message->ReadByte();
  std::vector<CMail> mails;
  if (result == 1) mails = message->ReadList(message->ReadUShort(), [&] { return readMail(message, type); });
  auto* store = playerData<PlayerMailData>();
  agreed(message, result) ? store->FeedMail(type, std::move(mails)) : store->FetchFailed(type);
}

void MailNetModule::SendMailBack(CommandMessage* message) {
  post("SEND_EMAIL_SUCCESS", TDataType<bool>::create(agreed(message, message->ReadByte())));
}

void MailNetModule::DelMailBack(CommandMessage* message) {
  playerData<PlayerMailData>()->MailDeleted(agreed(message, message->ReadByte()));
}

void MailNetModule::MakeAttachmentClaimedBack(CommandMessage* message) {
  playerData<PlayerMailData>()->AttachmentClaimed(agreed(message, message->ReadByte()));
}

void MailNetModule::GetMailSizeBack(CommandMessage* message) {
  const int result = message->ReadByte();
  const int kind = message->ReadShort(), total = message->ReadInt();
  if (agreed(message, result))
    playerData<PlayerMailData>()->SetMailSize(kind == 0 ? SystemMessages : PlayerMail, total);
}

void MailNetModule::DelAllMailBack(CommandMessage* message) {
  const int result = message->ReadByte(), unread = result == 1 ? message->ReadShort() : 0;
  playerData<PlayerMailData>()->AllMailDeleted(agreed(message, result), unread);
}
