#pragma once

#include "engine/scene/Node.h"

/// A player's picture: one of the game's own, or the one that he has uploaded.
class DownIcon : public eng::Node {
 public:
  static constexpr int kUploaded = 127;

  ENG_CREATE(DownIcon)
  bool init(int playerId, int iconId);
  void setUserID_iconID(int playerId, int iconId);
};
