#pragma once

#include "server/Commands.h"

namespace server {

void logIn(const Call& call, Login login);
void registerAccount(const Call& call, Login login);
void checkLogin(const Call& call, i32 player, i32 key);

// A guest may have an e-mail account too, to log in with elsewhere.

void tellBinding(const Call& call, Login login);
void bindAccount(const Call& call, Login login);
void removeBinding(const Call& call, Login login);

}  // namespace server
