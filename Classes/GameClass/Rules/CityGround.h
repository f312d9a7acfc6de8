#pragma once

#include <array>

/// Which tiles of the city are taken. Buildings stand inside a border of `kBorder` tiles; what lies outside
/// of the city counts as taken. A width and height of 2 means 3 × 3 tiles.
class CityGround {
 public:
  static constexpr int kTiles = 28, kBorder = 4;

  CityGround();
  bool isFree(int x, int y, int width, int height) const;
  void set(int x, int y, int width, int height, bool taken);

 private:
  std::array<std::array<bool, kTiles>, kTiles> taken_{};  // by y, then x
};
