#pragma once

#include <string>
#include <vector>

/// How the buildings of a type look, and how much ground they take, on a range of levels.
struct BuildingInfo {
  int type = 0;
  int minLevel = 0, maxLevel = 0;
  std::string name;              ///< the tile "x,y" of its picture in the packer's tile layer
  int artX = 0, artY = 0;        ///< the same as numbers
  int offsetX = 0, offsetY = 0;  ///< in tiles, from the building to its picture
  int width = 0, height = 0;     ///< it covers one tile more each way
  int packer = 0;                ///< 1 small, 2 large, 3 the wall
  float anchorHeight = 0;        ///< where names and buttons stand, as a fraction of the picture
  int image = 0;                 ///< number of the picture
};

/// The rows of a table such as "BuildsData/L_Builds.csv".
std::vector<BuildingInfo> readBuildingInfos(const char* path);
/// The first one that fits; a level above them all looks like the highest. Null for an unknown type.
const BuildingInfo* findBuildingInfo(const std::vector<BuildingInfo>& infos, int type, int level);
