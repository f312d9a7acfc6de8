#pragma once

#include <string>

#include "GameClass/DefineModule/BaseControl.h"
#include "GameClass/PackageUpdateManager.h"
#include "engine/net/Http.h"

/// Logs the player in: connects to the chosen server, says who is there, brings the resources up to date and
/// has the game loaded. It lives as long as the game and is ticked once a second.
class LoginControl : public BaseControl, public PackageUpdateDelegate {
 public:
  enum LoginType { kGuest = 0, kSocialNetwork = 1, kEMail = 3, kStoreAccount = 6 };

  LoginControl() : BaseControl(ModuleID::Login) {}

  /// Takes over the last login's choice.
  void InitModule();
  void UpdateModule(float dt);

  // Who the next login is for, and where.
  void SetServerID(int serverID);
  void SetLoginType(int loginType) { loginType_ = loginType; }
  /// Only an e-mail account has a password of its own.
  void SetLoginInfoName(const std::string& userName, const std::string& password);
  /// The next connection sends a login, not a registration.
  void setLoginFlag() { registers_ = false; }
  void SetRegisterFlag() { registers_ = true; }

  /// Shows the loading screen and connects, a new login once the server list has come.
  void StartLogin();
  void ConnectSocket();

  // Called by the handler of the replies.
  void SendLoginInfo();
  void SendCheckInfo(int playerID, int key);
  void LoginSuccess();
  /// Ends the login, or a reconnection, with a message. From the city its OK leads back to the login screen.
  void LoginFailed(const char* message);

  void UpdateResourceComplete() override;
  void StartRequestGameData();

  /// Asks the web host for the game servers, and chooses one where the player hasn't yet.
  void RequestServerList();

 private:
  void ConnectSocketSuccess();
  void ConnectSocketFailed();
  void SendRegisteInfo();
  void watchAnswer();
  void showDownload();
  void requestServerListDidFinish(const eng::HttpReply& reply);
  void RequestServerListSuccess(const std::string& body);
  int getAdviseServerId() const;

  int connectState_ = 0;   // as long as it is "connecting", the tick looks at it
  int answerSeconds_ = 0;  // left to the server; 0 when nothing is asked of it
  enum { kUnknown, kAskedFor, kKnown } servers_ = kUnknown;
  int loginType_ = kGuest, serverID_ = 0, playerID_ = 0;
  std::string userName_, password_;
  bool registers_ = false;
  int shownPercent_ = -1;
};
