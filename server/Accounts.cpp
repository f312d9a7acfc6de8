#include "server/Accounts.h"

#include <sodium.h>

#include "RC4Encrypt.h"
#include "server/Feature.h"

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

enum BindingError {
  kAccountTaken = 1,
  kCannotBind = 2,
  kHasAnother = 3,
  kNotBound = 4,
  kPasswordDiffers = 6,
};

void refuse(const Call& call, int error) {
  Login answer;
  answer.set_actiontype(0);
  answer.set_errorcode(error);
  call.answer(answer);
}

Login success() {
  Login answer;
  answer.set_actiontype(1);
  return answer;
}

/// The e-mail account that the message asks for, unless it lacks a name or a password.
std::optional<Account> newAccount(const Login& login) {
  const auto password = RC4Encrypt::Decrypt(login.strpassword());
  if (!isName(login.username()) || !password || password->empty()) return std::nullopt;
  char hash[crypto_pwhash_STRBYTES];
  // Cheap to make, so that logins hold nobody up.
  if (crypto_pwhash_str(hash, password->data(), password->size(), crypto_pwhash_OPSLIMIT_MIN,
                        crypto_pwhash_MEMLIMIT_MIN) != 0)
    return std::nullopt;
  return Account{Account::Email, login.username(), hash};
}

bool hasPassword(const Login& login, const Account& account) {
  const auto password = RC4Encrypt::Decrypt(login.strpassword());
  return password &&
         crypto_pwhash_str_verify(account.passwordHash.c_str(), password->data(), password->size()) == 0;
}

/// Whether it comes from a guest and speaks of the guest's own player; refuses it otherwise.
bool mayBind(const Call& call, const Login& login) {
  const bool may = login.logintype() == Account::Guest && login.playerid() == call.session.player &&
                   call.player().account(Account::Guest);
  if (!may) refuse(call, kCannotBind);
  return may;
}

/// The player of the account; 0 with the error. Who has none gets one at the check, so that nobody fills the
/// world with players that are never played.
int playerOf(const Call& call, const Login& login, LoginError& error) {
  World& world = call.world;
  const int type = login.logintype();
  const std::string& name = login.username();
  const Player* player = nullptr;
  if (type == Account::Guest) {
    player = world.player(login.playerid());  // all guests have the same name
    if (player && !player->account(type)) player = nullptr;
  } else {
    player = world.playerWith(type, name);
  }
  error = player && player->banned ? kBanned : kWrongPassword;
  if (player && (player->banned || (type == Account::Email && !hasPassword(login, *player->account(type)))))
    return 0;
  if (player) return player->id;

  const bool named = (type == Account::Social || type == Account::Store) && isName(name);
  error = type == Account::Guest || named ? kServerFull : kWrongName;
  if (error == kWrongName || world.players.size() >= World::kMostPlayers) return 0;
  call.session.newcomer = Account{type, named ? name : "", ""};
  return call.game.freeID();
}

/// Null also when this connection has had enough of them: nobody fills the world alone.
Player* addPlayer(const Call& call, const Account& account, int id) {
  constexpr int kMostNewPlayers = 3;
  if (call.session.newPlayers >= kMostNewPlayers) return nullptr;
  Player* player = call.world.addPlayer(account, id);
  if (player) ++call.session.newPlayers;
  return player;
}

void logIn(const Call& call, Login login) {
  if (call.world.web.isInMaintenance()) return refuse(call, kMaintenance);
  LoginError error;
  call.session.newcomer.reset();
  call.session.offered = 0;
  call.session.offered = playerOf(call, login, error);
  if (call.session.offered == 0) return refuse(call, error);

  call.session.key = static_cast<int>(randombytes_uniform(0x7FFFFFFF)) + 1;
  Login answer = success();
  answer.set_playerid(call.session.offered);
  answer.set_key(call.session.key);
  answer.set_curservertime(timeText(call.world.now()));
  call.answer(answer);
}

void registerAccount(const Call& call, Login login) {
  const auto account = newAccount(login);
  if (login.logintype() != Account::Email || !account) return refuse(call, kNotCreated);
  if (const Player* known = call.world.playerWith(Account::Email, account->name)) {
    // His own, when the line was lost before the answer came.
    if (!hasPassword(login, *known->account(Account::Email))) return refuse(call, kNameTaken);
  } else if (!addPlayer(call, *account, call.game.freeID())) {
    return refuse(call, kServerFull);
  }
  call.answer(success());
}

void checkLogin(const Call& call, i32 player, i32 key) {
  Session& session = call.session;
  const bool right = session.key != 0 && player == session.offered && key == session.key;
  session.key = 0;
  if (!right || (session.newcomer && !addPlayer(call, *session.newcomer, player))) {
    call.refuse();
    session.close();
    return;
  }
  if (Session* other = call.game.find(player); other && other != &session) other->close();
  session.player = player;
  call.answer(u8(1));
}

// A guest may have an e-mail account too, to log in with elsewhere.

void tellBinding(const Call& call, Login login) {
  if (!mayBind(call, login)) return;
  const Account* account = call.player().account(Account::Email);
  if (!account) return refuse(call, kNotBound);
  Login answer = success();  // without the password, which the server doesn't know
  answer.set_username(account->name);
  call.answer(answer);
}

void bindAccount(const Call& call, Login login) {
  if (!mayBind(call, login)) return;
  if (call.player().account(Account::Email)) return refuse(call, kHasAnother);
  const auto account = newAccount(login);
  if (!account || call.world.playerWith(Account::Email, account->name)) return refuse(call, kAccountTaken);
  call.player().accounts.push_back(*account);
  Login answer = success();
  answer.set_username(login.username());
  answer.set_strpassword(login.strpassword());
  call.answer(answer);
}

void removeBinding(const Call& call, Login login) {
  if (!mayBind(call, login)) return;
  const Account* account = call.player().account(Account::Email);
  if (!account || account->name != login.username()) return refuse(call, kNotBound);
  // The client has the password only if it was given in this run; the connection tells who asks.
  if (!login.strpassword().empty() && !hasPassword(login, *account)) return refuse(call, kPasswordDiffers);
  std::erase_if(call.player().accounts, [](const Account& one) { return one.type == Account::Email; });
  call.answer(success());
}

}  // namespace

const Feature kAccounts = {
    .commands =
        {
            {0x1001, 1, with(logIn), Everybody},
            {0x1001, 5, with(tellBinding)},
            {0x1001, 7, with(bindAccount)},
            {0x1001, 9, with(removeBinding)},
            {0x1002, 1, with(registerAccount), Everybody},
            {0x1004, 1, with(checkLogin), Everybody},
        },
};

}  // namespace server
