#include "server/Vip.h"

#include <algorithm>

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

namespace {

constexpr int kPointsGained = 10, kPointsLost = 8;

const CVIPGift* currentGift(const Vip& vip) {
  return localData<LocalVipData>()->GetVIPGiftNow(vip.points);
}

/// The body of 0x1019/2.
auto membership(const Vip& vip, time_t now) {
  const CVIPGift* gift = currentGift(vip);
  return std::tuple(u8(1), u8(vip.isActive(now)), i32(vip.points), timeText(vip.begin), timeText(vip.end),
                    i32(gift ? gift->id : 0), u8(gift && vip.gifts.contains(gift->id)));
}

void tellVip(const Call& call) {
  call.answer(membership(call.player().vip, call.world.now()));
}

void pushVip(GameServer& game, const Player& player) {
  game.push(player.id, 0x1019, 2, membership(player.vip, game.world().now()));
}

void takeGift(const Call& call, i32 id) {
  Player& player = call.player();
  const CVIPGift* gift = currentGift(player.vip);
  const bool isDue = player.vip.isActive(call.world.now()) && gift && gift->id == id;
  if (!isDue || !player.vip.gifts.insert(id).second) return call.refuse(u8(0));
  for (const Prize& prize : gift->prizes) give(player, prize.id, prize.count);
  call.answer(u8(1), id);
}

time_t whenNextDay(const Player& player) {
  return player.vip.nextDay == 0 ? kNever : player.vip.nextDay;
}

void passDay(GameServer& game, Player& player) {
  Vip& vip = player.vip;
  vip.points = std::max(vip.points + (vip.isActive(vip.nextDay) ? kPointsGained : -kPointsLost), 0);
  vip.nextDay = vip.points == 0 ? 0 : vip.nextDay + kDay;
  pushVip(game, player);
}

time_t whenOver(const Player& player) {
  return player.vip.isRunning ? player.vip.end : kNever;
}

void endMembership(GameServer& game, Player& player) {
  player.vip.isRunning = false;
  pushVip(game, player);
}

}  // namespace

void extendVip(Player& player, time_t now, int seconds) {
  Vip& vip = player.vip;
  if (!vip.isActive(now)) {
    vip.begin = vip.end = now;
    vip.points += kPointsGained;
    vip.nextDay = now + kDay;
  }
  vip.end += seconds;
  vip.isRunning = true;
}

int vipBonus(const Player& player, time_t now, int benefit) {
  auto* table = localData<LocalVipData>();
  return player.vip.isActive(now) ? table->GetVIPProperty(table->GetVIPLevel(player.vip.points), benefit) : 0;
}

const Feature kVip = {
    .commands = {{0x1019, 1, with(tellVip)}, {0x1019, 3, with(takeGift)}},
    .dues = {{whenOver, endMembership}, {whenNextDay, passDay}},
};

}  // namespace server
