#pragma once

#include <string>

#include "GameClass/LoginModule/LoginGate.h"
#include "GameClass/PackageUpdateManager.h"

/// Logs the player in: connects to the chosen server, says who is there, brings the resources up to date and
/// has the game loaded. It lives as long as the game and is ticked once a second.
class LoginControl : public LoginGate, public PackageUpdateDelegate {
 public:
  enum LoginType { kGuest = 0, kSocialNetwork = 1, kEMail = 3, kStoreAccount = 6 };
  enum LoginState { kIdle, kConnecting, kLoginSent, kCheckSent };

  /// Takes over the last login's choice.
  void InitModule();
  void UpdateModule(float dt);

  // Who the next login is for.
  void SetLoginType(int loginType) { loginType_ = loginType; }
  /// Only an e-mail account has a password of its own.
  void SetLoginInfoName(const std::string& userName, const std::string& password);
  /// Whether that password is kept.
  void SetRememberPassword(int remember) { rememberPassword_ = remember; }
  /// The next connection sends a login, not a registration.
  void setLoginFlag() { registers_ = false; }
  void SetRegisterFlag() { registers_ = true; }

  /// Connects behind the loading screen, a new login as soon as it is allowed.
  void StartLogin();
  void ConnectSocket();
  /// The server can't be reached, or gave no usable answer. A reconnection goes on.
  void ConnectSocketFailed();
  LoginState GetLoginState() const { return state_; }

  // Called by the handler of the replies.
  void SendLoginInfo();
  void SendCheckInfo(int playerID, int key);
  void LoginSuccess();
  /// Ends the login, or a reconnection, with a message. From the city its OK leads back to the login screen.
  /// Where the reason passes by itself, a reconnection goes on with its next attempt.
  void LoginFailed(const char* message, bool passes = false);

  void UpdateResourceComplete() override;
  void StartRequestGameData();

  /// Where the device hears of what happens in the city while the game is closed.
  void SendDeviceToken(const std::string& token);

 private:
  void ConnectSocketSuccess();
  void SendRegisteInfo();
  void connect();
  void watchConnection();
  void watchAnswer();
  void showDownload();
  void endWithoutRoom();

  LoginState state_ = kIdle;
  int answerSeconds_ = 0;  // left to the server; 0 when nothing is asked of it
  int loginType_ = kGuest, playerID_ = 0;
  std::string userName_, password_;
  int rememberPassword_ = 0;
  bool registers_ = false;
  int shownPercent_ = -1;
};
