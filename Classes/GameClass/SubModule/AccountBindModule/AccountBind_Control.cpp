#include "GameClass/SubModule/AccountBindModule/AccountBind_Control.h"

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginMessage.h"
#include "GameClass/SubModule/AccountBindModule/AccountBindData.h"

static void askAboutAccount(int action, const std::string& account = {}, const std::string& password = {}) {
  Login login;
  login.set_logintype(CGameRecordModule::SharedIntance()->GetGameSetIntValue("LoginType"));
  login.set_playerid(GeneralDataManage::sharedInstance()->GetPlayID());
  if (action != 5) {
    login.set_username(account);
    login.set_strpassword(password);
  }
  ask(0x1001, action, login);
}

void AccountBind_Control::CTS_SendGetAccountBind() {
  askAboutAccount(5);
}

void AccountBind_Control::CTS_SendAccountBind(const char* account, const char* password) {
  askAboutAccount(7, account, password);
}

void AccountBind_Control::CTS_SendDeleteAccountBind() {
  std::string account, password;
  GetBindAccount(account, password);
  askAboutAccount(9, account, password);
}

void AccountBind_Control::SetBindAccount(const char* account, const char* password) {
  auto* data = playerData<AccountBindData>();
  if (!data) return;
  data->SetBindType(account ? kBound : kNotBound);
  data->SetBindAccount(account ? account : "", account ? password : "");
}

void AccountBind_Control::GetBindAccount(std::string& account, std::string& password) const {
  const auto* data = playerData<AccountBindData>();
  if (!data) return;
  account = data->GetBindAccount();
  password = data->GetBindPassword();
}
