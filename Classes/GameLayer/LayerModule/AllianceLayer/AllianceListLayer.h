#pragma once

#include <set>
#include <string>
#include <vector>

#include "GameClass/SubModule/AllianceModule/AllianceRecords.h"
#include "GameLayer/GeneralLayer/HeadedList.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"
#include "engine/ui/EditBox.h"

/// All alliances, the strongest first, for who looks for one.
class AllianceListLayer : public WindowLayer {
 public:
  ENG_CREATE(AllianceListLayer)
  bool init() override;

 private:
  /// What a row shows.
  struct Entry {
    AllianceBasicInfo alliance;
    std::string president;
    bool operator==(const Entry&) const = default;
  };

  eng::EditBox* addBox(float x, float width, const char* placeholder);
  bool showPage();
  bool findNamed();
  eng::Node* createRow(const Entry& entry);
  void turnTo(int page);
  void goTo();
  void applyByName();

  int page_ = 0, pages_ = 1;
  std::vector<Entry> entries_;
  std::string wanted_;  // the name that the server is asked for
  std::set<int> asked_;
  eng::Ref<HeadedList> list_;
  eng::Ref<eng::Label> pageLabel_;
  eng::Ref<eng::EditBox> name_, number_;
};
