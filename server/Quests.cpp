#include "server/Quests.h"

#include <algorithm>

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameDate.h"
#include "GameFunction.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

namespace {

constexpr size_t kHeld = 10;

bool isMet(const Player& player, const std::vector<Target>& targets) {
  return std::ranges::all_of(
      targets, [&](const Target& target) { return int(progress(player, target)) >= target.amount; });
}

void givePrizes(Player& player, const std::vector<Prize>& prizes) {
  for (const Prize& prize : prizes) give(player, prize.id, prize.count);
}

// Growth quests

std::vector<const Quest*> heldQuests(const Player& player) {
  std::vector<const Quest*> held;
  for (const auto& [id, quest] : LocalDataManage::SharedIntance()->GetQuestManager()->GetQuestListManager()) {
    if (held.size() == kHeld) break;
    if (!player.quests.claimed.contains(id)) held.push_back(&quest);
  }
  return held;
}

/// Whether the player has done what it asks for, and hasn't been told yet.
bool isNews(const Player& player, const Quest* quest) {
  return !player.quests.finished.contains(quest->id) && isMet(player, quest->targets);
}

/// At once, after whatever has changed something for the player.
time_t whenFinished(const Player& player) {
  const auto isFinished = [&](const Quest* quest) { return isNews(player, quest); };
  return std::ranges::any_of(heldQuests(player), isFinished) ? player.asOf : kNever;
}

void finish(GameServer& game, Player& player) {
  for (const Quest* quest : heldQuests(player)) {
    if (!isNews(player, quest)) continue;
    player.quests.finished.insert(quest->id);
    game.push(player.id, 0x100d, 9, i32(quest->id), u8(1));
  }
}

void listQuests(const Call& call) {
  finish(call.game, call.player());
  List<i16, std::tuple<i32, u8>> list;
  for (const Quest* quest : heldQuests(call.player()))
    list.emplace_back(quest->id, call.player().quests.finished.contains(quest->id));
  call.answer(u8(1), list);
}

void claimQuest(const Call& call, i32 id) {
  Player& player = call.player();
  const Quest* quest = LocalDataManage::SharedIntance()->GetQuestManager()->GetQuest(id);
  if (!quest || !player.quests.finished.erase(id)) return call.refuse();
  player.quests.claimed.insert(id);
  givePrizes(player, quest->prizes);
  call.answer(u8(1), id);
}

// Event quests

bool isRunning(const EventQuest& quest, time_t now) {
  return GameDate(quest.start).time() <= now && now <= GameDate(quest.end).time();
}

void listEvents(const Call& call) {
  List<i16, std::tuple<i32, u8>> list;
  for (const auto& [id, quest] :
       LocalDataManage::SharedIntance()->GetEventQuestManager()->GetEventQuestListManager())
    if (isRunning(quest, call.world.now())) list.emplace_back(id, call.player().quests.events.contains(id));
  call.answer(u8(1), list);
}

void claimEvent(const Call& call, i32 id) {
  Player& player = call.player();
  const EventQuest* quest = LocalDataManage::SharedIntance()->GetEventQuestManager()->GetEventQuest(id);
  if (!quest || !isRunning(*quest, call.world.now()) || !isMet(player, quest->targets) ||
      !player.quests.events.insert(id).second)
    return call.refuse();
  if (quest->takesGoods())
    for (const Target& target : quest->targets)
      if (target.isOffering()) pay(player, target.id, target.amount);
  if (quest->pays()) givePrizes(player, quest->prizes);
  call.answer(u8(1), id);
}

// Monarch quests

const MonarchQuest* monarchRow(int id) {
  return LocalDataManage::SharedIntance()->GetMonarchQuestManager()->GetMonarchQuest(id);
}

/// When it ends, or can be started again.
time_t whenNext(int id, const Quests::Errand& errand) {
  const MonarchQuest* row = monarchRow(id);
  if (!row) return 0;
  return errand.begin + row->duration - errand.spedUp + (errand.over ? row->coolDown : 0);
}

time_t whenErrandChanges(const Player& player) {
  time_t next = kNever;
  for (const auto& [id, errand] : player.quests.errands) next = std::min(next, whenNext(id, errand));
  return next;
}

void change(GameServer& game, Player& player, time_t until) {
  ById<Quests::Errand>& errands = player.quests.errands;
  for (auto it = errands.begin(); it != errands.end();) {
    const auto [id, errand] = *it;
    const MonarchQuest* row = monarchRow(id);
    if (whenNext(id, errand) > until) {
      ++it;
    } else if (errand.over || !row) {
      it = errands.erase(it);
      game.push(player.id, 0x100d, 14, i32(id), u8(1));
    } else {
      it->second.over = true;
      givePrizes(player, row->prizes);
      fileMail(game, player,
               {.type = MessageType::QuestDone, .title = std::to_string(id), .text = std::to_string(id)});
      game.push(player.id, 0x100d, 14, i32(id), u8(3));
    }
  }
}

/// Who asks, with all over that is over on the client.
Player& traveller(const Call& call) {
  change(call.game, call.player(), call.world.now() + kClocksDiffer);
  return call.player();
}

void listMonarchQuests(const Call& call) {
  enum { Closed, Ready, Running, Cooling };
  const Player& player = traveller(call);
  List<i16, std::tuple<i32, u8, std::string, i32>> list;
  for (const auto& [id, row] :
       LocalDataManage::SharedIntance()->GetMonarchQuestManager()->GetMonarchQuestListManager()) {
    const auto found = player.quests.errands.find(id);
    if (found == player.quests.errands.end()) {
      list.emplace_back(id, player.lord.get(Property::LordLevel) < row.lordLevel ? Closed : Ready, "", 0);
    } else {
      const auto& [begin, spedUp, over] = found->second;
      list.emplace_back(id, over ? Cooling : Running, timeText(begin), spedUp);
    }
  }
  call.answer(u8(1), list);
}

void startErrand(const Call& call, i32 id) {
  Player& player = traveller(call);
  const MonarchQuest* row = monarchRow(id);
  const bool isAway =
      std::ranges::any_of(player.quests.errands, [](const auto& entry) { return !entry.second.over; });
  if (!row || isAway || player.quests.errands.contains(id) ||
      player.lord.get(Property::LordLevel) < row->lordLevel ||
      !pay(player, Property::ActionPoints, row->actionCost))
    return call.refuse();
  player.quests.errands[id].begin = call.world.now();
  call.answer(u8(1), id);
}

/// The quest is over right after the answer, with which the game takes the price.
void speedUpErrand(const Call& call, i32 id, u8, i32 money) {
  Player& player = traveller(call);
  const auto found = player.quests.errands.find(id);
  if (found == player.quests.errands.end() || found->second.over || money != Property::Diamonds)
    return call.refuse();
  const int left = int(whenNext(id, found->second) - call.world.now());
  const int price = 3 * GetSpeedUpTimeToMoney(0, left);
  if (!pay(player, Property::Diamonds, price)) return call.refuse();
  found->second.spedUp += left;
  call.answer(u8(1), id, i32(left), i32(price), money);
}

}  // namespace

const Feature kQuests = {
    .commands =
        {
            {0x100d, 1, with(listEvents)},
            {0x100d, 3, with(listQuests)},
            {0x100d, 5, with(listMonarchQuests)},
            {0x100d, 7, with(claimEvent)},
            {0x100d, 10, with(claimQuest)},
            {0x100d, 12, with(startErrand)},
            {0x100d, 16, with(speedUpErrand)},
        },
    .dues =
        {
            {whenFinished, finish},
            {whenErrandChanges,
             [](GameServer& game, Player& player) { change(game, player, game.world().now()); }},
        },
};

}  // namespace server
