#include "GameLayer/GeneralLayer/HeadedList.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "LocalizedString.h"

using namespace eng;

bool HeadedList::init(const std::vector<Column>& columns) {
  parts::panel(this, {217, 122}, {403, 206});
  for (const auto& [title, comment, x] : columns)
    parts::text(this, LocalizedString(title, comment), {x, 236});
  view_ = ScrollView::create(Size{ListRow::kWidth, 196});
  view_->setDirection(ScrollDirection::Vertical);
  view_->setPosition(17, 26);
  addChild(view_);
  return true;
}

void HeadedList::setRows(const std::vector<Node*>& rows) {
  SetListCells(view_, rows);
}

bool ListRow::init(float height) {
  setContentSize({kWidth, height});
  parts::sprite(this, "dividing_line.png", {kWidth / 2, 1});
  menu_ = Menu::create();
  addChild(menu_, 1);
  return true;
}

Label* ListRow::addText(const std::string& text, float x) {
  return parts::text(this, text, {x, getContentSize().height / 2});
}

MenuItem* ListRow::addButton(const char* title, float x, Callback<> press) {
  const auto click = [press = std::move(press)] {
    playWAV("Sound/btn_click.wav");
    press();
  };
  return parts::button(menu_, "btn_green", {x, getContentSize().height / 2}, call(this, click), title);
}
