#include "server/Awards.h"

#include <sodium.h>

#include <algorithm>

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/RewardData/LocalRewardData.h"
#include "GameClass/Rules/AwardRules.h"
#include "GameClass/Rules/Days.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

namespace {

// What the game has a text for.
enum Refusal { LevelTooLow, LevelGiftClaimed, TooLittleRecharged, RechargeGiftClaimed };

void listGifts(const Call& call) {
  const auto& [levels, recharges, days, dayEnds, drawn] = call.player().awards;
  using Indexes = List<i32, i32>;
  call.answer(u8(1), Indexes(levels.begin(), levels.end()), Indexes(recharges.begin(), recharges.end()),
              i32(call.player().diamondsBought));
}

void claim(const Call& call, std::vector<int>& claimed, i32 gift, const std::map<int, int>& prizes) {
  for (const auto& [id, count] : prizes) give(call.player(), id, count);
  claimed.push_back(gift);
  call.answer(u8(1), gift);
}

void claimLevelGift(const Call& call, i32 gift) {
  const auto* table = localData<LocalRewardData>();
  const int needed = table->getNeedLevelByIndex(gift);
  std::vector<int>& claimed = call.player().awards.levels;
  if (std::ranges::count(claimed, gift)) return call.refuse(u8(LevelGiftClaimed));
  if (needed == 0 || call.player().lord.get(Property::LordLevel) < needed)
    return call.refuse(u8(LevelTooLow));
  std::map<int, int> prizes;
  table->getLevelRewardByIndex(gift, prizes);
  claim(call, claimed, gift, prizes);
}

void claimRechargeGift(const Call& call, i32 gift) {
  const auto* table = localData<LocalRewardData>();
  const int needed = table->getNeedDiamondByIndex(gift);
  std::vector<int>& claimed = call.player().awards.recharges;
  if (std::ranges::count(claimed, gift)) return call.refuse(u8(RechargeGiftClaimed));
  if (needed == 0 || call.player().diamondsBought < needed) return call.refuse(u8(TooLittleRecharged));
  std::map<int, int> prizes;
  table->getRechargeRewardByIndex(gift, prizes);
  claim(call, claimed, gift, prizes);
}

// The daily draw

/// Whether the player, who is here today, may still draw.
bool mayDraw(const Call& call) {
  const time_t now = call.world.now();
  Awards& awards = call.player().awards;
  if (now >= awards.dayEnds) {
    awards.days = now < nextDay(awards.dayEnds) ? awards.days + 1 : 1;
    awards.dayEnds = nextDay(now);
    awards.drawn = 0;
  }
  return !call.world.dailyPrizes.empty() && AwardRules::drawsLeft(awards.days, awards.drawn) > 0;
}

/// The answer opens the draw in the game, so it is refused when there is nothing to draw.
void tellDays(const Call& call) {
  if (!mayDraw(call)) return call.refuse();
  List<i32, std::tuple<i32, i32>> prizes;
  for (const auto& [id, count] : call.world.dailyPrizes) prizes.emplace_back(id, count);
  call.answer(u8(1), i32(call.player().awards.days), i32(call.player().awards.drawn), prizes);
}

void draw(const Call& call) {
  const auto& prizes = call.world.dailyPrizes;
  const auto fits = [&](const auto& prize) { return hasRoom(call.player(), prize.first, prize.second); };
  if (!mayDraw(call) || !std::ranges::all_of(prizes, fits)) return call.refuse();
  const auto [id, count] = *std::next(prizes.begin(), randombytes_uniform(uint32_t(prizes.size())));
  Awards& awards = call.player().awards;
  ++awards.drawn;
  give(call.player(), id, count);
  call.answer(u8(1), i32(awards.days), i32(awards.drawn), i32(id), i32(count));
}

}  // namespace

const Feature kAwards = {
    .commands =
        {
            {0x1015, 1, with(tellDays)},
            {0x1015, 3, with(draw)},
            {0x101c, 1, with(listGifts)},
            {0x101c, 3, with(claimLevelGift)},
            {0x101c, 5, with(claimRechargeGift)},
        },
};

}  // namespace server
