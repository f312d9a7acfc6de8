#include "server/Accounts.h"

#include <sodium.h>

#include <algorithm>

#include "RC4Encrypt.h"
#include "engine/base/Log.h"

namespace server {

namespace {

enum LoginError {
  kNameTaken = 1,
  kWrongName = 2,
  kWrongPassword = 3,
  kBanned = 5,
  kNotCreated = 6,
  kMaintenance = 7,
  kServerFull = 9,
};

constexpr int kMaintenanceStatus = 3;

void refuse(const Call& call, LoginError error) {
  Login answer;
  answer.set_actiontype(0);
  answer.set_errorcode(error);
  call.answer(answer);
}

bool isName(const std::string& text) {
  return !text.empty() && text.size() <= 64 && isText(text);
}

/// Cheap to make, so that logins hold nobody up.
std::string passwordHash(const std::string& password) {
  char hash[crypto_pwhash_STRBYTES];
  const int failed = crypto_pwhash_str(hash, password.data(), password.size(), crypto_pwhash_OPSLIMIT_MIN,
                                       crypto_pwhash_MEMLIMIT_MIN);
  return failed ? "" : hash;
}

bool isPassword(const std::string& password, const std::string& hash) {
  return crypto_pwhash_str_verify(hash.c_str(), password.data(), password.size()) == 0;
}

/// The player of the account, who is made if need be; null with the error.
Player* playerOf(World& world, const Login& login, LoginError& error) {
  const int type = login.logintype();
  const std::string& name = login.username();
  Player* player = nullptr;
  if (type == Account::Guest) {
    player = world.player(login.playerid());  // all guests have the same name
    if (player && !player->account(type)) player = nullptr;
  } else {
    player = world.playerWith(type, name);
  }
  if (player && type == Account::Email) {
    const auto password = RC4Encrypt::Decrypt(login.strpassword());
    if (password && isPassword(*password, player->account(type)->passwordHash)) return player;
    error = kWrongPassword;
    return nullptr;
  }
  if (player) return player;

  const bool named = (type == Account::Social || type == Account::Store) && isName(name);
  if (type != Account::Guest && !named) {
    error = kWrongName;
    return nullptr;
  }
  error = kServerFull;
  return world.addPlayer({type, named ? name : "", ""});
}

}  // namespace

void logIn(const Call& call, Login login) {
  if (call.world.web.serverStatus == kMaintenanceStatus) return refuse(call, kMaintenance);
  LoginError error;
  const Player* player = playerOf(call.world, login, error);
  if (!player) return refuse(call, error);
  if (player->banned) return refuse(call, kBanned);

  call.session.offered = player->id;
  call.session.key = static_cast<int>(randombytes_uniform(0x7FFFFFFF)) + 1;
  Login answer;
  answer.set_actiontype(1);
  answer.set_playerid(player->id);
  answer.set_key(call.session.key);
  answer.set_curservertime(timeText(call.world.now()));
  call.answer(answer);
}

void registerAccount(const Call& call, Login login) {
  const auto password = RC4Encrypt::Decrypt(login.strpassword());
  const std::string& name = login.username();
  if (login.logintype() != Account::Email || !isName(name) || !password || password->empty())
    return refuse(call, kNotCreated);
  if (call.world.playerWith(Account::Email, name)) return refuse(call, kNameTaken);
  const std::string hash = passwordHash(*password);
  if (hash.empty()) return refuse(call, kNotCreated);
  if (!call.world.addPlayer({Account::Email, name, hash})) return refuse(call, kServerFull);
  Login answer;
  answer.set_actiontype(1);
  call.answer(answer);
}

void checkLogin(const Call& call, i32 player, i32 key) {
  Session& session = call.session;
  const bool right = session.key != 0 && player == session.offered && key == session.key;
  session.key = 0;
  if (!right) {
    call.refuse();
    session.close();
    return;
  }
  if (Session* other = call.game.find(player); other && other != &session) other->close();
  session.player = player;
  call.answer(u8(1));
}

}  // namespace server
