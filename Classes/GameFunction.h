#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Text.h"

// Small functions that the whole game calls.

// The chosen game server: its host and port, its web host and its id.
inline std::string LOGIN_HOSTNAME;
inline int LOGIN_PORT = 0;
inline std::string WEB_HOSTNAME;
inline int SRV_ID = 0;

// Money, numbers and times

/// The diamonds that skipping the remaining seconds costs; the first argument is not used.
int GetSpeedUpTimeToMoney(int, int seconds);
/// "123K" from 100000 up.
std::string ConvertIntToK(long number);
/// "1K" from 1000 up.
std::string ConvertThousandToK(long number);
/// "24:01:01"; nothing left is "00:00:00".
std::string ConvertSecondToTime(long seconds);
/// "123,456"
std::string SeperateIntWithChar(long number);
std::string ConvertIntToChar(int number);
inline int StringToInteger(const std::string& text) {
  return eng::toInt(text);
}

// Texts

/// An empty last piece is left out; other empty pieces stay.
std::vector<std::string> SplitString(std::string_view text, char separator);
void FilterEmoji(std::string& text);
/// Removes brackets: < > ( ) [ ]
void removeInvalidChar(std::string& text);
/// Puts `extension` behind the last "."; a path without one becomes the extension alone.
std::string& replaceFileExtension(std::string& path, const char* extension);
std::string& replace_all_distinct(std::string& text, const std::string& from, const std::string& to);
inline std::string localLanguageChangePlistPath(const char* path) {
  return path;
}
std::wstring StringToWstring(const std::string& text);
std::string WstringToString(const std::wstring& text);
/// The end of the recharge table's file name for the store that the game came from.
std::string GetRechargeVersion();

// Ids. A malformed one is logged and gives false.

bool SplitGemID(int id, int& type, int& level);
bool SplitEquitmentID(int id, int& quality, int& slot);
/// The property id of the soldier class that a purple weapon strengthens, 0 for other equipment.
int GetArmyTypeAdditionByWeapon(int equipmentID, int& armyType);
/// Kind 5: item; 4: equipment.
bool SplitGoodID(int id, int& kind);
bool SplitPropertyID(int id, int& itemClass, int& sub);
/// From the lord's attack or defence to the army's bonus; 0 for others.
int convertPropertyAddtionKey(int property);
/// How many stones an equipment gives when it is split: about the result, from `low` to `high`.
int GetEquitSplitStoneCount(int count, int equipmentID, int& low, int& high);

// Chance

void InitSrand();
/// A number from `low` to `high` − 1; −1 when both are the same.
int GetRandNum(int low, int high);
/// True with the probability `p`.
bool RandomCheck(float p);

// World map and lord

float distanceBetweenTwoPoints(eng::Vec2 a, eng::Vec2 b);
/// Seconds of a march without any bonus.
int ConsumeTimeBetweenTwoPoints(eng::Vec2 a, eng::Vec2 b);
/// Shortens a march by the lord's stamina.
int getTimeReduceByPhsical(int& seconds);
int GetLordPowerFromLevel(int level);

// Sound effects

/// The effect's id, 0 when effects are off.
int playWAV(const char* file);
void stopWAV(int effectID);
