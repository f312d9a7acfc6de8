#pragma once

#include <set>

#include "GameLayer/GeneralLayer/HeadedList.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionPage.h"

/// The player's armies on the move.
class ExpOnExpedition : public eng::Node, public ExpeditionPage {
 public:
  ENG_CREATE(ExpOnExpedition)
  bool init() override;
  void refresh() override;

 private:
  void updateTimes();

  eng::Ref<HeadedList> list_;
  std::set<int> asked_;
};
