#pragma once

#include "Login.pb.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

/// The only body field of the login and register commands.
void write(CommandMessage& message, const Login& login);

/// False when the field is missing or is no `Login`; such a reply is a failure. `login` is empty then.
bool ReadLogin(CommandMessage& message, Login& login);
