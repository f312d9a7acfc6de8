/*
 * Keeps settings, remembered logins, the server list and the package version in four XML files,
 * with copies of all but the logins in memory. InitModule loads these copies, and the getters
 * mostly answer from them. A new server list is stored by OpenServerListXML, followed by one
 * SaveServerListInfo for each server; while the copy is empty, a lookup loads it from the file.
 * GetLastLoginPlayerID leaves a flag that decides whether SaveLoginInfoSetInfo may write.
 */
#include "GameClass/GameRecordModule/CGameRecordModule.h"

#include <algorithm>
#include <charconv>
#include <iterator>

#include "GameClass/GameRecordModule/PasswordProtection.h"
#include "GameFunction.h"
#include "MarketAPI.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

using namespace eng;

namespace {

struct SettingsFile {
  const char *name, *label;
};
constexpr SettingsFile kGameSetting = {"LocalPlists_General/GameSetting.xml", "GameSetting"};
constexpr SettingsFile kLoginInfo = {"LocalPlists_General/LoginInfo.xml", "LoginInfoSet"};
constexpr SettingsFile kServerList = {"LocalPlists_General/ServerList.xml", "ServerList"};
constexpr SettingsFile kPackageVersion = {"LocalPlists_General/PackageVersion.xml", "UpdateVersion"};

// Marks a missing entry where 0 could be a real value, as with the server id 0.
constexpr int kAbsent = -999;

bool open(XMLFile& file, const SettingsFile& which) {
  if (file.openXMLFile(which.name)) return true;
  log("打开%s XML失败", which.label);
  return false;
}

// The keys of one remembered login. Type 2, server 7 and slot 1 give
// LoginType_2/ServerID_7/UserName_1 and, at the same place, PlayerID_1; each pair of type and
// server counts its own slots.
struct LoginSlot {
  std::string userName, playerID;

  LoginSlot(int loginType, int serverID, int slot) {
    const std::string place =
        "LoginType_" + std::to_string(loginType) + "/ServerID_" + std::to_string(serverID);
    userName = place + "/UserName_" + std::to_string(slot);
    playerID = place + "/PlayerID_" + std::to_string(slot);
  }
};

}  // namespace

CGameRecordModule::CGameRecordModule()
    : settings_(new Dictionary()), packageVersion_(new Dictionary()), campaignData_(new Dictionary()) {}

void CGameRecordModule::InitModule() {
  GetGameSettingInfo(settings_);
  GetServerListFromXML();
  InitPackageVersionXML();
}

int CGameRecordModule::GetGameSetIntValue(const std::string& key) const {
  const int value = settings_->number(key);
  return value == kAbsent ? 0 : value;
}

std::string CGameRecordModule::GetGameSetStringValue(const std::string& key) const {
  return settings_->text(key);
}

void CGameRecordModule::SetGameSetIntValue(const std::string& key, int value) {
  if (open(settingFile_, kGameSetting)) {
    // The copy changes only when the file could be opened, so it doesn't run ahead of the file.
    // The market gets a new LoginServer in either case.
    DictAddIntObject(key, value, settings_);
    settingFile_.setIntegerForKey(key, value);
    settingFile_.closeXmlFile();
  }
  if (key == "LoginServer") {
    MarketAPI::GetSharedInstance()->setServId(std::to_string(value),
                                              GetServerStringByServerID(value, "ServerName"));
  }
}

void CGameRecordModule::SetGameSetStringValue(const std::string& key, const std::string& text) {
  if (!open(settingFile_, kGameSetting)) return;
  settings_->set(key, text);
  // An empty text reaches only the copy in memory; that is why SaveGameSettingInfo clears the
  // stored password itself.
  if (text.empty()) return;
  // The file gets the protected form of a password, the copy the plain one; GetGameSettingInfo
  // reveals it again on loading.
  settingFile_.setStringForKey(key, key == "Password" ? PasswordProtection::protect(text) : text);
  settingFile_.closeXmlFile();
}

void CGameRecordModule::SaveGameSettingInfo(Dictionary* login) {
  if (!login->count()) return;
  if (!login->text("UserName").empty()) {
    // This choice comes from the settings and not from the login data, so it has to be set before
    // this call.
    const bool remember = GetGameSetIntValue("RememberPassword") != 0;
    SetGameSetStringValue("Password", remember ? login->text("Password") : "");
    if (!remember && open(settingFile_, kGameSetting)) {
      settingFile_.setStringForKey("Password", "");
      settingFile_.closeXmlFile();
    }
    SetGameSetStringValue("UserName", login->text("UserName"));
  }
  SetGameSetIntValue("LoginServer", login->number("LoginServer"));
  SetGameSetIntValue("LoginType", login->number("LoginType"));
}

