#pragma once

#include <array>
#include <bit>
#include <compare>
#include <functional>
#include <map>
#include <string>
#include <type_traits>
#include <vector>

#include "GameFunction.h"

// What all static tables share: their keys, the way a table is declared and read, and the look-ups.

/// A row's numbers, and its texts, by property id.
using PropertyMap = std::map<int, double>;
using LimitMap = std::map<int, std::string>;

struct BuildKey {
  int id = 0;
  int level = 0;
  auto operator<=>(const BuildKey&) const = default;
};

struct PrimaryKey {
  int first = 0;
  int second = 0;
  int third = 0;
  auto operator<=>(const PrimaryKey&) const = default;
};

enum ColumnType { Whole, Decimal, Text };

/// A column whose value is looked up by a property id.
struct TableColumn {
  size_t column;
  int property;
  ColumnType type = Whole;
};

/// A table of the archive: "csv/<name>.csv". Its first `keys` columns are numbers that a row can't do
/// without.
struct LocalTable {
  std::string name;
  size_t keys;
  std::vector<TableColumn> columns = {};
};

/// A row of a table. A missing column reads as 0 or as an empty text.
class TableRow {
 public:
  TableRow(const LocalTable& table, const std::vector<std::string>& fields)
      : table_(table), fields_(fields) {}

  int number(size_t column) const;
  double decimal(size_t column) const;
  std::string text(size_t column) const;
  /// The text's first `bytes` bytes at most, cut at a character's border.
  std::string text(size_t column, size_t bytes) const;

  /// The declared numbers and texts.
  PropertyMap values() const;
  LimitMap limits() const;

  bool hasKey() const;
  /// Whether a cell was missing or no number when it was read.
  bool faulty() const { return faulty_; }

 private:
  bool has(size_t column, bool asNumber) const;

  const LocalTable& table_;
  const std::vector<std::string>& fields_;
  mutable bool faulty_ = false;
};

/// Reads a table row by row. Rows without their key are left out; one log line tells of all faulty rows.
void readTable(const LocalTable& table, const std::function<void(const TableRow&)>& visit);

/// What the map holds under the key, or null.
template <class Key, class Value>
const Value* find(const std::map<Key, Value>& map, const std::type_identity_t<Key>& key) {
  const auto found = map.find(key);
  return found == map.end() ? nullptr : &found->second;
}

/// 0 when there is no row or no such property.
double exactValue(const PropertyMap* row, int property);
/// The same without the fraction, within ±10⁹: sums of two are safe.
int wholeValue(const PropertyMap* row, int property);

/// The items of a list text such as "2,1001,3", whose first item counts the others.
std::vector<std::string> countedItems(const std::string& text, char separator = ',');
/// The same for a row's text; empty when there is no row or no such property.
std::vector<std::string> limitItems(const LimitMap* row, int property, char separator = ',');

/// Items taken in pairs, id and count. The first count of an id stays.
void addPairs(const std::vector<std::string>& items, std::map<int, int>& counts);

/// The items of a text such as "0=5002=500,5=20102=1" as records of whole numbers. Items with more or fewer
/// numbers than the record are left out.
template <class Record>
std::vector<Record> recordList(const std::string& text) {
  std::vector<Record> records;
  for (const std::string& item : SplitString(text, ',')) {
    std::array<int, sizeof(Record) / sizeof(int)> numbers;
    const std::vector<std::string> parts = SplitString(item, '=');
    if (parts.size() != numbers.size()) continue;
    for (size_t i = 0; i < numbers.size(); ++i) numbers[i] = StringToInteger(parts[i]);
    records.push_back(std::bit_cast<Record>(numbers));
  }
  return records;
}

// Look-ups that log a missing row.

void logMissingValue(int property);
void logMissingRow(int id);
void logMissingLimit(int property);

template <class Key>
int valueOrLog(const std::map<Key, PropertyMap>& rows, const std::type_identity_t<Key>& key, int property) {
  const PropertyMap* row = find(rows, key);
  if (!row) logMissingValue(property);
  return wholeValue(row, property);
}

/// `id` is what the log line names.
template <class Key>
const PropertyMap* rowOrLog(const std::map<Key, PropertyMap>& rows, const std::type_identity_t<Key>& key,
                            int id) {
  const PropertyMap* row = find(rows, key);
  if (!row) logMissingRow(id);
  return row;
}

template <class Key>
std::vector<std::string> limitOrLog(const std::map<Key, LimitMap>& rows, const std::type_identity_t<Key>& key,
                                    int property, char separator = ',') {
  const LimitMap* row = find(rows, key);
  if (!row) logMissingLimit(property);
  return limitItems(row, property, separator);
}
