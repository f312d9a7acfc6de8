#include "GameClass/SubModule/MilitaryModule/ArmyMessage.h"

#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

GameDate readDate(CommandMessage* message) {
  return GameDate(message->ReadString());
}

PlayerArmyInfo readPlayerArmy(CommandMessage* message) {
  PlayerArmyInfo army;
  const int count = message->ReadByte();
  for (int i = 0; i < count && !message->CheckError(); ++i) {
    const int soldiers = message->ReadCount(), level = message->ReadByte();
    if (size_t(i) >= army.counts.size()) continue;
    army.counts[i] = soldiers;
    army.levels[i] = level;
  }
  return army;
}
