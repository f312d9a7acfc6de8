#pragma once

#include <set>

#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameLayer/GeneralLayer/HeadedList.h"

/// The allies who ask for help.
class ExpAlliance : public eng::Node {
 public:
  ENG_CREATE(ExpAlliance)
  bool init() override;

 private:
  struct Entry {
    ATroopDispatch request;
    std::string name;
    int seconds = 0;  ///< to him
    bool operator==(const Entry&) const = default;
  };

  std::vector<Entry> findEntries();
  void show(const std::vector<Entry>& entries);
  static eng::Node* createRow(const Entry& entry);
  static void support(const ATroopDispatch& request);

  eng::Ref<HeadedList> list_;
  std::set<int> asked_;
  bool waits_ = false;
};
