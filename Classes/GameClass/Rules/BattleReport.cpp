#include "GameClass/Rules/BattleReport.h"

#include <algorithm>

#include "GameClass/DefineModule/Property.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandMessage.h"
#include "engine/base/Text.h"

namespace {

/// The fields of a mail, read like those of the message.
class ReportFields {
 public:
  explicit ReportFields(const std::vector<std::string>& fields) : fields_(fields) {}

  std::string ReadString() { return next_ < fields_.size() ? fields_[next_++] : (failed_ = true, ""); }
  int ReadInt() { return eng::toInt(ReadString()); }
  int ReadCount() { return std::clamp(ReadInt(), 0, 100'000'000); }
  int ReadByte() { return ReadInt(); }
  int ReadShort() { return ReadInt(); }
  template <class Read>
  auto ReadList(int count, Read read) {
    std::vector<decltype(read())> list;
    for (; count > 0 && !failed_; --count) list.push_back(read());
    return list;
  }
  int CheckError() const { return failed_ ? -1 : 0; }

 private:
  const std::vector<std::string>& fields_;
  size_t next_ = 0;
  bool failed_ = false;
};

/// Passes over a number that only the mail has.
void skipCount(CommandMessage&) {}
void skipCount(ReportFields& fields) {
  fields.ReadInt();
}

template <class Source>
void readLosses(Source& source, int classes, CBattleResult& side) {
  for (int i = 0; i < classes && !source.CheckError(); ++i) {
    source.ReadByte();
    const int count = source.ReadCount(), lost = source.ReadCount();
    if (size_t(i) >= side.counts.size()) continue;
    side.counts[i] = count;
    side.losses[i] = lost;
  }
}

template <class Source>
BattleReport readReport(Source& source) {
  BattleReport report;
  CBattleResult &attacker = report.attacker, &defender = report.defender;
  skipCount(source);  // whether details of the defender follow: their own counts tell
  report.target = source.ReadInt();
  report.begin = source.ReadString();

  attacker.attacker = true;
  attacker.playerID = source.ReadInt();
  attacker.won = source.ReadByte() == 0;
  skipCount(source);
  readLosses(source, int(attacker.counts.size()), attacker);

  defender.playerID = source.ReadInt();
  defender.won = source.ReadByte() == 0;
  readLosses(source, source.ReadByte(), defender);
  const int defences = source.ReadByte();
  for (int i = 0; i < defences && !source.CheckError(); ++i) {
    source.ReadInt();
    const int lost = source.ReadCount();
    if (size_t(i) < defender.defencesLost.size()) defender.defencesLost[i] = lost;
  }

  const int glory = source.ReadCount();
  defender.wallBefore = source.ReadCount();
  defender.wallAfter = source.ReadCount();
  skipCount(source);
  attacker.magicka = defender.magicka = source.ReadCount();
  attacker.gold = defender.gold = source.ReadCount();
  const int experience = source.ReadCount();
  if (attacker.won) attacker.experience = experience;
  if (!defender.won) defender.gloryLost = glory;
  (attacker.won ? attacker : defender).prizes = source.ReadList(source.ReadByte(), [&source] {
    const int type = source.ReadByte(), id = source.ReadInt();
    return PrizeGoodStruct{type, id, source.ReadShort()};
  });

  report.allies = source.ReadList(source.ReadShort(), [&] {
    CBattleResult ally;
    ally.playerID = source.ReadInt();
    ally.won = defender.won;
    readLosses(source, int(ally.counts.size()), ally);
    return ally;
  });
  return report;
}

}  // namespace

BattleReport readBattleReport(CommandMessage* message) {
  return readReport(*message);
}

std::optional<BattleReport> readBattleReport(const std::vector<std::string>& fields) {
  ReportFields source(fields);
  BattleReport report = readReport(source);
  if (source.CheckError() != 0) return {};
  return report;
}

std::string writeBattleReport(const BattleReport& report) {
  std::string text;
  const auto add = [&](auto... fields) {
    ((text += (text.empty() ? "" : ",") + std::to_string(fields)), ...);
  };
  const auto addLosses = [&](const CBattleResult& side) {
    for (size_t i = 0; i < side.counts.size(); ++i) add(0, side.counts[i], side.losses[i]);
  };
  const auto addSide = [&](const CBattleResult& side) {
    add(side.playerID, int(!side.won), side.counts.size());
    addLosses(side);
  };
  const CBattleResult &attacker = report.attacker, &defender = report.defender;
  add(1, report.target);
  text += "," + report.begin;
  addSide(attacker);
  addSide(defender);
  add(defender.defencesLost.size());
  for (size_t i = 0; i < defender.defencesLost.size(); ++i)
    add(Property::Traps + int(i), defender.defencesLost[i]);
  add(defender.gloryLost, defender.wallBefore, defender.wallAfter, 2, attacker.magicka, attacker.gold,
      attacker.experience);
  const auto& prizes = (attacker.won ? attacker : defender).prizes;
  add(prizes.size());
  for (const PrizeGoodStruct& prize : prizes) add(prize.type, prize.id, prize.count);
  add(report.allies.size());
  for (const CBattleResult& ally : report.allies) {
    add(ally.playerID);
    addLosses(ally);
  }
  return text;
}
