#include "server/City.h"

#include "server/Parts.h"

namespace server {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Building, serial, type, x, y, level)

namespace {

template <class Count>
List<Count, std::tuple<i16, f32>> numbers(const Values& values) {
  List<Count, std::tuple<i16, f32>> list;
  for (const auto& [property, value] : values) list.emplace_back(i16(property), f32(value));
  return list;
}

Values lordValues(const Player& player) {
  Values values = player.lord;
  values[5310] = player.x;
  values[5311] = player.y;
  return values;
}

/// The one large answer that opens the city.
void enterCity(const Call& call) {
  Player& player = call.player();
  const std::string now = timeText(call.world.now());

  List<i16, std::tuple<i32, i16, i16, i16, u8, u8>> buildings;
  for (const Building& building : player.buildings) {
    buildings.emplace_back(building.serial, i16(building.type), i16(building.x), i16(building.y),
                           u8(building.level), u8(0));
  }
  List<i16, std::tuple<i16, i16, i16>> research;
  for (int soldier = 5101; soldier <= 5106; ++soldier)
    research.emplace_back(i16(soldier), i16(11101), i16(player.research.get(soldier)));
  List<i32, std::tuple<i16, i32>> goods;
  for (const auto& [id, count] : player.goods) goods.emplace_back(i16(id), count);
  List<u8, std::tuple<i16, u8, List<u8, i16>, i32, i32, std::string, i32>> effects;
  for (const Effect& effect : player.effects) {
    List<u8, i16> properties;
    properties.assign(effect.properties.begin(), effect.properties.end());
    effects.emplace_back(i16(effect.goods), u8(effect.target), properties, effect.during, effect.afterwards,
                         timeText(effect.begin), effect.seconds);
  }
  List<u8, std::tuple<i32, i32>> army(6);

  call.answer(u8(1), now, now,                                                   // clocks
              i16(1), buildings,                                                 // of one city
              research,                                                          //
              i16(0),                                                            // running timers
              numbers<i16>(player.city),                                         //
              numbers<i16>(lordValues(player)), i16(1), i16(5314), player.name,  //
              goods, i32(0),                                                     // no equipment
              effects,                                                           //
              army, numbers<u8>(player.army),                                    //
              i16(0),                                                            // caravan
              now,                                                               // blacksmith
              u8(0),                                                             // production
              player.tutorialStep);
}

}  // namespace

const Feature kCity = {
    .commands = {{0x1008, 1, with(enterCity)}},
    .player = {part("city", &Player::city), part("lord", &Player::lord), part("army", &Player::army),
               part("buildings", &Player::buildings), part("research", &Player::research)},
};

}  // namespace server
