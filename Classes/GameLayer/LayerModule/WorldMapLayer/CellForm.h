#pragma once

#include <optional>

#include "engine/text/Label.h"
#include "engine/ui/EditBox.h"

/// Two rows of a dialog about the world map, 330 points wide: a cell that is shown, and one that the player
/// types.
class CellForm : public eng::Node {
 public:
  struct Cell {
    int x, y;
  };

  static CellForm* create(const char* typedCaption) { return eng::create<CellForm>(typedCaption); }
  bool init(const char* typedCaption);

  void setCurrentCell(int x, int y);
  void setMoveCell(int x, int y);
  /// The typed cell. What is none is refused with a message, and the player types anew.
  std::optional<Cell> getMoveCell();

 private:
  eng::Ref<eng::Label> current_[2];
  eng::Ref<eng::EditBox> boxes_[2];
};

/// A box for numbers, as these dialogs have them.
eng::EditBox* NumberBox(eng::Node* parent, eng::Vec2 middle, const char* placeholder, int digits);
