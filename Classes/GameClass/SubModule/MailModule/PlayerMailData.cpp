#include "GameClass/SubModule/MailModule/PlayerMailData.h"

#include <limits>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/Rules/MailRules.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameClass/SubModule/MailModule/MailNetModule.h"
#include "GameClass/SubModule/MailModule/MessageText.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameFunction.h"

namespace {

constexpr int kBlock = 10;

/// The first of the queue, which leaves it.
template <class Value>
Value take(std::deque<Value>& queue) {
  if (queue.empty()) return {};
  const Value value = queue.front();
  queue.pop_front();
  return value;
}

}  // namespace

PlayerMailData::PlayerMailData()
    : BaseManager(kModuleID), texts_(eng::Dictionary::load("LocalPlists/Mail.plist")) {}

void PlayerMailData::SetNewMailSize(int size) {
  newMailSize_ = std::max(size, 0);
  playWAV("Sound/new_mail.mp3");
}

void PlayerMailData::UnreadTold(int unread) {
  for (Box& box : boxes_) box.hasNews = true;
  SetNewMailSize(unread);
}

PlayersState<Letter>& PlayerMailData::drafts() {
  static PlayersState<Letter> drafts;
  return drafts;
}

// The mails

const CMail* PlayerMailData::GetMail(int id) const {
  for (const Box& box : boxes_)
    for (const CMail& mail : box.box.mails)
      if (mail.id == id) return &mail;
  return nullptr;
}

CMail* PlayerMailData::find(int id) {
  return const_cast<CMail*>(GetMail(id));
}

const CMail* PlayerMailData::GetMail(MailType type, int index) const {
  const std::vector<CMail>& mails = GetMailbox(type).mails;
  return index >= 0 && index < int(mails.size()) ? &mails[size_t(index)] : nullptr;
}

void PlayerMailData::InitMailData(MailType type) {
  boxes_[type].hasNews = false;
  boxes_[type].inited = netModule<MailNetModule>()->GetMailListSize(type);
}

void PlayerMailData::FetchNewMails() {
  for (const MailType type : {SystemMessages, PlayerMail})
    if (Box& box = boxes_[type]; box.inited && std::exchange(box.hasNews, false))
      box.joins = netModule<MailNetModule>()->GetMailListSize(type);
}

void PlayerMailData::SetMailSize(MailType type, int total) {
  constexpr int kMost = 10'000;  // the window has a place for each
  total = std::clamp(total, 0, kMost);
  Box& box = boxes_[type];
  if (std::exchange(box.joins, false) && total > 0 && std::abs(total - box.box.total) <= kBlock) {
    box.box.total = total;
    netModule<MailNetModule>()->GetMailList(type, std::max(total - kBlock, 0), kBlock);
    return;
  }
  box = {.box = {.total = total}, .inited = true};
}

bool PlayerMailData::GetAllMail(MailType type, int from, int count) {
  Box& box = boxes_[type];
  const int held = int(box.box.mails.size()), total = box.box.total;
  if (from + count <= held || total <= held || total <= from) return true;
  if (box.wanted > 0 || box.waiting > 0) return false;
  // The server counts from the oldest.
  const int start = std::max(total - std::min(from, held) - kBlock, 0);
  if (netModule<MailNetModule>()->GetMailList(type, start, kBlock))
    box.wanted = std::min(from + count, total);
  return false;
}

void PlayerMailData::FetchFailed(MailType type) {
  boxes_[type].wanted = 0;
  tell("更新失败!");
}

void PlayerMailData::FeedMail(MailType type, std::vector<CMail> mails) {
  std::vector<int> players;
  for (const CMail& mail : mails) {
    if (type == SystemMessages) {
      AddUnknownPlayers(mail, players);
    } else if (!playerData<GamePlayerInfoManage>()->IsKnown(mail.senderId)) {
      players.push_back(mail.senderId);
    }
  }
  // The server may not know them either.
  std::erase_if(players, [this](int id) { return !askedPlayers_.insert(id).second; });
  ++boxes_[type].waiting;
  const auto keepThem = [this, type, mails = std::move(mails)](bool) { keep(type, mails); };
  if (players.empty()) return keepThem(true);
  netModule<PlayerInfoModule>()->CTS_PlayersInfo(players, call(this, keepThem));
}

