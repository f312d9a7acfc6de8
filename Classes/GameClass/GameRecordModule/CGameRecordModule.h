#pragma once

#include <string>
#include <vector>

#include "PublicFrame/PlistFramework/XMLFile.h"
#include "SingleInstance.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Text.h"

/// What survives a restart: settings and last login, earlier logins, the last server list and the version of
/// the update packages applied. Each has its file; all but the logins are also held in memory.
class CGameRecordModule {
 public:
  static CGameRecordModule* SharedIntance() { return SingleInstance<CGameRecordModule>::get(); }
  static void DestoryIntance() { SingleInstance<CGameRecordModule>::destroy(); }

  CGameRecordModule();
  /// Reads the files; everything else needs it.
  void InitModule();

  // Settings: "LoginType", "LoginServer", "SoundEffect", "Music", "Push", "TitleLabel" and "RememberPassword"
  // are numbers, "UserName" and "Password" texts. An unset one reads as 0 or "". Passwords go in and come out
  // clear; only the file holds them protected.

  int GetGameSetIntValue(const std::string& key) const;
  std::string GetGameSetStringValue(const std::string& key) const;
  /// The store learns of a new "LoginServer".
  void SetGameSetIntValue(const std::string& key, int value);
  /// The file keeps its last text when this one is empty.
  void SetGameSetStringValue(const std::string& key, const std::string& text);
  /// Keeps a login's "LoginType" and "LoginServer", and if it has them "UserName" and "Password". With
  /// "RememberPassword" off no password is kept, nor an earlier one.
  void SaveGameSettingInfo(eng::Dictionary* login);
  void GetGameSettingInfo(eng::Dictionary* settings);
  int GetGameSetFileIntValue(const std::string& key);
  /// Replaces a login type that the store doesn't offer by its first one.
  void CheckSetLoginType(int& loginType) const;

  /// False where it can't be kept.
  bool SaveLoginInfoSetInfo(int loginType, int serverID, const std::string& userName, int playerID);
  /// The player id that the name had at its last login; 0 when there was none.
  int GetLastLoginPlayerID(int loginType, int serverID, const std::string& userName);

  // Servers: dictionaries with "ServerID", "ServerIP", "ServerName", "ServerPort", "ServerStatus",
  // "ServerWeb" and "isNew", in the order of the server list. After a restart, those with ids from 0 to 99
  // are back, by id.

  /// Empties the list, for a new one: each server is added, then all are saved at once.
  bool OpenServerListXML();
  void SaveServerListInfo(int id, const std::string& ip, const std::string& name, int port, int status,
                          const std::string& web, int isNew);
  void SaveServerListToXML() { serverListFile_.closeXmlFile(); }
  /// Reads the file when the list is empty.
  void GetServerListFromXML();
  eng::Dictionary* GetServerInfoByID(int id);
  eng::Dictionary* GetServerInfoByIndex(int index);
  int GetServerIntByIndex(int index, const std::string& key);
  int GetServerIntByServerID(int id, const std::string& key);
  std::string GetServerStringByIndex(int index, const std::string& key);
  std::string GetServerStringByServerID(int id, const std::string& key);
  int GetServerCount() const { return int(servers_.size()); }

  // The version of the update packages: "VersionPoint" and "VersionPointDot", 1 and 3 for version 1.3.

  void InitPackageVersionXML();
  void SavePackageVersion(eng::Dictionary* version);
  eng::Dictionary* GetPackageVersion() const { return packageVersion_; }

  void setCampainData(eng::Dictionary* data, const std::string& key) { campaignData_->set(key, data); }
  eng::Dictionary* GetCampainData() const { return campaignData_; }

  /// The last 30 players chatted with, the latest at the end; not kept over a restart.
  const std::vector<int>& GetRecentChat() const { return recentChat_; }
  void AddOneRecentChat(int playerID);

  static void DictAddIntObject(const std::string& key, int value, eng::Dictionary* dictionary) {
    dictionary->set(key, std::to_string(value));
  }
  static void DictAddStringObject(const std::string& key, const std::string& text,
                                  eng::Dictionary* dictionary) {
    dictionary->set(key, text);
  }
  static void DictAddDoubleObject(const std::string& key, double value, eng::Dictionary* dictionary);
  static int GetDictIntValue(const std::string& key, const eng::Dictionary* dictionary) {
    return dictionary->number(key);
  }
  static std::string GetDictStringValue(const std::string& key, const eng::Dictionary* dictionary) {
    return dictionary->text(key);
  }
  static double GetDictDoubleValue(const std::string& key, const eng::Dictionary* dictionary) {
    return eng::toDouble(dictionary->text(key));
  }

 private:
  XMLFile settingFile_, loginFile_, serverListFile_, packageFile_;
  bool loginInfoUnread_ = false;
  eng::Ref<eng::Dictionary> settings_, packageVersion_, campaignData_;
  std::vector<eng::Ref<eng::Dictionary>> servers_;
  std::vector<int> recentChat_;
};
