/*
 * Fills the choice page with the servers from the game records and stores the one chosen. The
 * recommended and the last server become quick choices, and the list holds every server in the
 * records' order. Titles and colours come from choiceOf(), the same for all three.
 */
#include "GameLayer/LayerModule/LoginLayer/LoginServerTab.h"

#include "GameClass/CGameManageModule.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameLayer/LayerModule/LoginLayer/LoginChoices.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"
#include "LocalizedString.h"

using namespace eng;

bool LoginServerTab::init() {
  if (!LoginChoiceTab::init()) return false;
  CGameRecordModule* records = CGameRecordModule::SharedIntance();
  const int advised = CGameManageModule::SharedIntance()->GetLoginControl()->getAdviseServerId();
  // Without a recommended server the button stays in its place but can't be tapped.
  addQuickChoice(choiceOf(advised, colors::white), kQuickX, "推荐", 19)->setEnabled(advised > 0);
  const int last = records->GetGameSetIntValue("LoginServer");
  // Left out if the saved id isn't among the records. When present, it takes the highlight from
  // the recommended one.
  if (records->GetServerInfoByID(last)) addQuickChoice(choiceOf(last, colors::white), 201, "最近", 358);

  std::vector<Choice> servers;
  for (int i = 0; i < records->GetServerCount(); ++i)
    servers.push_back(choiceOf(records->GetServerIntByIndex(i, "ServerID"), {0, 200, 0}));
  addList(servers);
  return true;
}

LoginChoiceTab::Choice LoginServerTab::choiceOf(int serverID, Color stateless) {
  CGameRecordModule* records = CGameRecordModule::SharedIntance();
  const std::string name = records->GetServerStringByServerID(serverID, "ServerName");
  const ServerState* state = serverState(records->GetServerIntByServerID(serverID, "ServerStatus"));
  // An unknown status adds no note and leaves the caller's colour.
  if (!state) return {serverID, name, stateless};
  return {serverID, name + LocalizedString(state->note, "服务器状态"), state->color};
}

// The login control gets the server for this login, the view shows it on its button, and the
// setting lets LoginView::init() restore it next time.
void LoginServerTab::saveServerInfo(int serverID) {
  CGameManageModule::SharedIntance()->GetLoginControl()->SetServerID(serverID);
  getLoginViewContrl()->SetServerID(serverID);
  CGameRecordModule::SharedIntance()->SetGameSetIntValue("LoginServer", serverID);
}
