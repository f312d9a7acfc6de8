#include "server/Mail.h"

#include <algorithm>
#include <set>
#include <span>

#include "engine/base/Text.h"
#include "server/Alliances.h"
#include "server/Feature.h"
#include "server/Inhabitants.h"
#include "server/Ledger.h"

namespace server {

namespace {

constexpr size_t kMostMails = 200;

enum Kind { Messages = 0, Letters = 1 };

bool isOf(const Mail& mail, int kind) {
  return (mail.type == 0) == (kind == Letters);
}

/// A gift or a question that the player hasn't answered: it goes only when he deletes it by itself.
bool isOpen(const Player& player, const Mail& mail) {
  return mail.hasGift() ||
         (mail.type == MessageType::FriendRequest && player.friends.askers.contains(mail.sender));
}

i16 unread(const Player& player) {
  return i16(std::ranges::count(player.mails, false, &Mail::read));
}

void countUnread(const Call& call) {
  call.answer(unread(call.player()));
}

void countMails(const Call& call, Own, i32 kind) {
  const auto counts = [kind](const Mail& mail) { return isOf(mail, kind); };
  call.answer(u8(1), i16(kind), i32(std::ranges::count_if(call.player().mails, counts)));
}

// A message tells its type behind the text.
template <Kind kind>
auto describe(const Mail& mail) {
  const std::tuple text(i32(mail.id), i32(mail.sender), mail.title, mail.text);
  const std::tuple rest(i16(mail.read), timeText(mail.sent), i32(mail.gift), i32(mail.count),
                        i16(mail.claimed));
  if constexpr (kind == Letters) {
    return std::tuple_cat(text, rest);
  } else {
    return std::tuple_cat(text, std::tuple(i32(mail.type)), rest);
  }
}

/// Those that don't fit into one answer go out in several, the newest first.
template <Kind kind>
void answer(const Call& call, std::span<const Mail* const> mails) {
  List<u16, decltype(describe<kind>(Mail()))> entries;
  for (const Mail* mail : mails) entries.push_back(describe<kind>(*mail));
  if (call.session.tell(0x100a, call.answerAction(), u8(1), entries) || mails.size() < 2) return;
  const size_t half = mails.size() / 2;
  answer<kind>(call, mails.subspan(half));
  answer<kind>(call, mails.first(half));
}

/// `start` counts from the oldest.
template <Kind kind>
void listMails(const Call& call, Own, i32 start, i32 count) {
  std::vector<const Mail*> mails;
  for (const Mail& mail : call.player().mails)
    if (isOf(mail, kind)) mails.push_back(&mail);
  const size_t first = size_t(std::clamp<int64_t>(start, 0, ssize(mails)));
  const size_t size = size_t(std::clamp<int64_t>(count, 0, ssize(mails) - int64_t(first)));
  int& newest = call.player().listedMails[kind];
  if (size > 0) newest = std::max(newest, mails[first + size - 1]->id);
  answer<kind>(call, std::span(mails).subspan(first, size));
}

bool mayWriteTo(const World& world, int sender, const std::set<int>& receivers) {
  if (receivers.size() <= 1) return receivers.size() == 1;
  const int id = allianceOf(world, sender);
  if (id == 0) return false;
  const Alliance& alliance = world.alliances.at(id);
  return alliance.positionOf(sender) >= AllianceRules::Manager &&
         std::ranges::all_of(receivers, [&](int receiver) { return alliance.has(receiver); });
}

/// People get a short answer from those whom the server plays.
void replyTo(const Call& call, const Player& receiver, const std::string& title) {
  const std::vector<std::string>& replies = call.world.sentences.letters;
  if (!isInhabitant(receiver) || replies.empty()) return;
  fileMail(call.game, call.player(),
           {.sender = receiver.id,
            .title = eng::cutUtf8("回复：" + title, MailRules::kLongestSubject),
            .text = replies[size_t(receiver.id) % replies.size()]});
}

void write(const Call& call, Own, const List<u16, i32>& ids, std::string title, std::string text, i16, i32) {
  const std::set<int> receivers(ids.begin(), ids.end());
  const bool fits = !title.empty() && title.size() <= MailRules::kLongestSubject && !text.empty() &&
                    text.size() <= MailRules::kLongestContent;
  const auto exists = [&call](int id) {
    const Player* player = call.world.player(id);
    return player && !player->name.empty();
  };
  if (!fits || !std::ranges::all_of(receivers, exists) ||
      !mayWriteTo(call.world, call.session.player, receivers))
    return call.refuse(u8(1));
  for (const int id : receivers)
    fileMail(call.game, *call.world.player(id),
             {.sender = call.session.player, .title = title, .text = text});
  call.answer(u8(1));
  if (receivers.size() == 1) replyTo(call, *call.world.player(*receivers.begin()), title);
}

void removeMails(const Call& call, Own, const List<i16, i32>& ids) {
  std::erase_if(call.player().mails,
                [&ids](const Mail& mail) { return std::ranges::count(ids, mail.id) > 0; });
  call.answer(u8(1));
}

void removeAll(const Call& call, Own, u8 kind) {
  Player& player = call.player();
  // One that has come meanwhile hasn't been seen yet.
  const int newest = player.listedMails[kind == Letters];
  std::erase_if(player.mails, [&](const Mail& mail) {
    return isOf(mail, kind) && mail.id <= newest && !isOpen(player, mail);
  });
  call.answer(u8(1), unread(player));
}

Mail* find(Player& player, int id) {
  const auto mail = std::ranges::find(player.mails, id, &Mail::id);
  return mail == player.mails.end() ? nullptr : &*mail;
}

void claimAttachment(const Call& call, Own, i32 id) {
  Mail* mail = find(call.player(), id);
  if (!mail || !mail->hasGift()) return call.refuse(u8(1));
  mail->claimed = true;
  give(call.player(), mail->gift, mail->count);
  call.answer(u8(1));
}

void markRead(const Call& call, Own, i32 id) {
  Mail* mail = find(call.player(), id);
  if (!mail) return call.refuse(u8(1));
  mail->read = true;
  call.answer(u8(1));
}

}  // namespace

void fileMail(GameServer& game, Player& player, Mail mail) {
  if (!player.mails.empty()) player.lastMail = std::max(player.lastMail, player.mails.back().id);
  mail.id = ++player.lastMail;
  mail.sent = game.world().now();
  if (player.mails.size() >= kMostMails) {
    const auto waits = [&player](const Mail& filed) { return isOpen(player, filed); };
    const auto oldest = std::ranges::find_if_not(player.mails, waits);
    if (oldest != player.mails.end()) player.mails.erase(oldest);
  }
  player.mails.push_back(std::move(mail));
  game.push(player.id, 0x100a, 22, unread(player));
}

const Feature kMail = {
    .commands =
        {
            {0x100a, 1, with(listMails<Letters>)},
            {0x100a, 3, with(listMails<Messages>)},
            {0x100a, 5, with(write)},
            {0x100a, 8, with(removeMails)},
            {0x100a, 12, with(claimAttachment)},
            {0x100a, 17, with(markRead)},
            {0x100a, 19, with(countMails)},
            {0x100a, 21, with(countUnread)},
            {0x100a, 23, with(removeAll)},
        },
};

}  // namespace server
