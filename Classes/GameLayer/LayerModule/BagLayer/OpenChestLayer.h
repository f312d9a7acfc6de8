/*
 * Builds the whole window from the list of awards at its creation, one cell for each, and keeps no
 * copy of the list.
 */
#pragma once

#include <vector>

#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameLayer/GeneralLayer/WindowLayer.h"

/// Shows what was in a chest.
class OpenChestLayer : public WindowLayer {
 public:
  static OpenChestLayer* createWithAwardVec(const std::vector<Award_Struct>& awards) {
    return eng::create<OpenChestLayer>(awards);
  }
  bool init(const std::vector<Award_Struct>& awards);

 private:
  eng::Node* createGoodCell(const Award_Struct& award);
};
