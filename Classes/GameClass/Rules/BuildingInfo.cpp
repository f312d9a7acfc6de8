/*
 * Reads the table of building looks and finds the row for a type and level. Each line becomes one
 * BuildingInfo, with its paired fields split by cut and numbers. The search returns a pointer into
 * the caller's list, valid only while that list is neither changed nor destroyed.
 */
#include "GameClass/Rules/BuildingInfo.h"

#include <algorithm>
#include <tuple>

#include "GameClass/LocalDataModule/CsvParserManager.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

using namespace eng;

/// Cuts "3,4" in two.
static std::pair<std::string, std::string> cut(const std::string& text, char separator) {
  // Without a separator the place is the end of the text, so the first part is everything and the
  // second is empty. The limits also keep substr from throwing.
  const size_t place = std::min(text.find(separator), text.size());
  return {text.substr(0, place), text.substr(std::min(place + 1, text.size()))};
}

static std::pair<int, int> numbers(const std::string& text, char separator = ',') {
  const auto [first, second] = cut(text, separator);
  return {toInt(first), toInt(second)};
}

std::vector<BuildingInfo> readBuildingInfos(const char* path) {
  std::vector<BuildingInfo> infos;
  CsvReader rows = CsvParserManager::sharedInstance()->GetParser(ParserComma, path);
  for (std::vector<std::string> fields; rows.next(fields);) {
    // Short rows are filled up with empty fields, so the fixed indices below exist.
    fields.resize(8);
    BuildingInfo info;
    info.type = toInt(fields[0]);
    std::tie(info.minLevel, info.maxLevel) = numbers(fields[1], '~');
    info.name = fields[2];
    std::tie(info.artX, info.artY) = numbers(fields[2]);
    std::tie(info.offsetX, info.offsetY) = numbers(fields[3]);
    std::tie(info.width, info.height) = numbers(fields[4]);
    info.packer = toInt(fields[5]);
    info.anchorHeight = float(toDouble(fields[6]));
    info.image = toInt(fields[7]);
    infos.push_back(info);
  }
  log("%s has %d rows", path, int(infos.size()));
  return infos;
}

// A row that ends below the level gives way to a later one that begins at or below it, so rows
// must ascend by level. With 1~5 and 6~10, level 12 gets the second. A level below every range
// also gives null.
const BuildingInfo* findBuildingInfo(const std::vector<BuildingInfo>& infos, int type, int level) {
  const BuildingInfo* found = nullptr;
  for (const BuildingInfo& info : infos)
    if (info.type == type && info.minLevel <= level && (!found || found->maxLevel < level)) found = &info;
  return found;
}
