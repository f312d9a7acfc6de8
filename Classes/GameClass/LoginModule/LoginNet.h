#pragma once

class CommandMessage;

/// The replies of login, registration and login check. Those of the account binding have a module of their
/// own.
class LoginNet {
 public:
  void InitModule() {}
  void cmdHandle(CommandMessage* message);

 private:
  void HandleLoginBack(CommandMessage* message);
  void HandleRegisterBack(CommandMessage* message);
  void HandleCheckBack(CommandMessage* message);
  void HandleBindingBack(CommandMessage* message);
};
