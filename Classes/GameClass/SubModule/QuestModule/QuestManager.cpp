#include "GameClass/SubModule/QuestModule/QuestManager.h"

#include <algorithm>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Screens.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/QuestModule/QuestNetModule.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameFunction.h"

namespace {

const Quest* questRow(int id) {
  return LocalDataManage::SharedIntance()->GetQuestManager()->GetQuest(id);
}
const EventQuest* eventRow(int id) {
  return LocalDataManage::SharedIntance()->GetEventQuestManager()->GetEventQuest(id);
}
const MonarchQuest* monarchRow(int id) {
  return LocalDataManage::SharedIntance()->GetMonarchQuestManager()->GetMonarchQuest(id);
}

TaskDataProvideModule* belongings() {
  return controlModule<TaskDataProvideModule>();
}

template <class Record, class Fits>
Record* firstOf(std::vector<Record>& records, Fits fits) {
  const auto found = std::ranges::find_if(records, fits);
  return found == records.end() ? nullptr : &*found;
}

}  // namespace

QuestManager::QuestManager()
    : BaseManager(kModuleID), texts_(eng::Dictionary::load("LocalPlists/Quest.plist")) {}

void QuestManager::updateModule(float) {
  UpdateMonarchTimeList();
  if (--untilNextQuestion_ <= 0 && !monarch_.empty() && IsNeedRefreshMonarchQuest()) InitMonarchData();
}

void QuestManager::clearData() {
  events_.clear();
  quests_.clear();
  monarch_.clear();
}

void QuestManager::InitEventData() {
  netModule<QuestNetModule>()->GetEventList();
}

void QuestManager::InitQuestData() {
  netModule<QuestNetModule>()->GetQuestList();
}

void QuestManager::InitMonarchData() {
  constexpr int kPause = 5;
  untilNextQuestion_ = kPause;
  netModule<QuestNetModule>()->GetMonarchQuestList();
}

PlayerEventQuest* QuestManager::GetEventQuest(int id) {
  return firstOf(events_, [id](const PlayerEventQuest& quest) { return quest.id == id; });
}

PlayerQuest* QuestManager::GetQuest(int id) {
  return firstOf(quests_, [id](const PlayerQuest& quest) { return quest.id == id; });
}

PlayerMonarchQuest* QuestManager::GetMonarchQuest(int id, MonarchQuestStatus status) {
  return firstOf(monarch_,
                 [&](const PlayerMonarchQuest& quest) { return quest.id == id && quest.status == status; });
}

eng::Dictionary* QuestManager::textsOf(const char* kind, int id) const {
  const eng::Dictionary* quests = texts_ ? texts_->dictionary(kind) : nullptr;
  eng::Dictionary* texts = quests ? quests->dictionary(std::to_string(id)) : nullptr;
  return texts && texts->count() > 0 ? texts : nullptr;
}

void QuestManager::SendPrize(int id, int count) {
  belongings()->Obtain(id, count);
}

void QuestManager::sendPrizes(const std::vector<Prize>& prizes) {
  for (const Prize& prize : prizes) SendPrize(prize.id, prize.count);
}

bool QuestManager::isMet(const Target& target) const {
  return GetQuestCurrTargetNum(target.kind, target.id, target.subID) >= target.amount;
}

// Event quests

bool QuestManager::IsEventQuestRunning(int id) const {
  const EventQuest* row = eventRow(id);
  const GameDate now = CGamePlayer::SharedIntance()->GetCurGameTime();
  return row && GameDate(row->start) <= now && now <= GameDate(row->end);
}

bool QuestManager::IsEventQuestPrizeCanClaim(int id) const {
  return IsEventQuestRunning(id) &&
         std::ranges::all_of(eventRow(id)->targets, [this](const Target& target) { return isMet(target); });
}

void QuestManager::ClaimEventQuestPrize(int id) {
  if (IsEventQuestPrizeCanClaim(id)) netModule<QuestNetModule>()->ClaimEventPrize(id);
}

void QuestManager::ClaimEventQuestPrizeFinish(int id) {
  PlayerEventQuest* quest = GetEventQuest(id);
  const EventQuest* row = eventRow(id);
  if (!quest || !row) return;
  quest->claimed = true;
  if (row->takesGoods())
    for (const Target& target : row->targets)
      if (target.isOffering()) playerData<StorageDataManage>()->UseGood(target.id, target.amount);
  if (row->pays()) sendPrizes(row->prizes);
}

// Growth quests

int QuestManager::getHaveFinishQuestNo() const {
  return int(std::ranges::count(quests_, QuestFinished, &PlayerQuest::status));
}

bool QuestManager::IsQuestFinish(int id) {
  const PlayerQuest* quest = GetQuest(id);
  return quest && questRow(id) && quest->status == QuestFinished;
}

