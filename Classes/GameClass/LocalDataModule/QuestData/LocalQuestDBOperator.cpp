/*
 * Reads the tables of growth, event and lord's quests and adds one record per row to the manager
 * that the registry keeps for that kind. Column 0 gives both the key and the record's id. The
 * braced lists fill the fields in the order of their declaration, so a change to a struct in
 * QuestRecords.h must be matched here.
 */
#include "GameClass/LocalDataModule/QuestData/LocalQuestDBOperator.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/LocalTable.h"

namespace {

constexpr size_t kNameBytes = 89;
constexpr size_t kDateBytes = 25;

// Keeps the low 16 bits: 40000 would become -25536. The int16_t fields of MonarchQuest need the
// cast, as a braced list doesn't narrow an int by itself.
int16_t shortNumber(const TableRow& row, size_t column) {
  return static_cast<int16_t>(row.number(column));
}

}  // namespace

void LocalQuestDBOperator::InitModule() {
  InitQuestList();
  InitEventQuestList();
  InitMonarchQuestList();
}

void LocalQuestDBOperator::InitQuestList() {
  readTable({"L_Task", 1}, [](const TableRow& row) {
    LocalDataManage::SharedIntance()->GetQuestManager()->AddQuest(
        row.number(0), {row.number(0), row.text(1, kNameBytes), shortNumber(row, 2), row.number(3),
                        recordList<Target>(row.text(4)), recordList<Prize>(row.text(5))});
  });
}

void LocalQuestDBOperator::InitEventQuestList() {
  readTable({"L_EventTask", 1}, [](const TableRow& row) {
    LocalDataManage::SharedIntance()->GetEventQuestManager()->AddEventQuest(
        row.number(0),
        {row.number(0), row.text(1, kNameBytes), row.text(2, kDateBytes), row.text(3, kDateBytes),
         recordList<Target>(row.text(4)), recordList<Prize>(row.text(5)), row.number(6)});
  });
}

void LocalQuestDBOperator::InitMonarchQuestList() {
  readTable({"L_MonarchTask", 1}, [](const TableRow& row) {
    LocalDataManage::SharedIntance()->GetMonarchQuestManager()->AddMonarchQuest(
        row.number(0), {row.number(0), row.text(1, kNameBytes), shortNumber(row, 2), shortNumber(row, 3),
                        row.number(4), row.number(5), recordList<Prize>(row.text(6))});
  });
}
