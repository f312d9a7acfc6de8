#pragma once

#include <unordered_map>
#include <vector>

#include "GameClass/DefineModule/BaseManager.h"

/// Who lives where: the world has 300 × 300 cells, counted from the top left, in blocks of 10 × 10, by which
/// the server tells of them. A player stands on one cell; what was heard last holds.
class WorldMapDataManage : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::WorldMap;
  static constexpr int kCells = 300, kBlockCells = 10, kBlocks = kCells / kBlockCells;
  WorldMapDataManage() : BaseManager(kModuleID) { ResetWorldMapStatus(); }

  static bool isCell(int x, int y) { return x >= 0 && x < kCells && y >= 0 && y < kCells; }

  /// His record goes along, where there is one. A place outside the world takes him off the map.
  void SetPlayerPosition(int x, int y, int playerId);
  /// 0 for an empty cell, for one that the game hasn't heard of, and outside.
  int GetGridPlayerID(int x, int y) const;
  std::vector<int> GetBlockPlayers(int bx, int by) const;
  void SetBlockRequested(int bx, int by);
  /// Whether the server has told who lives in the block.
  bool IsBlockRequested(int bx, int by) const;
  /// The own city has moved, or fallen: (−1, −1).
  void ResetPlayerPosition(int x, int y);
  /// Forgets everything, so that the server is asked anew.
  void ResetWorldMapStatus();

 private:
  struct Cell {
    int x, y;
  };
  std::vector<bool> blockRequested_;
  std::vector<int> cellPlayerId_;
  std::unordered_map<int, Cell> places_;  // of all players in the cells
};
