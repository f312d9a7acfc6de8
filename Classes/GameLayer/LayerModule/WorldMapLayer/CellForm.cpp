#include "GameLayer/LayerModule/WorldMapLayer/CellForm.h"

#include <algorithm>

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"

using namespace eng;

EditBox* NumberBox(Node* parent, Vec2 middle, const char* placeholder, int digits) {
  EditBox* box =
      EditBox::create(Size{80, 22}, NineSlice::createWithFrameName("shurukuang.png", {2, 2, 1, 1}));
  box->setName(placeholder);
  box->setMaxLength(digits);
  box->setInputMode(InputMode::Decimal);
  box->setReturnKind(ReturnKind::Done);
  box->setFontColor(colors::black);
  box->setPlaceholder(placeholder);
  box->setPlaceholderColor({100, 100, 100});
  box->setPosition(middle);
  parent->addChild(box);
  return box;
}

bool CellForm::init(const char* typedCaption) {
  constexpr float kTyped = 0, kCurrent = 28;
  parts::text(this, LocalizedString("当前坐标", "当前坐标标签"), {50, kCurrent});
  parts::text(this, typedCaption, {50, kTyped});
  for (int i = 0; i < 2; ++i) {
    const float x = i == 0 ? 110 : 210;
    for (const float y : {kTyped, kCurrent}) parts::text(this, i == 0 ? "X:" : "Y:", {x, y});
    current_[i] = parts::text(this, "", {x + 15, kCurrent}, 12, parts::kLeft);
    boxes_[i] = NumberBox(this, {x + 50, kTyped}, i == 0 ? "X" : "Y", 3);
  }
  return true;
}

void CellForm::setCurrentCell(int x, int y) {
  current_[0]->setString(std::to_string(x));
  current_[1]->setString(std::to_string(y));
}

void CellForm::setMoveCell(int x, int y) {
  boxes_[0]->setText(std::to_string(x));
  boxes_[1]->setText(std::to_string(y));
}

std::optional<CellForm::Cell> CellForm::getMoveCell() {
  const std::string &x = boxes_[0]->getText(), &y = boxes_[1]->getText();
  if (x.empty() || y.empty()) {
    tell("输入坐标不能为空");
    return {};
  }
  const Cell cell{StringToInteger(x), StringToInteger(y)};
  const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  const char* fault = nullptr;
  if (cell.x < 0 || cell.y < 0) {
    fault = "输入坐标不能小于零";
  } else if (!WorldMapDataManage::isCell(cell.x, cell.y)) {
    fault = "输入坐标不能大于299";
  } else if (!std::ranges::all_of(x + y, isDigit)) {
    fault = "输入坐标必须为数字";
  }
  if (!fault) return cell;
  for (EditBox* box : boxes_) box->setText("");
  tell(fault);
  return {};
}
