#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"

#include <algorithm>

namespace {

/// The first army that fits, or null.
BattleInfo* first(std::vector<BattleInfo>& battles, const auto& fits) {
  const auto found = std::ranges::find_if(battles, fits);
  return found == battles.end() ? nullptr : &*found;
}

void removeFirst(std::vector<BattleInfo>& battles, const auto& fits) {
  const auto found = std::ranges::find_if(battles, fits);
  if (found != battles.end()) battles.erase(found);
}

auto isOf(int player) {
  return [player](const BattleInfo& battle) { return battle.GetAttackPlayID() == player; };
}

auto isMarch(int target, const GameDate& begin) {
  return [target, begin](const BattleInfo& battle) { return battle.CheckBattle(target, begin); };
}

}  // namespace

BattleInfo* BattleDataManage::at(Battles& battles, int index) {
  return index >= 0 && size_t(index) < battles.size() ? &battles[index] : nullptr;
}

std::vector<int> BattleDataManage::others(const Battles& battles) {
  std::vector<int> ids;
  for (const BattleInfo& battle : battles) ids.push_back(battle.GetAttackPlayID());
  return ids;
}

BattleInfo* BattleDataManage::GetAllySupportBattle(int ally) {
  return first(own_, [ally](const BattleInfo& march) {
    return march.GetAttackType() == BattleSupport && march.GetAttackPlayID() == ally;
  });
}

void BattleDataManage::RecallCaipaigner(int target, const GameDate& begin) {
  if (BattleInfo* march = first(own_, isMarch(target, begin))) {
    march->SetBattleState(BattleReturning);
    march->SetRecallLeftTime();
  }
}

void BattleDataManage::SetBattleBack(int target, const GameDate& begin) {
  if (BattleInfo* march = first(own_, isMarch(target, begin)))
    march->SetBeginTime(BattleReturning, begin + GameDate(march->GetLeftTime()));
}

void BattleDataManage::DeleteBattle(int target, const GameDate& begin) {
  removeFirst(own_, [&](const BattleInfo& march) {
    return march.CheckBattle(target, begin) ||
           (march.GetAttackType() == BattleSupport && march.GetAttackPlayID() == target);
  });
}

void BattleDataManage::DeletePassiveBattle(int attacker, const GameDate& begin) {
  removeFirst(passive_, isMarch(attacker, begin));
}

void BattleDataManage::RemoveAllyDispatch(int ally) {
  removeFirst(allies_, isOf(ally));
}

void BattleDataManage::SetAllyGarrison(int ally, const GameDate& begin, int state) {
  if (BattleInfo* army = first(allies_, isOf(ally))) army->SetBeginTime(state, begin);
}

void BattleDataManage::SetAllyGarrisonArmyCount(int ally, const ArmyRules::ByClass& counts) {
  if (BattleInfo* army = first(allies_, isOf(ally))) army->SetArmy({army->GetArmyInfo().levels, counts});
}

void BattleDataManage::updateModule(float) {
  for (Battles* battles : {&own_, &allies_})
    for (BattleInfo& battle : *battles) battle.Update();
  std::erase_if(own_, [](const BattleInfo& march) {
    return march.GetAttackType() == BattleSupport && march.GetBattleState() == BattleHome;
  });
  std::erase_if(allies_, [](const BattleInfo& army) { return army.GetBattleState() == BattleReturning; });
}
