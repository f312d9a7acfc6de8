#include "GameFunction.h"

#include <sys/time.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "GameClass/DefineModule/Property.h"
#include "engine/base/Log.h"

using namespace eng;

namespace {

/// Digit `position` from the left, from 1, of a number with `length` digits.
int digit(int id, int length, int position) {
  for (; position < length; --length) id /= 10;
  return id % 10;
}

int digitCount(int id) {
  return id > 0 ? int(std::to_string(id).size()) : 0;
}

std::string shortened(long number, long limit) {
  return number > limit ? std::to_string(number / 1000) + "K" : std::to_string(number);
}

}  // namespace

int GetSpeedUpTimeToMoney(int, int seconds) {
  const int minutes = int(std::ceil(std::max(seconds, 0) / 60.0));
  return int(std::ceil(0.5692 * minutes - 0.0012 * std::sqrt(minutes) + 0.2858));
}

std::string ConvertIntToK(long number) {
  return shortened(number, 99999);
}

std::string ConvertThousandToK(long number) {
  return shortened(number, 999);
}

std::string ConvertSecondToTime(long seconds) {
  seconds = std::max(seconds, 0L);
  char text[40];
  std::snprintf(text, sizeof text, "%02ld:%02ld:%02ld", seconds / 3600, seconds / 60 % 60, seconds % 60);
  return text;
}

std::string SeperateIntWithChar(long number) {
  std::string text = std::to_string(number);
  const int first = number < 0 ? 1 : 0;
  for (int i = int(text.size()) - 3; i > first; i -= 3) text.insert(i, ",");
  return text;
}

std::string ConvertIntToChar(int number) {
  return std::to_string(number);
}

std::vector<std::string> SplitString(std::string_view text, char separator) {
  std::vector<std::string> pieces = split(text, separator);
  if (!pieces.empty() && pieces.back().empty()) pieces.pop_back();
  return pieces;
}

void FilterEmoji(std::string& text) {
  const auto at = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0; };
  for (size_t i = 0; i < text.size();) {
    size_t length = 0;
    if (at(i) == 0xF0 && at(i + 1) == 0x9F) length = 4;
    if (at(i) == 0xE2 && at(i + 1) >= 0x98 && at(i + 1) <= 0x9C) length = 3;
    if (length && i + length <= text.size()) {
      text.erase(i, length);
    } else {
      ++i;
    }
  }
}

void removeInvalidChar(std::string& text) {
  std::erase_if(text, [](char c) { return std::string_view("<>()[]").find(c) != std::string_view::npos; });
}

std::string& replaceFileExtension(std::string& path, const char* extension) {
  path.resize(path.rfind('.') + 1);
  return path += extension;
}

std::string& replace_all_distinct(std::string& text, const std::string& from, const std::string& to) {
  if (from.empty()) return text;
  for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size()) {
    text.replace(at, from.size(), to);
  }
  return text;
}

std::wstring StringToWstring(const std::string& text) {
  const std::u32string characters = decodeUtf8(text);
  return {characters.begin(), characters.end()};
}

std::string WstringToString(const std::wstring& text) {
  return encodeUtf8(std::u32string(text.begin(), text.end()));
}

bool SplitGemID(int id, int& type, int& level) {
  const bool gem = digitCount(id) == 5 && id / 1000 == 21;
  type = gem ? digit(id, 5, 4) : 0;
  level = gem ? digit(id, 5, 5) : 0;
  if (!gem) log("SplitGemID Input Error GemID = %d", id);
  return gem;
}

bool SplitEquitmentID(int id, int& quality, int& slot) {
  const bool equipment = digitCount(id) == 5;
  quality = equipment ? digit(id, 5, 1) : 0;
  slot = equipment ? digit(id, 5, 2) : 0;
  if (!equipment) log("SplitEquitmentID Input Error EquitID = %d", id);
  return equipment;
}

int GetArmyTypeAdditionByWeapon(int equipmentID, int& armyType) {
  int quality, slot;
  SplitEquitmentID(equipmentID, quality, slot);
  if (quality != 8 || slot != 7) return 0;
  armyType = digit(equipmentID, 5, 3);
  constexpr int kFirst = Property::FirstSoldier;
  constexpr int kBonus[] = {kFirst, kFirst + 1, kFirst + 2, kFirst + 4, kFirst + 5};
  return armyType < int(std::size(kBonus)) ? kBonus[armyType] : 0;
}

bool SplitGoodID(int id, int& kind) {
  const int length = digitCount(id);
  const bool good = length == 4 || length == 5;
  kind = good && digit(id, length, 1) != 2 ? 4 : 5;
  if (!good) log("SplitGoodID Input Error GoodID = %d", id);
  return good;
}

bool SplitPropertyID(int id, int& itemClass, int& sub) {
  const bool whole = digitCount(id) == 5;
  itemClass = whole ? id / 1000 - 20 : 0;
  sub = whole ? digit(id, 5, 3) : 0;
  const bool item = whole && itemClass >= 0 && itemClass <= 10;
  if (!item) log("SplitPropID Input Error PropID = %d", id);
  return item;
}

int convertPropertyAddtionKey(int property) {
  return property == Property::Attack    ? Property::ArmyAttack
         : property == Property::Defence ? Property::ArmyDefence
                                         : 0;
}

int GetEquitSplitStoneCount(int count, int equipmentID, int& low, int& high) {
  int quality, slot;
  SplitEquitmentID(equipmentID, quality, slot);
  const int stones = count / (quality == 8 ? 10 : 30);
  low = std::max(stones - 1, 1);
  high = std::max(stones, 0) + 1;
  return stones;
}

void InitSrand() {
  timeval now;
  gettimeofday(&now, nullptr);
  srand48(now.tv_sec + now.tv_usec);
}

int GetRandNum(int low, int high) {
  if (low == high) return -1;
  return int(low + lrand48() % (long(high) - low));
}

bool RandomCheck(float p) {
  if (p >= 1) return true;
  if (!(p > 0)) return false;
  InitSrand();
  return GetRandNum(0, 1000) < int(p * 1000);
}

float distanceBetweenTwoPoints(Vec2 a, Vec2 b) {
  const Vec2 way = b - a;
  return float(std::sqrt(double(way.x * way.x + way.y * way.y)));
}

int ConsumeTimeBetweenTwoPoints(Vec2 a, Vec2 b) {
  return int(distanceBetweenTwoPoints(a, b) * 180.0);
}

int GetLordPowerFromLevel(int level) {
  return int(std::floor(float(0.5004 * level * level + 60.27 * level + 18.476)));
}
