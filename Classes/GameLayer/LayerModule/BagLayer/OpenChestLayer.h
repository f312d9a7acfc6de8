#pragma once

#include <vector>

#include "GameLayer/GeneralLayer/WindowLayer.h"

/// Shows what was in a chest.
class OpenChestLayer : public WindowLayer {
 public:
  struct Award {
    int id = 0;  ///< of goods, equipment or a resource
    int count = 0;
  };

  static OpenChestLayer* createWithAwardVec(const std::vector<Award>& awards) {
    return eng::create<OpenChestLayer>(awards);
  }
  bool init(const std::vector<Award>& awards);

 private:
  eng::Node* createGoodCell(const Award& award);
};
