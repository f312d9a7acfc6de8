#include "GameClass/LoginModule/LoginNet.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/CmdHandleDelegate.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameClass/LoginModule/LoginMessage.h"

static LoginControl* control() {
  return CGameManageModule::SharedIntance()->GetLoginControl();
}

void LoginNet::cmdHandle(CommandMessage* message) {
  static constexpr Reply<LoginNet> kReplies[] = {
      {0x1001, 2, &LoginNet::HandleLoginBack},    {0x1001, 6, &LoginNet::HandleBindingBack},
      {0x1001, 8, &LoginNet::HandleBindingBack},  {0x1001, 10, &LoginNet::HandleBindingBack},
      {0x1002, 2, &LoginNet::HandleRegisterBack}, {0x1004, 2, &LoginNet::HandleCheckBack},
  };
  parseReply(this, kReplies, message);
}

void LoginNet::HandleBindingBack(CommandMessage* message) {
  if (auto* binding = SocketModule::SharedIntance()->getManager<CmdHandleDelegate>(ModuleID::AccountBind))
    binding->cmdHandle(message);
}

// Each answer counts once, while the login waits for it.

void LoginNet::HandleLoginBack(CommandMessage* message) {
  if (control()->GetLoginState() != LoginControl::kLoginSent) return;
  Login reply;
  if (ReadLogin(*message, reply) && reply.actiontype() == 1) {
    control()->SendCheckInfo(reply.playerid(), reply.key());
    return;
  }
  const auto text = [&] {
    switch (reply.errorcode()) {
      case 2:
        return "用户名错误!";
      case 3:
        return "密码错误!";
      case 5:
        return "您的账号被禁止登录，请联系管理员。";
      case 6:
        return "创建账号失败，请联系管理员。";
      case 7:
        return "服务器维护中。";
      case 8:
        return "用户名已存在。";
      case 9:
        return "该服在线人数已达到上限。";
    }
    return "账号异常，请联系管理员。";
  };
  const bool passes = reply.errorcode() == 7 || reply.errorcode() == 9;
  control()->LoginFailed(LocalizedString(text(), "登录失败"), passes);
}

void LoginNet::HandleRegisterBack(CommandMessage* message) {
  if (control()->GetLoginState() != LoginControl::kConnecting) return;
  Login reply;
  if (ReadLogin(*message, reply) && reply.actiontype() == 1) {
    control()->SendLoginInfo();
    return;
  }
  const int error = reply.errorcode();
  control()->LoginFailed(LocalizedString(error == 1 || error == 8 ? "用户名已经存在!"
                                         : error == 9             ? "该服在线人数已达到上限"
                                                                  : "系统异常，请联系管理员。",
                                         "注册失败"));
}

void LoginNet::HandleCheckBack(CommandMessage* message) {
  if (control()->GetLoginState() != LoginControl::kCheckSent) return;
  if (message->ReadByte() == 1) {
    control()->LoginSuccess();
  } else {
    control()->LoginFailed(LocalizedString("账号异常，请联系管理员。", "登录失败"));
  }
}
