#pragma once

#include <algorithm>
#include <deque>
#include <set>

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/DefineModule/PlayersState.h"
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
  /// Those that have come since then join those that are here.
  void FetchNewMails();
  /// Whether that was asked since the login.
  bool IsMailDataInited(MailType type) const { return boxes_[type].inited; }
  /// Whether these mails are here, or there are no more. Otherwise it fetches the next ones.
  bool GetAllMail(MailType type, int from, int count);

  void MakeMailAsRead(int id);
  void MakeAttachmentClaimed(int id);
  /// Answers the friend request of a message, which goes with that.
  void ValidateFriend(int id, bool accept);
  void DelMail(int id);
  /// The server keeps those whose gift or question is still open, and what the player hasn't been shown.
  void DelAllMail(MailType type);

  /// What the player is writing.
  static Letter& draft() { return drafts().get(); }
  /// When the game ends.
  static void forget() { drafts().forget(); }

  // What the server says; the net module tells it.

  /// A mail has come, or the game has asked.
  void UnreadTold(int unread);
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
    bool hasNews = false;  // a mail may have come since it was asked for
    bool joins = false;    // the next total is of a mailbox that goes on
    int wanted = 0;        // so many should be here after the request that is under way; 0: none is
    int waiting = 0;       // blocks that wait for names
  };
  static PlayersState<Letter>& drafts();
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