void CGameRecordModule::GetGameSettingInfo(Dictionary* settings) {
  if (!open(settingFile_, kGameSetting)) return;
  for (const char* key : {"LoginServer", "SoundEffect", "Music", "Push", "TitleLabel", "RememberPassword"}) {
    DictAddIntObject(key, settingFile_.getIntegerForKey(key, 0), settings);
  }
  SRV_ID = settings->number("LoginServer");
  settings->set("UserName", settingFile_.getStringForKey("UserName", ""));
  settings->set("Password", PasswordProtection::reveal(settingFile_.getStringForKey("Password", "")));
  int loginType = settingFile_.getIntegerForKey("LoginType", kAbsent);
  CheckSetLoginType(loginType);
  DictAddIntObject("LoginType", loginType, settings);
}

int CGameRecordModule::GetGameSetFileIntValue(const std::string& key) {
  return open(settingFile_, kGameSetting) ? settingFile_.getIntegerForKey(key, 0) : 0;
}

// Keeps a type that is among the offered ones and otherwise takes the ID of the entry with key 0,
// as for the -999 of a file without a login type. With no offer or no such entry the type stays as
// it came, and GetGameSetIntValue later turns -999 into 0.
void CGameRecordModule::CheckSetLoginType(int& loginType) const {
  const Dictionary* offered = MarketAPI::GetSharedInstance()->getMarketShowLoginType();
  if (!offered) return;
  for (const auto& [index, entry] : offered->values()) {
    const Dictionary* type = offered->dictionary(index);
    if (type && type->number("ID") == loginType) return;
  }
  if (const Dictionary* first = offered->dictionary("0")) loginType = first->number("ID");
}

bool CGameRecordModule::SaveLoginInfoSetInfo(int loginType, int serverID, const std::string& userName,
                                             int playerID) {
  // Who couldn't be looked up isn't replaced by the new guest that came of it.
  if (loginInfoUnread_ || !open(loginFile_, kLoginInfo)) return false;
  for (int i = 1;; ++i) {
    const LoginSlot slot(loginType, serverID, i);
    const std::string name = loginFile_.getStringForKey(slot.userName, "");
    // Takes the slot of the same name or else the first empty one. With A in slot 1 and B in slot
    // 2, saving B rewrites slot 2 and saving C opens slot 3. Slots thus fill without gaps, and the
    // lookup can stop at the first empty name.
    if (!name.empty() && name != userName) continue;
    loginFile_.setStringForKey(slot.userName, userName);
    loginFile_.setIntegerForKey(slot.playerID, playerID);
    return loginFile_.closeXmlFile();
  }
}

int CGameRecordModule::GetLastLoginPlayerID(int loginType, int serverID, const std::string& userName) {
  // Kept for SaveLoginInfoSetInfo, because the result 0 can mean an unknown name as well as a file
  // that couldn't be opened.
  loginInfoUnread_ = !open(loginFile_, kLoginInfo);
  if (loginInfoUnread_) return 0;
  for (int i = 1;; ++i) {
    const LoginSlot slot(loginType, serverID, i);
    const std::string name = loginFile_.getStringForKey(slot.userName, "");
    if (name.empty()) return 0;
    if (name == userName) return loginFile_.getIntegerForKey(slot.playerID, 0);
  }
}

bool CGameRecordModule::OpenServerListXML() {
  servers_.clear();
  // Old servers would otherwise remain beside the new ones, since SaveServerListInfo writes only
  // the keys of its own server. Those calls have to come after this one, as they write into the
  // file opened here.
  serverListFile_.clearXMLFile(kServerList.name, "Root");
  return open(serverListFile_, kServerList);
}

void CGameRecordModule::SaveServerListInfo(int id, const std::string& ip, const std::string& name, int port,
                                           int status, const std::string& web, int isNew) {
  log("id:%d,ip:%s,name:%s,port;%d,status:%d,web:%s,isnew:%d", id, ip.c_str(), name.c_str(), port, status,
      web.c_str(), isNew);
  const Ref<Dictionary> server = new Dictionary();
  DictAddIntObject("ServerID", id, server);
  server->set("ServerIP", ip);
  server->set("ServerName", name);
  DictAddIntObject("ServerPort", port, server);
  DictAddIntObject("ServerStatus", status, server);
  server->set("ServerWeb", web);
  DictAddIntObject("isNew", isNew, server);
  servers_.push_back(server);
  for (const auto& [key, value] : server->values()) {
    serverListFile_.setStringForKey("Server_" + std::to_string(id) + "/" + key, server->text(key));
  }
}

