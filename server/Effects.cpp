#include "server/Effects.h"

#include <algorithm>

#include "server/Feature.h"

namespace server {

static void setValues(Player& player, const Effect& effect, int value) {
  Values& values = effect.target == 1 ? player.city : player.army;
  for (const int property : effect.properties) values[property] = value;
}

static void endEffects(Player& player, const std::function<bool(const Effect&)>& isOver) {
  std::erase_if(player.effects, [&](const Effect& effect) {
    const bool over = isOver(effect);
    if (over) setValues(player, effect, effect.afterwards);
    return over;
  });
}

void startEffect(Player& player, Effect effect, time_t begin) {
  effect.begin = begin;
  std::erase_if(player.effects, [&](const Effect& other) {
    return std::ranges::find_first_of(other.properties, effect.properties) != other.properties.end();
  });
  setValues(player, effect, effect.during);
  player.effects.push_back(std::move(effect));
}

void endEffect(Player& player, int goods) {
  endEffects(player, [&](const Effect& effect) { return effect.goods == goods; });
}

static time_t whenNextEnds(const Player& player) {
  time_t next = kNever;
  for (const Effect& effect : player.effects) next = std::min(next, effect.begin + effect.seconds);
  return next;
}

static void endDueEffects(GameServer& game, Player& player) {
  endEffects(player, [now = game.world().now()](const Effect& effect) {
    return effect.begin + effect.seconds <= now;
  });
}

const Feature kEffects = {
    .dues = {{whenNextEnds, endDueEffects}},
};

}  // namespace server
