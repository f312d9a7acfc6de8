#include "GameClass/Rules/CityGround.h"

#include <algorithm>

CityGround::CityGround() {
  set(0, 0, kTiles, kTiles, true);
  const int last = kTiles - 2 * kBorder - 1;
  set(kBorder, kBorder, last, last, false);
}

bool CityGround::isFree(int x, int y, int width, int height) const {
  if (x < 0 || y < 0 || x + width >= kTiles || y + height >= kTiles) return false;
  for (int row = y; row <= y + height; ++row)
    for (int column = x; column <= x + width; ++column)
      if (taken_[row][column]) return false;
  return true;
}

void CityGround::set(int x, int y, int width, int height, bool taken) {
  for (int row = std::max(y, 0); row <= std::min(y + height, kTiles - 1); ++row)
    for (int column = std::max(x, 0); column <= std::min(x + width, kTiles - 1); ++column)
      taken_[row][column] = taken;
}
