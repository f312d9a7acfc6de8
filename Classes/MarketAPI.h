#pragma once

#include <string>

#include "SingleInstance.h"
#include "engine/base/Dictionary.h"

/// The store that the game came from: its accounts, its payments and what it wants to know.
class MarketAPI {
 public:
  static MarketAPI* GetSharedInstance() { return SingleInstance<MarketAPI>::get(); }

  MarketAPI();

  /// Starts the store's own part and asks which store it is.
  void initMarket();
  int getMarketType() const { return marketType_; }
  /// The store's login types, "0", "1" …, each a dictionary with its "ID"; null when there are none.
  eng::Dictionary* getMarketShowLoginType() const;
  /// 1: amounts are shortened by ten thousands.
  int getLanguageType() const { return 1; }

  /// Opens the store's login; the login loop hears of its account.
  void openLoginInterface();
  /// Logs in with an account of the store.
  void setUserInfo(const std::string& userID, const std::string& userName);
  /// The account of the last store login.
  void getUserInfo(std::string& userID, std::string& userName) const;
  const std::string& getPeldaNIckNametoGameNickName() const { return userName_; }
  /// Opens the store's page for the account.
  void openMarketInterface();

  /// Opens the store's payment. What was paid is heard of from the server.
  void rechargeMoney(int rechargeID);

  // Reports to the store
  void setRoleId(const std::string& roleID, const std::string& roleName);
  void setServId(const std::string& serverID, const std::string& serverName);

  // This store has no social network.
  void facebookLoginAPI() {}
  void facebookLogoutAPI() {}
  void facebookShareAPI(int, int, int, int) {}

 private:
  int marketType_ = 102;
  std::string userID_, userName_;
  eng::Ref<eng::Dictionary> loginTypes_;
};
