#pragma once

#include <string>
#include <vector>

#include "GameClass/DefineModule/BaseManagerFactory.h"
#include "GameClass/LocalDataModule/QuestData/QuestTables.h"
#include "SingleInstance.h"
#include "engine/base/Dictionary.h"

/// Properties that go with others. Both are list texts such as "2,5251,5202".
struct GameIDRelateStruct {
  std::string ids;
  std::string related;
};

/// The static tables, a module for each feature. Each login reads them anew; a look-up that finds nothing
/// answers with 0, null or an empty list.
class LocalDataManage : public BaseManagerFactory {
 public:
  static LocalDataManage* SharedIntance() { return SingleInstance<LocalDataManage>::get(); }
  static void DestoryIntance() { SingleInstance<LocalDataManage>::destroy(); }

  /// Adds the modules, still empty.
  void InitModule();
  /// Replaces the modules by new ones. The quest tables stay.
  void ResetData();

  // The texts of an id in a dictionary such as "GameIDName"; empty when absent.
  std::string GetPropertyName(int id, const std::string& dictionary);
  std::string GetPropertyDescribe(int id, const std::string& dictionary);
  std::string GetPropertyOther(int id, const std::string& dictionary);
  std::string GetPropertyOutPutName(int id, const std::string& dictionary);

  std::string GetGemName(int gemID);
  std::string GetGemDescribe(int gemID);

  void InitGameIDRelate(GameIDRelateStruct relation) { relations_.push_back(std::move(relation)); }
  /// Adds the ids of the city's values that go with `id`, a building type.
  void isPropertyIDRelateOther(int id, std::vector<int>& related) const;

  CEventQuest* GetEventQuestManager() { return &eventQuests_; }
  CQuest* GetQuestManager() { return &quests_; }
  CMonarchQuest* GetMonarchQuestManager() { return &monarchQuests_; }

  // When the avatars of players changed, kept in "PlayerIcons.plist". Dates are "%Y-%m-%d %H:%M:%S".

  /// Whether the player's avatar has to be fetched. It counts as fetched from then on.
  bool IfCanUpgradeFromServerThenWriteLocal(int playerID);
  /// The server told of an avatar of that date.
  void AddPicIconWithDate(int playerID, const std::string& date);
  /// The avatar of that date is the one that is shown.
  void SetLocalAndRemoteDate(int playerID, const std::string& date);
  void InitPicIconDic();
  void WriteBackPicIconDicToPlist();

 private:
  std::string gemText(int gemID, bool describe);
  eng::Dictionary* picIcon(int playerID) const;
  void addPicIcon(int playerID, const std::string& date);

  std::vector<GameIDRelateStruct> relations_;
  eng::Ref<eng::Dictionary> picIcons_ = new eng::Dictionary();
  CEventQuest eventQuests_;
  CQuest quests_;
  CMonarchQuest monarchQuests_;
};

/// A feature's static tables: `localData<LocalBuildData>()`. Don't keep it: the next login replaces it.
template <class T>
T* localData() {
  return LocalDataManage::SharedIntance()->getManager<T>();
}
