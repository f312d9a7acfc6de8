/*
 * Turns a battle report into a server message or a mail's text and back. One template reads and
 * one writes for both forms, and small adapters hide the differences, such as numbers that only
 * the mail has. Reader and writer must go through the fields in exactly the same order, because
 * nothing in the data names them. Any change to one needs the same change in the other.
 */
#include "GameClass/Rules/BattleReport.h"

#include <algorithm>

#include "GameClass/DefineModule/Property.h"
#include "PublicFrame/NetworkFramework/NetCenter/CommandFields.h"
#include "engine/base/Text.h"

namespace {

/// The fields of a mail, read like those of the message.
class ReportFields {
 public:
  // Keeps only a reference, so the fields must outlive the reader.
  explicit ReportFields(const std::vector<std::string>& fields) : fields_(fields) {}

  // Once the fields run out the failure sticks, and each further read yields an empty string.
  // Reading can thus go on to the end and be judged once by CheckError.
  std::string ReadString() { return next_ < fields_.size() ? fields_[next_++] : (failed_ = true, ""); }
  int ReadInt() { return eng::toInt(ReadString()); }
  // The limits keep a damaged mail from bringing in negative or enormous numbers.
  int ReadCount() { return std::clamp(ReadInt(), 0, 100'000'000); }
  int ReadByte() { return ReadInt(); }
  int ReadShort() { return ReadInt(); }
  template <class Read>
  auto ReadList(int count, Read read) {
    std::vector<decltype(read())> list;
    // Stops at the first failure, so a large count in a short mail doesn't fill the list with
    // empty entries.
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
    // The class byte is passed over, since the position in the list decides the class; writeLosses
    // puts 0 there.
    source.ReadByte();
    // Separate declarators are evaluated from left to right, which the order of the fields needs.
    // As arguments of one call they could be read in either order.
    const int count = source.ReadCount(), lost = source.ReadCount();
    // Rows beyond the known classes are still read before they are dropped, otherwise all later
    // fields would shift.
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
  // The byte is 0 for the winner, the reverse of the flag.
  attacker.won = source.ReadByte() == 0;
  skipCount(source);
  // The message carries no class count for the attacker, so both forms rely on the fixed size of
  // the array. The defender's count is read from the data.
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
  // Both sides get the same figures, which is why writeReport takes them from the attacker alone.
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
    // Neither form stores a result for allies; they share the defender's.
    ally.won = defender.won;
    readLosses(source, int(ally.counts.size()), ally);
    return ally;
  });
  return report;
}

struct MessageWriter {
  CommandMessage& message;
  // Writes the fields in the order given. The type of each one selects the overload of write, so
  // the casts to u8 and i16 in the callers are part of the format.
  void operator()(const auto&... fields) const { (write(message, fields), ...); }
  void onlyInMail(int) const {}
};

struct MailWriter {
  std::string& text;
  void operator()(const auto&... fields) const { (add(fields), ...); }
  void onlyInMail(int number) const { add(number); }
  // An empty text marks the first field. That holds because a mail starts with a number, so an
  // empty field later on still gets its comma.
  void add(const std::string& field) const { text += (text.empty() ? "" : ",") + field; }
  void add(int field) const { add(std::to_string(field)); }
};

template <class Writer>
void writeLosses(const Writer& add, const CBattleResult& side) {
  for (size_t i = 0; i < side.counts.size(); ++i) add(u8(0), side.counts[i], side.losses[i]);
}

template <class Writer>
void writeReport(const Writer& add, const BattleReport& report) {
  const CBattleResult &attacker = report.attacker, &defender = report.defender;
  add.onlyInMail(1);
  add(report.target, report.begin, attacker.playerID, u8(!attacker.won));
  add.onlyInMail(int(attacker.counts.size()));
  writeLosses(add, attacker);
  add(defender.playerID, u8(!defender.won), u8(defender.counts.size()));
  writeLosses(add, defender);
  add(u8(defender.defencesLost.size()));
  for (size_t i = 0; i < defender.defencesLost.size(); ++i)
    add(Property::Traps + int(i), defender.defencesLost[i]);

  add(defender.gloryLost, defender.wallBefore, defender.wallAfter);
  add.onlyInMail(2);
  add(attacker.magicka, attacker.gold, attacker.experience);
  const auto& prizes = (attacker.won ? attacker : defender).prizes;
  add(u8(prizes.size()));
  for (const PrizeGoodStruct& prize : prizes) add(u8(prize.type), prize.id, i16(prize.count));

  add(i16(report.allies.size()));
  for (const CBattleResult& ally : report.allies) {
    add(ally.playerID);
    writeLosses(add, ally);
  }
}

}  // namespace

BattleReport readBattleReport(CommandMessage* message) {
  return readReport(*message);
}

std::optional<BattleReport> readBattleReport(const std::vector<std::string>& fields) {
  ReportFields source(fields);
  BattleReport report = readReport(source);
  // Checked after the whole pass: a mail that ends too early gives nothing rather than a
  // half-filled report, while surplus fields at the end are ignored.
  if (source.CheckError() != 0) return {};
  return report;
}

void write(CommandMessage& message, const BattleReport& report) {
  writeReport(MessageWriter{message}, report);
}

std::string writeBattleReport(const BattleReport& report) {
  std::string text;
  writeReport(MailWriter{text}, report);
  return text;
}
