#pragma once

#include <map>

#include "GameLayer/GeneralLayer/MenuItemButton.h"

/// A gift in a list: what it takes to get it, its prizes, and the button that claims it.
class GiftRow : public eng::Node {
 public:
  static constexpr eng::Size kSize{410, 75};
  enum State { NotReached, Claimable, Claimed };

  /// The prizes' counts by their ids.
  static GiftRow* create(const std::string& text, const std::map<int, int>& prizes) {
    return eng::create<GiftRow>(text, prizes);
  }
  bool init(const std::string& text, const std::map<int, int>& prizes);

  /// It can be pressed while the gift is claimable.
  MenuItemButton* addClaimButton(State state, eng::Callback<> claim);
};
