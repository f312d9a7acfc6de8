#pragma once

/// Reads the quest tables into those that the registry keeps.
class LocalQuestDBOperator {
 public:
  void InitModule();

 private:
  void InitQuestList();
  void InitEventQuestList();
  void InitMonarchQuestList();
};
