#include "MarketAPI.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/ToPlayer.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyDataManage.h"
#include "JavaBridge.h"
#include "engine/base/Log.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

MarketAPI::MarketAPI() : loginTypes_(Dictionary::load("LocalPlists/LoginType.plist")) {}

void MarketAPI::initMarket() {
  initMarket_JNI();
  marketType_ = getMarketType_JNI();
  log("-------MarketAPI::initMarket,marketType= %d--------", marketType_);
}

Dictionary* MarketAPI::getMarketShowLoginType() const {
  return loginTypes_ ? loginTypes_->dictionary(std::to_string(marketType_)) : nullptr;
}

void MarketAPI::openLoginInterface() {
  startWaitingForHost();
  if (!openLoginInterface_JNI()) stopWaiting();
}

void MarketAPI::setUserInfo(const std::string& userID, const std::string& userName) {
  userID_ = userID;
  userName_ = userName;
  LoginControl* login = CGameManageModule::SharedIntance()->GetLoginControl();
  login->SetLoginType(LoginControl::kStoreAccount);
  login->SetLoginInfoName(userID, userID);
  login->setLoginFlag();
  login->StartLogin();
}

void MarketAPI::getUserInfo(std::string& userID, std::string& userName) const {
  userID = userID_;
  userName = userName_;
}

void MarketAPI::openMarketInterface() {
  openMarketManageInterface_JNI();
}

void MarketAPI::rechargeMoney(int rechargeID) {
  const auto* offers = playerData<MoreMoneyDataManage>();
  const RechargeInfo* offer = offers ? offers->GetRechargeInfo(rechargeID) : nullptr;
  if (!offer) {
    log("There is no recharge offer %d", rechargeID);
    stopWaiting();
    return;
  }
  startWaitingForHost();
  TouchDispatcher::shared()->rest();  // the store may answer before a second tap
  const int server = CGameRecordModule::SharedIntance()->GetGameSetIntValue("LoginServer");
  if (!marketGotoRecharge_JNI(rechargeID, server, GeneralDataManage::sharedInstance()->GetPlayID(),
                              offer->price, 0)) {
    stopWaiting();
  }
}

void MarketAPI::setRoleId(const std::string& roleID, const std::string& roleName) {
  setTapjoyUseridJNI(roleID);
  qorinSetRoleInfoServerName_JNI("", roleID, roleName);
}

void MarketAPI::setServId(const std::string&, const std::string& serverName) {
  qorinSetRoleInfoServerName_JNI(serverName, "", "");
}
