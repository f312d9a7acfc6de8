#pragma once

#include <vector>

#include "GameClass/SubModule/MailModule/CMail.h"
#include "engine/base/Dictionary.h"

/// Puts the fields of a message of the system into the texts for its type, with names in place of ids. A name
/// that isn't known stays an id.
void FormatMessage(CMail& message, const eng::Dictionary& texts);
/// Adds those whose names it will miss.
void AddUnknownPlayers(const CMail& message, std::vector<int>& players);
