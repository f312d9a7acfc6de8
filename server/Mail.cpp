#include "server/Mail.h"

#include <algorithm>

#include "server/Feature.h"

namespace server {

namespace {

constexpr size_t kMostMails = 200;

i16 unread(const Player& player) {
  return i16(std::ranges::count(player.mails, false, &Mail::read));
}

void countUnread(const Call& call) {
  call.answer(unread(call.player()));
}

}  // namespace

void fileMail(GameServer& game, Player& player, Mail mail) {
  mail.id = player.mails.empty() ? 1 : player.mails.back().id + 1;
  if (player.mails.size() == kMostMails) player.mails.erase(player.mails.begin());
  player.mails.push_back(std::move(mail));
  game.push(player.id, 0x100a, 22, unread(player));
}

const Feature kMail = {
    .commands = {{0x100a, 21, with(countUnread)}},
};

}  // namespace server
