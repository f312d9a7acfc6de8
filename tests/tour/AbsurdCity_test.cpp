#include <cfloat>
#include <limits>

#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/DefineModule/TDataType.h"
#include "GameLayer/CSceneManage.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "PublicFrame/NetworkFramework/NetCenter/NetPortStr.h"
#include "engine/base/NotificationCenter.h"
#include "server/Fields.h"
#include "tests/tour/GameTour.h"

using namespace eng;
using namespace server;

namespace {

/// What every level, count, value and time of an answer says. Ids, names and places in lists stay sound.
struct Numbers {
  const char* name;
  u8 byte;
  i16 small;
  i32 count;
  f32 value;
  std::string time;
};
const Numbers kAbsurd[] = {
    {"least", 0, INT16_MIN, INT32_MIN, -FLT_MAX, "0000-00-00 00:00:00"},
    {"greatest", 255, INT16_MAX, INT32_MAX, FLT_MAX, "9999-12-31 23:59:59"},
    {"no_speed", 1, 1, 1, -100, ""},
    {"no_number", 1, -1, -1, std::numeric_limits<f32>::quiet_NaN(), "soon"},
};

constexpr int kMine = 5;  // the serial of the gold mine

CommandMessage answer(int group, int action, const auto&... fields) {
  CommandMessage message(static_cast<uint16_t>(group));
  message.PutAction(static_cast<uint16_t>(action));
  (write(message, fields), ...);
  return message;
}

CommandMessage city(const Numbers& all) {
  using Values = List<i16, std::tuple<i16, f32>>;
  const auto values = [&](int first, int last) {
    Values values;
    for (int id = first; id <= last; ++id) values.emplace_back(i16(id), all.value);
    return values;
  };
  List<i16, std::tuple<i32, i16, i16, i16, u8, u8>> buildings;
  const auto build = [&](int type, int x, int y) {
    buildings.emplace_back(i32(buildings.size() + 1), i16(type), i16(x), i16(y), all.byte, u8(0));
  };
  build(BuildingType::Headquarters, 12, 12);
  build(BuildingType::Wall, 4, 24);
  build(BuildingType::Barracks, 8, 8);
  build(BuildingType::Academy, 17, 8);
  build(BuildingType::GoldMine, 8, 12);
  build(BuildingType::GuardTower, 17, 12);
  build(BuildingType::MagickaValve, all.small, all.small);
  build(all.small, 8, 17);
  buildings.emplace_back(INT32_MAX, i16(BuildingType::GoldMine), i16(17), i16(17), all.byte, u8(0));

  List<i16, std::tuple<i16, i16, i16>> research;
  List<u8, std::tuple<i32, i32>> troops;
  for (int soldier = Property::FirstSoldier; soldier <= Property::LastSoldier; ++soldier) {
    research.emplace_back(i16(soldier), i16(11101), all.small);
    troops.emplace_back(all.count, all.count);
  }
  const std::string now = GameDate().text();
  CommandMessage message = answer(0x1008, 2, u8(1), now, now, i16(1), buildings, research);
  write(message, i16(4));  // works, one of them of a kind to come
  write(message,
        std::tuple(u8(0), i16(BuildingType::GoldMine), u8(0), u8(kMine), all.byte, all.time, all.count));
  write(message, std::tuple(u8(1), i16(Property::FirstSoldier), i16(11101), all.byte, all.time, all.count));
  write(message, std::tuple(u8(2), i16(Property::Traps), all.count, all.time, all.count));
  write(message, std::tuple(u8(255), all.time, all.count));
  Values cityValues = values(5001, 5026);
  for (const auto& more : {values(5107, 5115), values(5202, 5265)})
    cityValues.insert(cityValues.end(), more.begin(), more.end());
  write(message, cityValues);
  Values lordValues = values(5301, 5322);
  for (const auto& more : {values(5203, 5215), values(5258, 5260)})
    lordValues.insert(lordValues.end(), more.begin(), more.end());
  write(message, lordValues);
  write(message, List<i16, std::tuple<i16, std::string>>{{i16(Property::Name), "Bo"}});
  write(message, List<i32, std::tuple<i16, i32>>{{i16(20102), all.count}, {i16(21011), all.count}});
  write(message, List<i32, std::tuple<i32, u8, i32, u8, Gems>>{{67001, all.byte, 0, all.byte, {}}});
  write(message, List<u8, std::tuple<i16, u8, List<u8, i16>, i32, i32, std::string, i32>>{
                     {i16(22101), u8(1), {i16(5014)}, all.count, all.count, all.time, all.count}});
  write(message, troops);
  write(message, List<u8, std::tuple<i16, f32>>{{i16(5263), all.value}, {i16(5264), all.value}});
  write(message, std::tuple(List<i16, i32>{1000001}, "Caravan", all.count, all.time));
  write(message, List<u8, std::tuple<i32, f32, i32, i32>>{{kMine, all.value, all.count, all.count}});
  write(message, i32(1000));
  return message;
}

/// What else the game hears when the city opens.
std::vector<CommandMessage> others(const Numbers& all) {
  const i32 own = GeneralDataManage::sharedInstance()->GetPlayID(), alliance = 7;
  const List<u8, std::tuple<i32, u8>> army(6, {all.count, all.byte});
  const List<i16, std::tuple<i32, std::string>> wars = {{900, all.time}};
  return {
      answer(0x1012, 21, i32(1), own, "Bo", u8(1), "", all.byte, all.small, all.count, all.byte, all.count,
             all.small, all.small, all.byte, all.small, all.small, all.count, all.byte, ""),
      answer(0x100a, 22, all.small),
      answer(0x1019, 2, u8(1), u8(1), all.count, all.time, all.time, all.count, all.byte),
      answer(0x100c, 2, u8(1), own, alliance),
      answer(0x100c, 8, u8(1), alliance, i32(0), own, "Lions", all.count, "", "", all.count, all.count),
      answer(0x100c, 10, u8(1), alliance, all.count),
      answer(0x100c, 26, u8(1), own, alliance, all.count, all.count),
      answer(0x100c, 28, u8(1), all.count),
      answer(0x100c, 30, u8(1), alliance, all.count, all.count, all.count),
      answer(0x100e, 17, i16(1), i32(14001), u8(0), u8(0), all.time, all.count, all.count),
      answer(0x100e, 36, u8(1), i32(901), u8(0), all.time, all.count, army),
      answer(0x100e, 43, u8(2), wars, wars, List<i16, i32>{900}),
  };
}

class AbsurdCity : public GameTour {
 protected:
  static void hear(const CommandMessage& message) {
    NetCmdStr record{0, std::make_unique<CommandMessage>(message)};
    SocketModule::SharedIntance()->ManageNetCmdHandle(&record);
  }
  /// Presses what can be seen of these, opens its window and closes it.
  void visit(std::initializer_list<const char*> titles) {
    for (const char* title : titles) {
      Node* button = showing(title);
      if (!button) continue;
      tap(button);
      run(0.5f);
      waitUntilFree();
      ++windows_;
      tap(named("close"));
      run(0.5f);
    }
  }

  int windows_ = 0;
};
INSTANTIATE_TEST_SUITE_P(Window, AbsurdCity, testing::Values(WindowSize{960, 640}), WindowSize::nameOf);

}  // namespace

TEST_P(AbsurdCity, CanBeUsed) {
  enterCity();
  for (const Numbers& numbers : kAbsurd) {
    SCOPED_TRACE(numbers.name);
    windows_ = 0;
    const Weak<ObliqueMap> before = ObliqueMap::current();
    CGamePlayer::SharedIntance()->RequestPlayData(kSceneMainCity);
    hear(city(numbers));  // the server's own answer comes too late
    ASSERT_TRUE(waitFor([&] { return !before && ObliqueMap::current(); }));
    run(1);
    for (const CommandMessage& other : others(numbers)) hear(other);
    skip(150);
    picture(std::string("absurd_city_") + numbers.name);

    for (int serial = 1; serial <= 8; ++serial) {
      NotificationCenter::shared()->post("CREATE_BTN_LIST", TDataType<int>::create(serial));
      run(0.5f);
      visit({"信息", "升级", "加速", "进入", "研究"});
    }
    visit({"出征", "背包", "建造"});
    EXPECT_GE(windows_, 8 + 3);
  }
}
