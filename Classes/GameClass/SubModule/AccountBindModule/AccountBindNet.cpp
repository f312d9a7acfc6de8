#include "GameClass/SubModule/AccountBindModule/AccountBindNet.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/LoginModule/LoginMessage.h"
#include "GameClass/SubModule/AccountBindModule/AccountBind_Control.h"

static AccountBind_Control* bindControl() {
  return controlModule<AccountBind_Control>();
}

void AccountBindNet::cmdHandle(CommandMessage* message) {
  static constexpr Reply<AccountBindNet> kReplies[] = {
      {0x1001, 6, &AccountBindNet::STC_GetBindAccount, kEndsWait},
      {0x1001, 8, &AccountBindNet::STC_BindAccountBack, kEndsWait},
      {0x1001, 10, &AccountBindNet::STC_DeleteBindAccount, kEndsWait},
  };
  if (bindControl()) parseReply(this, kReplies, message);
}

namespace {

struct Refusal {
  int error;
  const char* text;
};

/// Whether the server has done what was asked; tells the player why not.
template <size_t count>
bool succeeded(CommandMessage* message, Login& reply, const Refusal (&refusals)[count]) {
  if (ReadLogin(*message, reply) && reply.actiontype() == 1) return true;
  for (const Refusal& refusal : refusals)
    if (refusal.error == reply.errorcode()) AlertTell(LocalizedString(refusal.text, "账号绑定"));
  return false;
}

constexpr Refusal kCannotBind{2, "当前登录方式不能绑定账号"};
constexpr int kNothingBound = 4;

}  // namespace

void AccountBindNet::STC_GetBindAccount(CommandMessage* message) {
  Login reply;
  if (succeeded(message, reply, {kCannotBind})) {
    bindControl()->SetBindAccount(reply.username().c_str(), reply.strpassword().c_str());
  } else if (reply.errorcode() == kNothingBound) {
    bindControl()->SetBindAccount(nullptr, nullptr);
  }
  post("GET_ACCOUNTBIND_BACK");
}

void AccountBindNet::STC_BindAccountBack(CommandMessage* message) {
  Login reply;
  if (succeeded(message, reply,
                {kCannotBind, {1, "用户名重复,请更换"}, {3, "当前用户已经绑定其他账号,不可继续绑定"}}))
    bindControl()->SetBindAccount(reply.username().c_str(), reply.strpassword().c_str());
  post("BIND_ACCOUNT_BACK");
}

void AccountBindNet::STC_DeleteBindAccount(CommandMessage* message) {
  Login reply;
  if (succeeded(message, reply,
                {kCannotBind, {6, "密码错误,请重新输入"}, {kNothingBound, "当前账号还未绑定"}}))
    bindControl()->SetBindAccount(nullptr, nullptr);
  post("DEL_ACCOUNT_BIND_BACK");
}
