#include "GameClass/LoginModule/LoginGate.h"

#include <algorithm>

#include "GameClass/DefineModule/ToPlayer.h"
#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "GameConfig.h"
#include "GameFunction.h"
#include "JavaBridge.h"
#include "LocalizedString.h"
#include "MarketAPI.h"
#include "PublicFrame/AsyncSpriteDownload/NetworkOperation.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

using namespace eng;

namespace {

constexpr int kTooOld = 2, kMaintenance = 3;

struct VersionStatus {
  int code;
  const char* refusal;  // null: it may log in
};
constexpr VersionStatus kVersionStatuses[] = {
    {0, nullptr}, {1, "版本检查失败,请重试"},     {kTooOld, "游戏版本过低，请下载最新版本"},
    {3, nullptr}, {4, "网络连接失败,请检测网络"}, {999, "服务器正在维护,请稍后登录"},
};

const char* refusalOf(int code) {
  return std::ranges::find(kVersionStatuses, code, &VersionStatus::code)->refusal;
}

}  // namespace

void LoginGate::showConnecting() {
  startLoading(LocalizedString("连接服务器...", "登录流程--连接服务器"));
}

void LoginGate::RequestGameVersion() {
  if (webHost_ == kAsked) return;
  webHost_ = kAsked;
  versionStatus_ = 0;
  httpGet(GameConfig::shared().url("vrelphp/checkVersion.php") +
              "?gameVersion=" + NetworkOperation::urlEncode(GetGameVersion()) +
              "&gameVersionType=" + std::to_string(MarketAPI::GetSharedInstance()->getMarketType()),
          call(this, &LoginGate::requestGameVersionDidFinish));
}

std::string LoginGate::GetGameVersion() const {
  return JNI_GetGameVersion();
}

void LoginGate::requestGameVersionDidFinish(const HttpReply& reply) {
  if (reply.ok()) {
    RequestGameVersionSuccess(reply.body);
  } else {
    log("The version's status is not known (%d)", reply.status);
    if (!waiting_) {
      webHost_ = kSilent;
      return;
    }
  }
  RequestServerList();
}

void LoginGate::RequestGameVersionSuccess(const std::string& body) {
  for (const VersionStatus& status : kVersionStatuses)
    if (body == std::to_string(status.code)) versionStatus_ = status.code;
  if (!CheckGameStatus() && std::exchange(waiting_, {})) stopLoading();
}

bool LoginGate::CheckGameStatus() {
  const char* refusal = refusalOf(versionStatus_);
  if (!refusal) return true;
  Callback<Node*> read;
  if (versionStatus_ == kTooOld) read = call(loginScreen_.object(), [this] { loginScreen_->DownLoadGame(); });
  AlertTell(LocalizedString(refusal, "版本检查"), read);
  return false;
}

void LoginGate::RequestServerList() {
  webHost_ = kAsked;
  httpGet(GameConfig::shared().url("vrelphp/server_list.php"),
          call(this, &LoginGate::requestServerListDidFinish));
}

void LoginGate::requestServerListDidFinish(const HttpReply& reply) {
  webHost_ = reply.ok() && RequestServerListSuccess(reply.body) ? kAnswered : kSilent;
  if (reply.ok()) {
    SetLoginViewServerName();
  } else if (!waiting_) {
    AlertTell(LocalizedString("获取服务器列表失败", "获取服务器列表失败"));
  }
  if (!waiting_) return;
  // Who pressed start after the version was refused wants to know whether it still is.
  refusalOf(versionStatus_) ? RequestGameVersion() : goOn();
}

bool LoginGate::RequestServerListSuccess(const std::string& body) {
  const bool isErrorPage = body.find("Found") != std::string::npos;
  const auto servers = isErrorPage ? std::nullopt : Json::parse(body);
  if (!servers || std::none_of(servers->begin(), servers->end(), [](auto& it) { return it.isObject(); })) {
    log("The server list has no server");
    return false;
  }
  CGameRecordModule* records = CGameRecordModule::SharedIntance();
  records->OpenServerListXML();
  for (const Json& server : *servers) {
    if (!server.isObject()) continue;
    records->SaveServerListInfo(server["ID"].number(), server["Ip"].text(), server["Name"].text(),
                                server["Port"].number(), server["Status"].number(), server["Web"].text(),
                                server["IsNew"].number());
  }
  records->SaveServerListToXML();
  return true;
}

void LoginGate::WhenLoginAllowed(Callback<> goOnWith) {
  waiting_ = std::move(goOnWith);
  if (webHost_ == kAnswered && !refusalOf(versionStatus_) && CheckServerState()) return goOn();
  showConnecting();
  RequestGameVersion();
}

void LoginGate::goOn() {
  const Callback<> login = std::exchange(waiting_, {});
  stopLoading();
  if (webHost_ == kAnswered && !CheckServerState()) {
    AlertTell(LocalizedString("当前服务器正在维护,请稍后重试", "当前服务器正在维护-状态"));
    return;
  }
  login();
}

void LoginGate::SetServerID(int serverID) {
  const Dictionary* server = CGameRecordModule::SharedIntance()->GetServerInfoByID(serverID);
  if (!server) return log("There is no server %d", serverID);
  serverID_ = SRV_ID = serverID;
  LOGIN_HOSTNAME = server->text("ServerIP");
  LOGIN_PORT = server->number("ServerPort");
  WEB_HOSTNAME = server->text("ServerWeb");
}

bool LoginGate::CheckServerState() const {
  return CGameRecordModule::SharedIntance()->GetServerIntByServerID(serverID_, "ServerStatus") !=
         kMaintenance;
}

int LoginGate::getAdviseServerId() const {
  CGameRecordModule* records = CGameRecordModule::SharedIntance();
  for (int i = 0; i < records->GetServerCount(); ++i)
    if (records->GetServerIntByIndex(i, "isNew") == 1) return records->GetServerIntByIndex(i, "ServerID");
  return records->GetServerCount() ? records->GetServerIntByIndex(0, "ServerID") : -1;
}

void LoginGate::SetLoginViewServerName() {
  CGameRecordModule* records = CGameRecordModule::SharedIntance();
  const int last = records->GetGameSetIntValue("LoginServer");
  const int serverID = records->GetServerInfoByID(last) ? last : getAdviseServerId();
  SetServerID(serverID);
  if (loginScreen_) loginScreen_->SetServerID(serverID);
}

void LoginGate::SetLoginLayer(Listener<LoginScreen> screen) {
  loginScreen_ = std::move(screen);
}
