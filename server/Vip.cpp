#include "server/Vip.h"

#include <algorithm>

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"
#include "server/Feature.h"

namespace server {

namespace {

constexpr int kDay = 24 * 3600, kPointsGained = 10, kPointsLost = 8;

void tellVip(const Call& call) {
  const Vip& vip = call.player().vip;
  call.answer(u8(1), u8(vip.isActive(call.world.now())), i32(vip.points), timeText(vip.begin),
              timeText(vip.end), i32(0), u8(0));  // no gift yet
}

time_t whenNextDay(const Player& player) {
  return player.vip.nextDay == 0 ? kNever : player.vip.nextDay;
}

void passDay(GameServer&, Player& player) {
  Vip& vip = player.vip;
  vip.points = std::max(vip.points + (vip.isActive(vip.nextDay) ? kPointsGained : -kPointsLost), 0);
  vip.nextDay = vip.points == 0 ? 0 : vip.nextDay + kDay;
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
}

int vipBonus(const Player& player, time_t now, int benefit) {
  auto* table = localData<LocalVipData>();
  return player.vip.isActive(now) ? table->GetVIPProperty(table->GetVIPLevel(player.vip.points), benefit) : 0;
}

const Feature kVip = {
    .commands = {{0x1019, 1, with(tellVip)}},
    .dues = {{whenNextDay, passDay}},
};

}  // namespace server
