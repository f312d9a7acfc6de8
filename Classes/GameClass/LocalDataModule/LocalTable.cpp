/*
 * Turns CSV files into rows for the modules to store, and answers look-ups on the stored maps.
 * readTable passes each row that has its key to the visitor, which takes the cells it needs
 * through TableRow. Those reads go through has(), which notes bad cells, so a row counts as faulty
 * only for its key or for cells that were really read. The look-ups treat a null row like an
 * absent property.
 */
#include "GameClass/LocalDataModule/LocalTable.h"

#include <algorithm>

#include "GameClass/LocalDataModule/CsvParserManager.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

using namespace eng;

namespace {

// Judges only the beginning: "-.5" and "12abc" pass, "-" and an empty text don't. Reading at the
// end of the string is allowed and yields a null character.
bool isNumber(const std::string& text) {
  size_t i = text.find_first_not_of(" \t");
  if (i == text.npos) return false;
  if (text[i] == '-' || text[i] == '+') ++i;
  if (text[i] == '.') ++i;
  return text[i] >= '0' && text[i] <= '9';
}

}  // namespace

bool TableRow::has(size_t column, bool asNumber) const {
  const bool there = column < fields_.size();
  // An empty cell is no fault, even where a number is wanted. In a key column hasKey still rejects
  // it.
  if (!there || (asNumber && !fields_[column].empty() && !isNumber(fields_[column]))) faulty_ = true;
  return there;
}

int TableRow::number(size_t column) const {
  return has(column, true) ? toInt(fields_[column]) : 0;
}

double TableRow::decimal(size_t column) const {
  return has(column, true) ? toDouble(fields_[column]) : 0;
}

std::string TableRow::text(size_t column) const {
  return has(column, false) ? fields_[column] : "";
}

std::string TableRow::text(size_t column, size_t bytes) const {
  return cutUtf8(text(column), bytes);
}

PropertyMap TableRow::values() const {
  PropertyMap values;
  // If a property is declared for two columns, emplace keeps the first one's value.
  for (const auto& [column, property, type] : table_.columns)
    if (type != Text) values.emplace(property, type == Whole ? number(column) : decimal(column));
  return values;
}

LimitMap TableRow::limits() const {
  LimitMap limits;
  for (const auto& [column, property, type] : table_.columns)
    if (type == Text) limits.emplace(property, text(column));
  return limits;
}

bool TableRow::hasKey() const {
  // The size is compared first, so that the range of key columns can't run past the end.
  return fields_.size() >= table_.keys &&
         std::all_of(fields_.begin(), fields_.begin() + table_.keys, isNumber);
}

void readTable(const LocalTable& table, const std::function<void(const TableRow&)>& visit) {
  const std::string path = "csv/" + table.name + ".csv";
  CsvReader reader = CsvParserManager::sharedInstance()->GetParser(ParserComma, path.c_str());
  std::vector<std::string> fields;
  int faults = 0, firstFault = 0;
  while (reader.next(fields)) {
    // The row only refers to `fields`, which the next turn fills again, so a visitor must copy
    // what it wants to keep.
    const TableRow row(table, fields);
    if (row.hasKey()) visit(row);
    // Has to follow the visit, since faulty() turns true only while cells are being read.
    if ((!row.hasKey() || row.faulty()) && ++faults == 1) firstFault = reader.line();
  }
  if (faults > 0) log("%s: %d short or garbled rows, the first in line %d", path.c_str(), faults, firstFault);
}

double exactValue(const PropertyMap* row, int property) {
  const double* value = row ? find(*row, property) : nullptr;
  return value ? *value : 0;
}

int wholeValue(const PropertyMap* row, int property) {
  constexpr double kMost = 1e9;
  // Clamped before the cast, because converting a double outside the range of int is undefined:
  // 3e9 becomes 1000000000.
  return static_cast<int>(std::clamp(exactValue(row, property), -kMost, kMost));
}

std::vector<std::string> countedItems(const std::string& text, char separator) {
  std::vector<std::string> items = SplitString(text, separator);
  if (items.empty()) return items;
  // A negative count becomes 0 and empties the list; as a size_t it would be huge and keep
  // everything. A count above the number of items changes nothing: "5,1001" gives just 1001.
  const size_t count = std::max(0, StringToInteger(items.front()));
  items.erase(items.begin());
  if (items.size() > count) items.resize(count);
  return items;
}

std::vector<std::string> limitItems(const LimitMap* row, int property, char separator) {
  const std::string* text = row ? find(*row, property) : nullptr;
  return text ? countedItems(*text, separator) : std::vector<std::string>();
}

void addPairs(const std::vector<std::string>& items, std::map<int, int>& counts) {
  // Starting at 1 drops an unpaired last item: 1001, 3, 1002 gives only 1001 with 3.
  for (size_t i = 1; i < items.size(); i += 2)
    counts.emplace(StringToInteger(items[i - 1]), StringToInteger(items[i]));
}

void logMissingValue(int property) {
  log("LocalDataManage Can't get this property_id= %d  value ", property);
}

void logMissingRow(int id) {
  log("LocalDataManage Can't get this property build_id= %d  value ", id);
}

void logMissingLimit(int property) {
  log("LocalDataManage Can't get this property_id= %d  limit value ", property);
}
