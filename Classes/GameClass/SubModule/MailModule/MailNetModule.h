#pragma once

#include <string>
#include <vector>

#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/SubModule/MailModule/CMail.h"

/// Asks the server for mails and sends them. False means that a request couldn't go out.
class MailNetModule : public CmdHandleDelegate {
 public:
  static constexpr int kModuleID = ModuleID::Mail;
  MailNetModule() : CmdHandleDelegate(kModuleID) {}

  /// How many mails are unread; the server tells it also when one has come.
  void ReqNewMailNumber();
  bool GetMailListSize(MailType type);
  /// `start` counts from the oldest.
  bool GetMailList(MailType type, int start, int count);
  /// "SEND_EMAIL_SUCCESS" follows, with whether the server has taken it.
  bool SendMail(const std::vector<int>& receivers, const std::string& title, const std::string& content);
  bool DelMail(const std::vector<int>& ids);
  bool DelAllMail(MailType type);
  bool MakeAttachmentClaimed(int id);
  bool MakeMailAsRead(int id);

  void cmdHandle(CommandMessage* message) override;

 private:
  void ReqNewMailNumberBack(CommandMessage* message);
  void GetMailListBack(CommandMessage* message);
  void SendMailBack(CommandMessage* message);
  void DelMailBack(CommandMessage* message);
  void MakeAttachmentClaimedBack(CommandMessage* message);
  void GetMailSizeBack(CommandMessage* message);
  void DelAllMailBack(CommandMessage* message);
};
