#pragma once

#include <string>

#include "GameClass/DefineModule/BaseControl.h"
#include "engine/net/Http.h"

/// The login screen, as far as the login speaks to it.
class LoginScreen {
 public:
  virtual void SetServerID(int serverID) = 0;
  virtual void DownLoadGame() = 0;

 protected:
  ~LoginScreen() = default;
};

/// What comes before a login: the web host says whether this version of the game may log in, and which game
/// servers there are; one of them is chosen.
class LoginGate : public BaseControl {
 public:
  LoginGate() : BaseControl(ModuleID::Login) {}

  /// Asks for the version's status, and then for the servers, unless that is under way.
  void RequestGameVersion();
  std::string GetGameVersion() const;
  void RequestGameVersionSuccess(const std::string& body);
  /// Whether the version may log in; the player is told when it may not.
  bool CheckGameStatus();
  void RequestServerList();
  /// Replaces the saved servers. False when the body has none.
  bool RequestServerListSuccess(const std::string& body);

  /// Goes on once the web host has answered. Where an answer forbids the login, it is asked for anew, and the
  /// player is told if it still does. An answer that fails to come forbids nothing.
  void WhenLoginAllowed(eng::Callback<> goOn);

  /// An unknown server changes nothing.
  void SetServerID(int serverID);
  /// False while the chosen server is in maintenance.
  bool CheckServerState() const;
  /// The recommended server, or the first one; -1 when none is known.
  int getAdviseServerId() const;
  /// Chooses the player's last server, or the recommended one where that has left the list, and shows it.
  void SetLoginViewServerName();
  /// The login screen that shows the chosen server.
  void SetLoginLayer(eng::Listener<LoginScreen> screen);

 protected:
  static void showConnecting();
  /// The chosen server may have moved: the next login asks the web host first.
  void doubtServers() { webHost_ = kSilent; }

  int serverID_ = 0;

 private:
  void requestGameVersionDidFinish(const eng::HttpReply& reply);
  void requestServerListDidFinish(const eng::HttpReply& reply);
  void goOn();

  enum { kSilent, kAsked, kAnswered } webHost_ = kSilent;
  int versionStatus_ = 0;
  eng::Callback<> waiting_;  // goes on when the web host has answered
  eng::Listener<LoginScreen> loginScreen_;
};
