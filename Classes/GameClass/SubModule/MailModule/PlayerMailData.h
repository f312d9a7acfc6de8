#pragma once

#include <algorithm>
#include <deque>
#include <set>

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/SubModule/MailModule/CMail.h"
#include "engine/base/Dictionary.h"

/// The player's two mailboxes. The server keeps the mails; the client fetches ten more when the player comes
/// to them. What he does with a mail has happened when the server has agreed.
class PlayerMailData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Mail;
  PlayerMailData();

  /// How many mails are unread. A sound tells it.
  void SetNewMailSize(int size);
  int GetNewMailSize() const { return newMailSize_; }

  struct Mailbox {
    int total = -1;                 ///< of the server; −1 until it has told
    std::vector<CMail> mails = {};  ///< those that are here, the newest first
    bool operator==(const Mailbox&) const = default;
  };
  const Mailbox& GetMailbox(MailType type) const { return boxes_[type].box; }
  int GetMailSize(MailType type) const { return std::max(GetMailbox(type).total, 0); }
  /// Null when it isn't here.
  const CMail* GetMail(int id) const;
  const CMail* GetMail(MailType type, int index) const;

  /// Asks how many there are; with the answer the mailbox begins anew.
  void InitMailData(MailType type);
  /// New ones join those that are here.
  void FetchNewMails(MailType type);
  /// Whether that was asked since the login.
  bool IsMailDataInited(MailType type) const { return boxes_[type].inited; }
  /// Whether these mails are here, or there are no more. Otherwise it fetches the next ones.
  bool GetAllMail(MailType type, int from, int count);

  void MakeMailAsRead(int id);
  void MakeAttachmentClaimed(int id);
  /// Answers the friend request of a message, which goes with that.
  void ValidateFriend(int id, bool accept);
  void DelMail(int id);
  void DelAllMail(MailType type);

  // What the server says; the net module tells it.

  void SetMailSize(MailType type, int total);
  void FeedMail(MailType type, std::vector<CMail> mails);
  void FetchFailed(MailType type);
  void AttachmentClaimed(bool done);
  void MailDeleted(bool done);
  void AllMailDeleted(bool done, int unread);
  void FriendValidated(int player);

 private:
  struct Box {
    Mailbox box;
    bool inited = false;
    bool joins = false;  // the next total is of a mailbox that goes on
    int wanted = 0;      // so many should be here after the request that is under way; 0: none is
    int waiting = 0;     // blocks that wait for names
  };
  CMail* find(int id);
  void keep(MailType type, std::vector<CMail> mails);

  int newMailSize_ = 0;
  Box boxes_[2];
  const eng::Ref<eng::Dictionary> texts_;
  std::set<int> askedPlayers_;
  // Still to be answered, the oldest first.
  std::deque<CMail> claims_;
  std::deque<int> deletions_;
  std::deque<MailType> clearings_;
};
