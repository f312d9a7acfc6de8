#pragma once

class CommandMessage;

/// The replies of login, registration and login check.
class LoginNet {
 public:
  void InitModule() {}
  void cmdHandle(CommandMessage* message);

 private:
  void HandleLoginBack(CommandMessage* message);
  void HandleRegisterBack(CommandMessage* message);
  void HandleCheckBack(CommandMessage* message);
};
