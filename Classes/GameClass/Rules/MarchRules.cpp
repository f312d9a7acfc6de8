#include "GameClass/Rules/MarchRules.h"

#include <algorithm>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"

namespace MarchRules {

int seconds(const PropertyMap& lord, eng::Vec2 from, eng::Vec2 to) {
  const int seconds = ConsumeTimeBetweenTwoPoints(from, to);
  const double speed = 100 + exactValue(&lord, Property::MarchSpeed);
  return speed > 0 ? int(seconds * 100 / speed) : seconds;
}

int withVip(int seconds, int minutes) {
  return seconds > 600 ? std::max(seconds - minutes * 60, 0) : seconds;
}

int withStamina(const PropertyMap& lord, int seconds) {
  return int(int64_t(seconds) * 1000 / (1000 + 7 * wholeValue(&lord, Property::Stamina)));
}

int withSoldiers(const std::map<int, int>& levels, const ArmyRules::Troops& troops, int seconds) {
  constexpr int kNormalSpeed = 75;
  int slowest = 2 * kNormalSpeed;
  bool any = false;
  for (const auto& [soldier, count] : troops) {
    if (count <= 0) continue;
    const int* level = find(levels, soldier);
    const int speed =
        localData<LocalMilitaryData>()->GetSingleProperty({soldier, level ? *level : 0}, Property::Stamina);
    slowest = std::min(slowest, std::max(speed, 1));
    any = true;
  }
  return any ? int(int64_t(seconds) * kNormalSpeed / slowest) : seconds;
}

}  // namespace MarchRules
