#pragma once

#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

/// A request of the logged-in player to the game server; its fields are still to be written. Where the player
/// has to wait for the answer it goes out with `CustomIndicator::SendAndWait`, else with
/// `NetCenter::sendCmd(message, true)`.
CommandMessage request(unsigned short group, unsigned short action);
/// The same for another target than the player, where docs/protocol.md names one.
CommandMessage request(unsigned short group, unsigned short action, int target);
