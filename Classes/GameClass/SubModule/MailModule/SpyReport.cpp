#include "GameClass/SubModule/MailModule/SpyReport.h"

#include "GameClass/Rules/ItemIds.h"
#include "GameFunction.h"
#include "LocalizedString.h"

namespace {

using Cells = std::vector<std::string>;

enum Scout { Recruit = Item::FirstScout, Soldier, Veteran, Master };

const Cells kSoldiers = {"矮人步兵", "精灵射手", "人类法师", "霍比特人", "燃烧战车", "龙骑士"};
const Cells kDefences = {"陷阱", "礌石", "火炮"};

Cells localized(const Cells& texts) {
  Cells cells;
  for (const std::string& text : texts) cells.push_back(LocalizedString(text.c_str(), "侦察报告"));
  return cells;
}

class Reader {
 public:
  explicit Reader(const Cells& fields) : fields_(fields) {}

  Cells take(size_t count) {
    Cells cells(count);
    for (std::string& cell : cells) cell = takeOne();
    return cells;
  }
  std::string takeOne() { return next_ < fields_.size() ? fields_[next_++] : (whole_ = false, ""); }
  /// Passes over the number of values that follow.
  void expect(size_t count) { whole_ &= takeOne() == std::to_string(count); }
  bool whole() const { return whole_; }

 private:
  const Cells& fields_;
  size_t next_ = 0;
  bool whole_ = true;
};

Cells headed(const char* head, const Cells& cells) {
  Cells row = {LocalizedString(head, "侦察报告")};
  row.insert(row.end(), cells.begin(), cells.end());
  return row;
}

}  // namespace

bool ReadSpyReport(const Cells& fields, SpyReport& report) {
  Reader reader(fields);
  const int item = StringToInteger(reader.takeOne());
  if (item < Soldier || item > Master) return false;
  const Cells soldiers = localized(kSoldiers), defences = localized(kDefences);
  if (item == Master) {
    reader.expect(defences.size());
    report.above = LocalizedString("城防 ");
    for (const std::string& defence : defences) report.above += defence + "(" + reader.takeOne() + ")  ";
    reader.expect(soldiers.size());
    report.rows.push_back(headed("兵种", soldiers));
    for (const char* head : {"等级", "数量", "攻击", "防御"})
      report.rows.push_back(headed(head, reader.take(soldiers.size())));
    for (const char* line : {"驻扎盟军数", "城墙等级"})
      report.below.push_back(std::string(LocalizedString(line)) + " " + reader.takeOne());
  } else {
    reader.expect(soldiers.size());
    report.rows = {soldiers, reader.take(soldiers.size())};
    if (item == Veteran) {
      reader.expect(defences.size());
      report.rows.push_back(defences);
      report.rows.push_back(reader.take(defences.size()));
    }
  }
  return reader.whole();
}

std::string DescribeSpyReport(const Cells& fields) {
  static const char* const kSizes[] = {"敌方没有军队驻扎",   "敌方有少数军队驻扎", "敌方有一些军队驻扎",
                                       "敌方有许多军队驻扎", "敌方有大批军队驻扎", "敌方有大量军队驻扎",
                                       "敌方有巨量军队驻扎"};
  if (SpyReport report; fields.empty() || ReadSpyReport(fields, report)) return "";
  if (StringToInteger(fields[0]) == Recruit) {
    const int size = fields.size() > 1 ? StringToInteger(fields[1]) + 1 : -1;  // from −1 on
    return size >= 0 && size < int(std::size(kSizes)) ? LocalizedString(kSizes[size]) : "";
  }
  std::string text;
  for (size_t i = 1; i < fields.size(); ++i) text += (i > 1 ? " " : "") + fields[i];
  return text;
}
