#pragma once

#include <string>

/// What everybody may know of a player.
struct PlayerInfo {
  int playerId = 0;
  int camp = 0;  ///< from 1
  std::string nickname = {};
  int iconId = 0;
  std::string allianceName = {};  ///< empty without an alliance
  int lordLevel = 0;
  int secondaryKey = 0;      ///< orders players of the same level
  int cellX = 0, cellY = 0;  ///< −1 without a place on the world map
  bool placeOnly = false;    ///< nothing more is known
  int cityLevel = 0;
  int civilization = 0;
  int state = 0;       ///< 0 normal, 1 newcomer, 2 truce, 3 exiled
  int castleType = 0;  ///< its look; 0 = by the city's level
  int castleValue = 0;
  int vipPoints = 0;
  int vipFlag = 0;
  std::string socialId = {};
};
