#pragma once

#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameLayer/GeneralLayer/PagedLayer.h"

/// Goods, gems or equipment in framed cells on pages, of which the player chooses one.
class CellGrid : public PagedLayer {
 public:
  struct Cell {
    int id = 0;
    int count = -1;                  ///< unless it is −1, it is shown
    eng::Weak<eng::Object> thing{};  ///< tells apart those with the same id
    bool operator==(const Cell&) const = default;
  };

  /// The bag's gems or, with another type, its other goods.
  static std::vector<Cell> goodsInBag(PropType type);

  ENG_CREATE(CellGrid)
  /// As the bag and the smith have it: three columns on a light panel of 200 × 245.
  bool init() override { return init(4); }
  bool init(int rows);
  bool init(const Grid& grid, float cellScale);

  /// Shows other cells. What was chosen still is, wherever it stands now; if it is gone, nothing is chosen.
  void showCells(std::vector<Cell> cells);
  const std::vector<Cell>& getCells() const { return cells_; }

  /// Receives the place in the list, −1 for an empty cell, and the cell's node.
  void onChoose(eng::Callback<int, eng::Node*> handler) { handler_ = std::move(handler); }
  /// As if the player had tapped the cell; −1: none.
  void choose(int index);
  /// −1 when there is none; an empty cell can be chosen too.
  int getChosen() const { return chosen_; }

 protected:
  virtual eng::Node* createPicture(int id) const;

 private:
  eng::Node* makeCell(int index) override;
  void tapCell(eng::Node* cell) { choose(cell->getTag()); }
  void setHighlight(eng::Node* cell, bool shown);
  int idAt(int index) const {
    return index >= 0 && index < int(cells_.size()) ? cells_[size_t(index)].id : 0;
  }

  float cellScale_ = 1;
  std::vector<Cell> cells_;
  int chosen_ = -1;
  eng::Callback<int, eng::Node*> handler_;
};
