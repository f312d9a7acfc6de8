#include "GameLayer/LayerModule/LoginLayer/SelectServerView.h"

#include <algorithm>

#include "GameClass/CGameManageModule.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameLayer/LayerModule/LoginLayer/LoginChoices.h"
#include "GameLayer/LayerModule/LoginLayer/LoginView.h"
#include "LocalizedString.h"

static constexpr int kMostServers = 30;

bool SelectServerView::init(LoginView* loginView) {
  loginView_ = loginView;
  CGameRecordModule* records = CGameRecordModule::SharedIntance();
  std::vector<Choice> servers;
  for (int i = 0; i < std::min(records->GetServerCount(), kMostServers); ++i) {
    Choice server{records->GetServerIntByIndex(i, "ServerID"),
                  records->GetServerStringByIndex(i, "ServerName")};
    if (const ServerState* state = serverState(records->GetServerIntByIndex(i, "ServerStatus"))) {
      server.title += "(" + std::string(LocalizedString(state->name, "服务器状态")) + ")";
      server.color = state->color;
    }
    servers.push_back(server);
  }
  return PagedChooser::init(servers);
}

void SelectServerView::choose(int serverID) {
  CGameManageModule::SharedIntance()->GetLoginControl()->SetServerID(serverID);
  if (loginView_) loginView_->SetServerID(serverID);
}
