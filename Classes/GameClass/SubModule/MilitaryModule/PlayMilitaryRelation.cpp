#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"

#include <algorithm>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"

namespace {
/// The entry at the index, or null.
template <class Value>
const std::pair<const int, Value>* entryAt(const std::map<int, Value>& players, int index) {
  if (index < 0 || size_t(index) >= players.size()) return nullptr;
  return &*std::next(players.begin(), index);
}

const CBattleTimeClass* timerAt(const std::map<int, CBattleTimeClass>& wars, int index, int& id) {
  const auto* entry = entryAt(wars, index);
  id = entry ? entry->first : 0;
  return entry ? &entry->second : nullptr;
}

std::vector<int> ids(const auto& players) {
  std::vector<int> ids;
  for (const auto& [id, value] : players) ids.push_back(id);
  return ids;
}

std::vector<int> unknown(std::vector<int> players) {
  auto* known = playerData<GamePlayerInfoManage>();
  std::erase_if(players, [&](int id) { return known->IsKnown(id); });
  return players;
}
}  // namespace

CBattleTimeClass::CBattleTimeClass(GameDate begin, int span) : begin_(begin) {
  const time_t elapsed = (CGamePlayer::SharedIntance()->GetCurGameTime() - begin).time();
  left_ = int(std::max<time_t>(span - elapsed, 0));
}

void CBattleTimeClass::update() {
  if (left_ > 0) --left_;
}

const CBattleTimeClass* PlayMilitaryRelation::GetBeginBattleTimeClassFromIndex(int index, int& id) const {
  return timerAt(declared_, index, id);
}

const CBattleTimeClass* PlayMilitaryRelation::GetBeginBattleTimeClassFromPlayID(int id) const {
  return find(declared_, id);
}

const CBattleTimeClass* PlayMilitaryRelation::GetBattleTimeClassFromIndex(int index, int& id) const {
  return timerAt(wars_, index, id);
}

const CBattleTimeClass* PlayMilitaryRelation::GetBattleTimeClassFromPlayID(int id) const {
  return find(wars_, id);
}

bool PlayMilitaryRelation::GetEnemyPlayID(int index, int& id, int& value) const {
  const auto* entry = entryAt(enemies_, index);
  id = entry ? entry->first : 0;
  value = entry ? entry->second : 0;
  return entry != nullptr;
}

bool PlayMilitaryRelation::GetEnemyInfoFromPlayID(int id, int& value) const {
  const int* found = find(enemies_, id);
  value = found ? *found : 0;
  return found != nullptr;
}

std::vector<int> PlayMilitaryRelation::GetBattleNotInitPlayerInfoList() const {
  std::vector<int> players = ids(declared_);
  for (const int id : ids(wars_)) players.push_back(id);
  players.insert(players.end(), passive_.begin(), passive_.end());
  return unknown(players);
}

std::vector<int> PlayMilitaryRelation::GetUninitPlayerInfoCollectPlayer() const {
  return unknown(collected_);
}

std::vector<int> PlayMilitaryRelation::GetUninitPlayerInfoEnemyPlayer() const {
  return unknown(ids(enemies_));
}

void PlayMilitaryRelation::ClearAllData() {
  ClearBeginBattleList();
  ClearBattleList();
}

void PlayMilitaryRelation::updateModule(float) {
  // An end starts the walk anew.
  for (Wars* wars : {&declared_, &wars_}) {
    for (auto war = wars->begin(); war != wars->end();) {
      war->second.update();
      if (!war->second.GetState()) {
        ++war;
        continue;
      }
      if (wars == &declared_) AddBattle(war->first);
      wars->erase(war);
      war = wars->begin();
    }
  }
}

bool PlayMilitaryRelation::begin(Wars& wars, int id, int span) {
  return wars.try_emplace(id, CGamePlayer::SharedIntance()->GetCurGameTime(), span).second;
}

bool PlayMilitaryRelation::contains(const std::vector<int>& players, int id) {
  return std::ranges::find(players, id) != players.end();
}

void PlayMilitaryRelation::remove(std::vector<int>& players, int id) {
  const auto found = std::ranges::find(players, id);
  if (found != players.end()) players.erase(found);
}

int PlayMilitaryRelation::at(const std::vector<int>& players, int index) {
  return index >= 0 && size_t(index) < players.size() ? players[index] : 0;
}
