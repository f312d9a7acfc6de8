#pragma once

#include "engine/text/Label.h"
#include "engine/ui/Menu.h"
#include "engine/ui/ScrollView.h"

/// Rows that scroll below the names of their columns, on a light panel.
class HeadedList : public eng::Node {
 public:
  struct Column {
    const char *title, *comment;
    float x;
  };
  static HeadedList* create(const std::vector<Column>& columns) { return eng::create<HeadedList>(columns); }
  bool init(const std::vector<Column>& columns);

  /// The list stays where the player had scrolled it.
  void setRows(const std::vector<eng::Node*>& rows);
  eng::NodeList getRows() const { return view_->getContainer()->getChildren(); }

 private:
  eng::Ref<eng::ScrollView> view_;
};

/// A row of such a list: texts and buttons over a line.
class ListRow : public eng::Node {
 public:
  static constexpr float kWidth = 400;

  ENG_CREATE(ListRow)
  bool init() override { return init(40); }
  bool init(float height);

  eng::Label* addText(const std::string& text, float x);
  eng::MenuItem* addButton(const char* title, float x, eng::Callback<> press);

 private:
  eng::Ref<eng::Menu> menu_;
};
