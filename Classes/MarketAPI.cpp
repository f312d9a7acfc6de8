#include "MarketAPI.h"

using namespace eng;

MarketAPI::MarketAPI() : loginTypes_(Dictionary::load("LocalPlists/LoginType.plist")) {}

Dictionary* MarketAPI::getMarketShowLoginType() const {
  return loginTypes_ ? loginTypes_->dictionary(std::to_string(marketType_)) : nullptr;
}

void MarketAPI::setServId(const std::string& serverID, const std::string& serverName) {}