void PlayerMailData::keep(MailType type, std::vector<CMail> mails) {
  Box& box = boxes_[type];
  std::vector<CMail>& held = box.box.mails;
  const int newest = held.empty() ? std::numeric_limits<int>::max() : held.front().id;
  const auto joining = std::ranges::count_if(mails, [newest](auto& mail) { return mail.id > newest; });
  bool anyNew = false;
  for (CMail& mail : mails) {
    if (GetMail(mail.id)) continue;
    if (type == SystemMessages && texts_) FormatMessage(mail, *texts_);
    held.insert(std::ranges::lower_bound(held, mail.id, std::greater(), &CMail::id), std::move(mail));
    anyNew = true;
  }
  // Where nothing more comes, what is here is all.
  if (!anyNew && int(held.size()) < box.wanted) box.box.total = int(held.size());
  // A full mailbox loses its oldest for each that comes: its total doesn't tell how many have.
  // Others may lie behind those that join, and the last ones here be gone.
  const bool differs = joining > 0 && (joining == ssize(mails) || int(held.size()) > box.box.total);
  box.box.total = std::max(box.box.total, int(held.size()));
  box.wanted = 0;
  box.waiting = std::max(box.waiting - 1, 0);  // the mailbox may have begun anew
  if (differs) InitMailData(type);
}

// What the player does

void PlayerMailData::MakeMailAsRead(int id) {
  CMail* mail = find(id);
  if (!mail || mail->read || !netModule<MailNetModule>()->MakeMailAsRead(id)) return;
  mail->read = true;
  SetNewMailSize(newMailSize_ - 1);
}

void PlayerMailData::MakeAttachmentClaimed(int id) {
  const CMail* mail = GetMail(id);
  if (mail && netModule<MailNetModule>()->MakeAttachmentClaimed(id)) claims_.push_back(*mail);
}

void PlayerMailData::AttachmentClaimed(bool done) {
  const CMail gift = take(claims_);
  if (!done) return tell("更新失败!");
  if (!gift.HasGift()) return;
  if (CMail* mail = find(gift.id)) mail->claimed = true;
  controlModule<TaskDataProvideModule>()->Obtain(gift.attachmentId, gift.attachmentCount);
  tellInPassing("领取成功");
}

void PlayerMailData::ValidateFriend(int id, bool accept) {
  const CMail* mail = GetMail(id);
  if (mail && mail->senderId != 0) playerData<FriendInfoDataManage>()->ValidateFriend(mail->senderId, accept);
}

void PlayerMailData::FriendValidated(int player) {
  for (const CMail& mail : std::vector(GetMailbox(SystemMessages).mails))
    if (mail.messageType == MessageType::FriendRequest && mail.senderId == player) DelMail(mail.id);
}

void PlayerMailData::DelMail(int id) {
  if (netModule<MailNetModule>()->DelMail({id})) deletions_.push_back(id);
}

void PlayerMailData::MailDeleted(bool done) {
  const int id = take(deletions_);
  if (!done) return tell("更新失败!");
  const CMail* mail = GetMail(id);
  if (!mail) return;
  const bool read = mail->read;
  Mailbox& box = boxes_[mail->type].box;
  std::erase_if(box.mails, [id](const CMail& other) { return other.id == id; });
  --box.total;
  if (!read) SetNewMailSize(newMailSize_ - 1);
}

void PlayerMailData::DelAllMail(MailType type) {
  if (netModule<MailNetModule>()->DelAllMail(type)) clearings_.push_back(type);
}

void PlayerMailData::AllMailDeleted(bool done, int unread) {
  if (clearings_.empty()) return;
  const MailType type = take(clearings_);
  if (!done) return tell("更新失败!");
  SetNewMailSize(unread);
  InitMailData(type);  // some may be left
}
