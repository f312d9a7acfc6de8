#pragma once

#include "server/Commands.h"

namespace server {

void logIn(const Call& call, Login login);
void registerAccount(const Call& call, Login login);
void checkLogin(const Call& call, i32 player, i32 key);

}  // namespace server
