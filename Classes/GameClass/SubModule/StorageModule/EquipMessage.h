#pragma once

#include "GameClass/Rules/Equipment.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

// How the protocol writes a piece of equipment's gems.

void WriteGems(CommandMessage& message, const Equipment& piece);
void ReadGems(CommandMessage& message, Equipment& piece);
