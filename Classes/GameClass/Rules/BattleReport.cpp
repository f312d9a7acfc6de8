#include "GameClass/Rules/BattleReport.h"

#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"

namespace {

void readLosses(CommandMessage* message, int classes, CBattleResult& side) {
  for (int i = 0; i < classes && !message->CheckError(); ++i) {
    message->ReadByte();
    const int count = message->ReadCount(), lost = message->ReadCount();
    if (size_t(i) >= side.counts.size()) continue;
    side.counts[i] = count;
    side.losses[i] = lost;
  }
}

}  // namespace

BattleReport readBattleReport(CommandMessage* message) {
  BattleReport report;
  CBattleResult &attacker = report.attacker, &defender = report.defender;
  report.target = message->ReadInt();
  report.begin = message->ReadString();

  attacker.attacker = true;
  attacker.playerID = message->ReadInt();
  attacker.won = message->ReadByte() == 0;
  readLosses(message, int(attacker.counts.size()), attacker);

  defender.playerID = message->ReadInt();
  defender.won = message->ReadByte() == 0;
  readLosses(message, message->ReadByte(), defender);
  const int defences = message->ReadByte();
  for (int i = 0; i < defences && !message->CheckError(); ++i) {
    message->ReadInt();
    const int lost = message->ReadCount();
    if (size_t(i) < defender.defencesLost.size()) defender.defencesLost[i] = lost;
  }

  const int glory = message->ReadCount();
  defender.wallBefore = message->ReadCount();
  defender.wallAfter = message->ReadCount();
  attacker.magicka = defender.magicka = message->ReadCount();
  attacker.gold = defender.gold = message->ReadCount();
  const int experience = message->ReadCount();
  if (attacker.won) attacker.experience = experience;
  if (!defender.won) defender.gloryLost = glory;
  (attacker.won ? attacker : defender).prizes = message->ReadList(message->ReadByte(), [message] {
    const int type = message->ReadByte(), id = message->ReadInt();
    return PrizeGoodStruct{type, id, message->ReadShort()};
  });

  report.allies = message->ReadList(message->ReadShort(), [&] {
    CBattleResult ally;
    ally.playerID = message->ReadInt();
    ally.won = defender.won;
    readLosses(message, int(ally.counts.size()), ally);
    return ally;
  });
  return report;
}
