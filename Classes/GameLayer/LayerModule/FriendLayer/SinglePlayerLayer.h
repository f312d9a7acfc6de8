#pragma once

#include <string>

#include "engine/ui/MenuItem.h"

/// What a tile shows of a player.
struct PlayerTile {
  int player = 0;
  std::string name;  ///< his id while he has no record
  int icon = 0, level = 0, vipPoints = 0;
  bool operator==(const PlayerTile&) const = default;

  static PlayerTile of(int player);
};

/// A player in a grid. One that deletes has a cross on it.
class SinglePlayerLayer : public eng::MenuItemImage {
 public:
  ENG_CREATE(SinglePlayerLayer)
  bool init(const PlayerTile& tile, bool deletes, eng::MenuHandler handler);
};
