#pragma once

#include "GameClass/Rules/Equipment.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandFields.h"

// How the protocol writes a piece of equipment's gems, with their sockets.

List<u8, std::tuple<u8, i16>> gemsOf(const Equipment& piece);
void ReadGems(CommandMessage& message, Equipment& piece);
