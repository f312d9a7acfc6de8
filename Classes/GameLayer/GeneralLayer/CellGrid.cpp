#include "GameLayer/GeneralLayer/CellGrid.h"

#include <algorithm>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"

using namespace eng;

static constexpr const char* kHighlight = "highlight";

std::vector<CellGrid::Cell> CellGrid::goodsInBag(PropType type) {
  const auto* bag = playerData<StorageDataManage>();
  std::vector<Cell> cells;
  for (const int id : bag->GetGoodListFromClass(type)) cells.push_back({id, bag->GetGoodCount(id)});
  return cells;
}

bool CellGrid::init(int rows) {
  constexpr Size kPanel{200, 245};
  const Grid grid{.view = {11, 15, 172, 36 + 46 * float(rows)},
                  .columns = 3,
                  .rows = rows,
                  .first = {34, 26},
                  .step = {50.4f, 45.9f},
                  .showsEmpty = true};
  if (!init(grid, 0.9f)) return false;
  parts::panel(this, {kPanel.width / 2, kPanel.height / 2}, kPanel)->setZOrder(-1);
  addPageLabel({kPanel.width / 2, 9}, 10);
  return true;
}

bool CellGrid::init(const Grid& grid, float cellScale) {
  cellScale_ = cellScale;
  return PagedLayer::init(grid);
}

void CellGrid::showCells(std::vector<Cell> cells) {
  const Cell chosen = idAt(chosen_) == 0 ? Cell{} : cells_[size_t(chosen_)];
  const auto now = std::ranges::find_if(
      cells, [&chosen](const Cell& cell) { return cell.id == chosen.id && cell.thing == chosen.thing; });
  chosen_ = now == cells.end() ? -1 : int(now - cells.begin());
  cells_ = std::move(cells);
  reload(int(cells_.size()));
}

Node* CellGrid::createPicture(int id) const {
  return GetSpriteById(id);
}

Node* CellGrid::makeCell(int index) {
  const int id = idAt(index);
  MenuItemButton* cell = MenuItemButton::itemFromFrame(GetCellFrame(id, false).c_str(), nullptr, nullptr,
                                                       call(this, &CellGrid::tapCell));
  const Size size = cell->getContentSize();
  cell->setScale(cellScale_);
  cell->setName(std::to_string(id));
  if (id != 0) {
    Node* picture = createPicture(id);
    picture->setPosition(size.width / 2, size.height / 2);
    cell->addChild(picture, 2);
    if (const int number = cells_[size_t(index)].count; number >= 0) {
      parts::title(cell, std::to_string(number), "font_number.fnt", {size.width - 6, 4}, {1, 0})
          ->setZOrder(3);
    }
  }
  if (index == chosen_) setHighlight(cell, true);
  return cell;
}

void CellGrid::choose(int index) {
  setHighlight(getCell(chosen_), false);
  chosen_ = index;
  setHighlight(getCell(chosen_), true);
  handler_(idAt(index) == 0 ? -1 : index, getCell(index));
}

void CellGrid::setHighlight(Node* cell, bool shown) {
  if (!cell) return;
  for (Node* child : cell->getChildren())
    if (child->getName() == kHighlight) child->removeFromParent();
  if (!shown) return;
  Sprite* highlight = Sprite::createWithFrameName(GetCellFrame(idAt(chosen_), true));
  highlight->setName(kHighlight);
  highlight->setAnchorPoint(0, 0);
  cell->addChild(highlight, 1);
}
