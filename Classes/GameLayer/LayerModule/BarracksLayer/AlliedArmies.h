#pragma once

#include <set>

#include "GameLayer/GeneralLayer/HeadedList.h"

/// The allied armies that come to the player's city or defend it.
class AlliedArmies : public eng::Node {
 public:
  ENG_CREATE(AlliedArmies)
  bool init() override;

 private:
  void update();

  eng::Ref<HeadedList> list_;
  eng::Ref<eng::Label> count_;
  std::vector<int> owners_;  // of the rows' armies
  std::set<int> asked_;
};