bool QuestManager::ClaimQuestPrize(int id) {
  if (!IsQuestFinish(id)) return false;
  const auto isTooMuch = [](const Prize& prize) {
    return playerData<StorageDataManage>()->isStorageWillFull(prize.id, prize.count);
  };
  if (std::ranges::any_of(questRow(id)->prizes, isTooMuch)) {
    tell("背包空间不足");
    return false;
  }
  netModule<QuestNetModule>()->ClaimQuestPrize(id);
  return true;
}

void QuestManager::ClaimQuestPrizeFinish(int id) {
  std::erase_if(quests_, [id](const PlayerQuest& quest) { return quest.id == id; });
  if (const Quest* row = questRow(id)) sendPrizes(row->prizes);
  InitQuestData();
}

void QuestManager::QuestFinish(int id, QuestStatus status) {
  PlayerQuest* quest = GetQuest(id);
  if (quest && questRow(id)) quest->status = status;
}

int QuestManager::GetQuestTargetNum(int questID, int kind, int id, int subID) const {
  int amount = 0;
  if (const Quest* row = questRow(questID))
    for (const Target& target : row->targets)
      if (target.kind == kind && target.id == id && target.subID == subID) amount = target.amount;
  return amount;
}

int QuestManager::GetQuestCurrTargetNum(int kind, int id, int subID) const {
  return int(belongings()->GetPropertyValue(kind, id, subID));
}

// Monarch quests

bool QuestManager::IsMonarchQuestCanDo(int id) {
  const MonarchQuest* row = monarchRow(id);
  return row && GetCurrentRunMonarchQuest() == 0 && !GetMonarchQuest(id, MonarchCooling) &&
         lordValue(Property::LordLevel) >= row->lordLevel;
}

bool QuestManager::DoMonarchQuest(int id) {
  if (!IsMonarchQuestCanDo(id)) return false;
  netModule<QuestNetModule>()->DoMonarchQuest(id);
  return true;
}

void QuestManager::DoMonarchQuestFinish(int id) {
  const MonarchQuest* row = monarchRow(id);
  if (!row) return;
  belongings()->UseResource(Property::ActionPoints, row->actionCost);
  if (PlayerMonarchQuest* quest =
          firstOf(monarch_, [id](const PlayerMonarchQuest& quest) { return quest.id == id; }))
    *quest = {id, MonarchRunning, CGamePlayer::SharedIntance()->GetCurGameTime().text()};
  if (lordValue(Property::ActionPoints) <= 1) showQuickShop(Item::kActionPotions);
}

bool QuestManager::SpeedupMonarchQuest(int id, int type, int moneyProperty) {
  if (!GetMonarchQuest(id, MonarchRunning)) return false;
  netModule<QuestNetModule>()->SpeedupMonarchQuest_type_MoneyType(id, type, moneyProperty);
  return true;
}

void QuestManager::SpeedupMonarchQuestFinish(int id, int seconds, int cost, int moneyProperty) {
  belongings()->UseResource(moneyProperty, cost);  // also when the quest has ended meanwhile
  if (PlayerMonarchQuest* quest = GetMonarchQuest(id, MonarchRunning)) quest->spedUp += seconds;
}

bool QuestManager::MonarchQuestFinish(int id, MonarchQuestStatus from, MonarchQuestStatus to) {
  const MonarchQuest* row = monarchRow(id);
  PlayerMonarchQuest* quest = GetMonarchQuest(id, from);
  // While the list is on its way, the city's data is still from before the end.
  if (!row || (!quest && !monarch_.empty())) return false;
  if (quest) quest->status = to;
  if (from == MonarchRunning && to == MonarchCooling) sendPrizes(row->prizes);
  return true;
}

int QuestManager::GetMonarchQuestTime(int id) {
  const MonarchQuest* row = monarchRow(id);
  const PlayerMonarchQuest* quest = GetMonarchQuest(id, MonarchRunning);
  if (!row || !quest) return 0;
  const GameDate gone = CGamePlayer::SharedIntance()->GetCurGameTime() - GameDate(quest->start);
  return int(std::clamp<time_t>(row->duration - gone.time() - quest->spedUp, 0, row->duration));
}

int QuestManager::GetCurrentRunMonarchQuest() const {
  const auto running = std::ranges::find(monarch_, MonarchRunning, &PlayerMonarchQuest::status);
  return running == monarch_.end() ? 0 : running->id;
}

bool QuestManager::IsNeedRefreshMonarchQuest() const {
  const auto* table = LocalDataManage::SharedIntance()->GetMonarchQuestManager();
  const auto open = std::ranges::count_if(
      monarch_, [](const PlayerMonarchQuest& quest) { return quest.status != MonarchClosed; });
  return open < table->GetCurrentLevelMonarchNum(lordValue(Property::LordLevel));
}

/// The quest that has run out.
void QuestManager::UpdateMonarchTimeList() {
  const int id = GetCurrentRunMonarchQuest();
  if (id != 0 && GetMonarchQuestTime(id) == 0) MonarchQuestFinish(id, MonarchRunning, MonarchCooling);
}
