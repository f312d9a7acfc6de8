#pragma once

#include "GameLayer/LayerModule/LoginLayer/LoginChoiceTab.h"

/// The game servers with their states; on top the recommended one and the player's last.
class LoginServerTab : public LoginChoiceTab {
 public:
  ENG_CREATE(LoginServerTab)
  bool init() override;

 private:
  static Choice choiceOf(int serverID, eng::Color stateless);
  void choose(int serverID) override { saveServerInfo(serverID); }
  void saveServerInfo(int serverID);
};
