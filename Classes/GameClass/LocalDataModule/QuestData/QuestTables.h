#pragma once

#include <algorithm>
#include <map>

#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/LocalDataModule/QuestData/QuestRecords.h"

/// Quest records by id. The first one with an id stays, so a second load changes nothing.
template <class Record>
class QuestTable {
 protected:
  const std::map<int, Record>& all() const { return records_; }
  void add(int id, Record record) { records_.try_emplace(id, std::move(record)); }
  const Record* get(int id) const { return find(records_, id); }

 private:
  std::map<int, Record> records_;
};

class CEventQuest : public QuestTable<EventQuest> {
 public:
  void AddEventQuest(int id, EventQuest record) { add(id, std::move(record)); }
  /// Null when absent.
  const EventQuest* GetEventQuest(int id) const { return get(id); }
  const std::map<int, EventQuest>& GetEventQuestListManager() const { return all(); }
};

class CQuest : public QuestTable<Quest> {
 public:
  void AddQuest(int id, Quest record) { add(id, std::move(record)); }
  /// Null when absent.
  const Quest* GetQuest(int id) const { return get(id); }
  const std::map<int, Quest>& GetQuestListManager() const { return all(); }
  std::map<int, const Quest*> GetQuestListManager(int group) const {
    std::map<int, const Quest*> quests;
    for (const auto& [id, quest] : all())
      if (quest.group == group) quests.emplace(id, &quest);
    return quests;
  }
};

class CMonarchQuest : public QuestTable<MonarchQuest> {
 public:
  void AddMonarchQuest(int id, MonarchQuest record) { add(id, std::move(record)); }
  /// Null when absent.
  const MonarchQuest* GetMonarchQuest(int id) const { return get(id); }
  const std::map<int, MonarchQuest>& GetMonarchQuestListManager() const { return all(); }
  /// How many quests a lord of that level can start.
  int GetCurrentLevelMonarchNum(int level) const {
    return static_cast<int>(
        std::ranges::count_if(all(), [&](const auto& entry) { return entry.second.lordLevel <= level; }));
  }
};