void CGameRecordModule::GetServerListFromXML() {
  if (!servers_.empty() || !open(serverListFile_, kServerList)) return;
  // Ids are probed one by one, so only servers with an id from 0 to 99 are found. The list then
  // runs in ascending id, whereas SaveServerListInfo keeps the order of its calls; after a reload
  // an index can name another server.
  for (int id = 0; id < 100; ++id) {
    const std::string place = "Server_" + std::to_string(id) + "/";
    if (serverListFile_.getIntegerForKey(place + "ServerID", kAbsent) == kAbsent) continue;
    const Ref<Dictionary> server = new Dictionary();
    for (const char* key :
         {"ServerID", "ServerIP", "ServerName", "ServerPort", "ServerStatus", "ServerWeb", "isNew"}) {
      server->set(key, serverListFile_.getStringForKey(place + key, ""));
    }
    servers_.push_back(server);
  }
}

Dictionary* CGameRecordModule::GetServerInfoByID(int id) {
  GetServerListFromXML();
  const auto found = std::find_if(servers_.begin(), servers_.end(),
                                  [id](auto& server) { return server->number("ServerID") == id; });
  // The entry belongs to servers_, so don't keep the pointer across OpenServerListXML, which
  // clears the list.
  return found == servers_.end() ? nullptr : found->get();
}

Dictionary* CGameRecordModule::GetServerInfoByIndex(int index) {
  GetServerListFromXML();
  return index >= 0 && index < GetServerCount() ? servers_[index].get() : nullptr;
}

int CGameRecordModule::GetServerIntByIndex(int index, const std::string& key) {
  const Dictionary* server = GetServerInfoByIndex(index);
  return server ? server->number(key) : 0;
}

int CGameRecordModule::GetServerIntByServerID(int id, const std::string& key) {
  const Dictionary* server = GetServerInfoByID(id);
  return server ? server->number(key) : 0;
}

std::string CGameRecordModule::GetServerStringByIndex(int index, const std::string& key) {
  const Dictionary* server = GetServerInfoByIndex(index);
  return server ? server->text(key) : "";
}

std::string CGameRecordModule::GetServerStringByServerID(int id, const std::string& key) {
  const Dictionary* server = GetServerInfoByID(id);
  return server ? server->text(key) : "";
}

void CGameRecordModule::InitPackageVersionXML() {
  if (packageVersion_->count()) return;
  // A newly installed version brings resources of its own version; later packages come again.
  files::copyFileToWriteablePath(kPackageVersion.name, false);
  if (!open(packageFile_, kPackageVersion)) return;
  // A file without a version says nothing; the resources still have the one they shipped with.
  if (packageFile_.getIntegerForKey("VersionPoint", kAbsent) < 0 &&
      packageFile_.copyXMLFile(kPackageVersion.name)) {
    open(packageFile_, kPackageVersion);
  }
  for (const char* key : {"VersionPoint", "VersionPointDot"}) {
    // A missing or negative number counts as 0, also when the copied file has no version either.
    DictAddIntObject(key, std::max(packageFile_.getIntegerForKey(key, 0), 0), packageVersion_);
  }
}

void CGameRecordModule::SavePackageVersion(Dictionary* version) {
  if (!version->count() || !open(packageFile_, kPackageVersion)) return;
  for (const char* key : {"VersionPoint", "VersionPointDot"}) {
    DictAddIntObject(key, version->number(key), packageVersion_);
    packageFile_.setIntegerForKey(key, version->number(key));
  }
  packageFile_.closeXmlFile();
}

void CGameRecordModule::AddOneRecentChat(int playerID) {
  // A player already listed keeps his place and doesn't move to the end.
  if (std::count(recentChat_.begin(), recentChat_.end(), playerID)) return;
  recentChat_.push_back(playerID);
  // The 31st player pushes out the one at the front, who was added first.
  if (recentChat_.size() > 30) recentChat_.erase(recentChat_.begin());
}

void CGameRecordModule::DictAddDoubleObject(const std::string& key, double value, Dictionary* dictionary) {
  char text[32];  // not printf: the host's locale may write a comma
  // Without a format, to_chars gives the shortest text that reads back as the same double, such as
  // 0.1. That takes at most 24 characters, so the buffer suffices and the error code needn't be
  // checked.
  dictionary->set(key, std::string(text, std::to_chars(text, std::end(text), value).ptr));
}
