#pragma once

#include <set>
#include <string>

#include "GameClass/SubModule/AllianceModule/AllianceRecords.h"
#include "GameLayer/GeneralLayer/HeadedList.h"

/// Everybody in the player's alliance, the president first, and what the player may do with each.
class AllianceMemberLayer : public eng::Node {
 public:
  ENG_CREATE(AllianceMemberLayer)
  bool init() override;

 private:
  /// What a row shows.
  struct Entry {
    AllianceMember member;
    AllianceRules::Position position;
    std::string name;
    int level = 0, x = 0, y = 0;
    bool mayOperate = false;
    bool operator==(const Entry&) const = default;
  };
  std::vector<Entry> readEntries();
  void showEntries(const std::vector<Entry>& entries);

  eng::Ref<HeadedList> list_;
  std::set<int> asked_;
};
