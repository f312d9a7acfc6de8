#pragma once

#include <string>

#include "SingleInstance.h"
#include "engine/base/Dictionary.h"

/// The store that the game came from: its login, its payments and what it wants to know.
class MarketAPI {
 public:
  static MarketAPI* GetSharedInstance() { return SingleInstance<MarketAPI>::get(); }

  MarketAPI();

  int getMarketType() const { return marketType_; }
  /// The store's login types, "0", "1" …, each a dictionary with its "ID"; null when there are none.
  eng::Dictionary* getMarketShowLoginType() const;
  void setServId(const std::string& serverID, const std::string& serverName);

 private:
  int marketType_ = 102;
  eng::Ref<eng::Dictionary> loginTypes_;
};
