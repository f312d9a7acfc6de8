/*
 * Turns a building's type and level into what windows show: its picture, price, building time,
 * unmet needs and rows of values. Figures come from the local building table, while the player's
 * data decide what he can afford and how fast his city builds. The picture is chosen by the
 * current map, with the first one as fallback when there is no map. CreateBuildingValues() is
 * driven by kValues, so a new row for a building needs only a new entry there.
 */
#include "GameLayer/LayerModule/DetailsLayer/BuildingView.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "GameLayer/GeneralLayer/ProgressBarLayer.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "LocalizedString.h"

using namespace eng;

namespace {

constexpr int kEndurance = 10000;  // of the wall, in the table's unit

// One row of a building. The table's number is multiplied by factor before it is shown, so a wall
// value of 3 becomes 30000; text formats the present value and gain what the next level adds.
struct Value {
  int type, property, factor;
  const char *icon, *text, *gain;
};
// Rows appear in this order within a type. Each format takes exactly one integer, since that is
// all CreateBuildingValues() passes. The warehouse lists the same cap twice, once with a gold icon
// and once with a magicka icon.
constexpr Value kValues[] = {
    {BuildingType::Headquarters, Property::BuildSpeed, 1, "item_build_speedup.png", "建造加速：%d%%", "%d%%"},
    {BuildingType::Wall, Property::WallEnduranceBonus, kEndurance, "item_city_wall_durable.png",
     "耐久度上限：%d", "%d"},
    {BuildingType::Wall, Property::WallDefenceSpeed, 1, "item_city_defense_speed.png",
     "缩短城防建筑时间：%d%%", "%d%%"},
    {BuildingType::Wall, Property::WallDefenceCap, 1, "item_city_defense_limit.png", "城防数量上限：%d",
     "%d"},
    {BuildingType::Barracks, Property::RecruitsPerHour, 1, "item_new_soldier_speed.png", "新兵增长速度：%d",
     "%d/小时"},
    {BuildingType::Barracks, Property::RecruitCap, 1, "item_new_soldier_limit.png", "新兵数量上限：%d", "%d"},
    {BuildingType::Warehouse, Property::StorageCap, 1, "item_warehouse_gold_limit.png", "存储上限：%d", "%d"},
    {BuildingType::Warehouse, Property::StorageCap, 1, "item_warehouse_magicka_limit.png", "存储上限：%d",
     "%d"},
    {BuildingType::GoldMine, Property::StorageCap, 1, "item_storage_limit.png", "存储上限：%d", "%d"},
    {BuildingType::GoldMine, Property::OutputPerHour, 1, "item_storage_prehour.png", "每小时收入：%d", "%d"},
    {BuildingType::MagickaValve, Property::StorageCap, 1, "item_storage_limit.png", "存储上限：%d", "%d"},
    {BuildingType::MagickaValve, Property::OutputPerHour, 1, "item_storage_prehour.png", "每小时收入：%d",
     "%d"},
    {BuildingType::Academy, Property::ResearchSpeed, 1, "item_technic_speedup.png", "缩短研究时间：%d%%",
     "%d%%"},
    {BuildingType::GuardTower, Property::GarrisonLimit, 1, "item_tower_limit.png", "最大驻军数量：%d", "%d"},
    {BuildingType::Blacksmith, Property::SmithOffers, 1, "item_blacksmith_equip_limit.png", "装备个数：%d",
     "%d"},
};

// Expects an image of at least 2, as the fire names count from 0: image 2 uses "animate_fire_0_"
// at {55, 87}, image 4 uses "animate_fire_2_" at {52, 91}.
void addFire(Sprite* wall, int image) {
  Sprite* fire = createMovingSprite("animate_fire_" + std::to_string(image - 2) + "_", 0, 4, 0.1f, false);
  fire->setPosition(image > 3 ? Vec2{52, 91} : Vec2{55, 87});
  wall->addChild(fire);
}

}  // namespace

void ShowBuildingPicture(Sprite* sprite, int type, int level, Size size) {
  const ObliqueMap* map = ObliqueMap::current();
  const int image = map ? std::max(map->getOgeLayer()->getImageIndexWithBuildIDAndLevel(type, level), 1) : 1;
  // Windows call this again on the same sprite, so the fire of an earlier call has to go before
  // another is added.
  sprite->removeAllChildren();
  if (type == BuildingType::Wall) {
    sprite->setDisplayFrame(SpriteFrame::create(
        TextureCache::shared()->add("MainCityMap/little_cityWall_" + std::to_string(image) + ".png")));
    if (image > 1) addFire(sprite, image);
  } else {
    sprite->setDisplayFrame(TMXObjectGroupExtend::getPicture(type, image));
  }
  // Measured after the new frame is set. The smaller ratio keeps the whole picture inside and the
  // 1 prevents enlarging: 220 x 96 in a space of 110 x 96 gives 0.5, while 50 x 40 stays at 1.
  const Size picture = sprite->getContentSize();
  sprite->setScale(std::min({size.width / picture.width, size.height / picture.height, 1.f}));
}

bool BuildPrice::isAffordable() const {
  return playerData<PlayerSceneData>()->GetModuleProperty(money) >= amount;
}

BuildPrice GetBuildPrice(const BuildKey& building) {
  const auto* table = localData<LocalBuildData>();
  const int magicka = table->GetSingleProperty(building, Property::Magicka);
  // A price has a single currency: any magicka cost wins, and gold is used otherwise, even when it
  // is 0. With magicka 0 and gold 300 the result is 300 gold.
  if (magicka) return {Property::Magicka, magicka};
  return {Property::Gold, table->GetSingleProperty(building, Property::Gold)};
}

int GetBuildSeconds(const BuildKey& building) {
  // Starts at 0, so that no bonus counts if the lookup leaves it untouched.
  int vipSpeed = 0;
  playerData<VIPManager>()->GetVipBonusData(VIP_BuildingSpeed, vipSpeed);
  return CityRules::buildSeconds(playerData<PlayerSceneData>()->GetModuleDoubleProList(), vipSpeed, building);
}

std::string GetNeedsText(const std::vector<BuildKey>& unmet) {
  std::string text;
  for (const auto& [id, level] : unmet) {
    // The break goes before each line but the first, so the text has no trailing one and an empty
    // list gives an empty string.
    if (!text.empty()) text += '\n';
    text +=
        LocalizedString("需要", "需要等级") + GetGoodsName(id) + LocalizedFormat(" 等级%d", "等级", {level});
  }
  return text;
}

Node* CreateBuildingValues(int type, int level, int nextLevel) {
  constexpr Size kBar{214, 21};
  constexpr float kRow = 32;
  const auto* table = localData<LocalBuildData>();
  const int highestLevel = table->GetBuildLimitProperty(type, Property::HighestLevel);
  Node* rows = Node::create();
  // Rows are centred on y: the first lies at -16, the next at -48, then -80. A type without
  // entries in kValues gives an empty node.
  float y = -kRow / 2;
  for (const Value& value : kValues) {
    if (value.type != type) continue;
    const auto of = [&](int which) {
      return table->GetSingleProperty({type, which}, value.property) * value.factor;
    };
    // A next level of 0 means that none is shown. If it equals the present level, the gain comes
    // out as 0.
    const int now = of(level), next = nextLevel ? of(nextLevel) : 0;
    parts::sprite(rows, value.icon, {14, y});
    Node* bar = ProgressBarLayer::create(kBar, now, of(highestLevel), next);
    bar->setPosition(32, y - kBar.height / 2);
    rows->addChild(bar);
    const std::string text = nextLevel ? std::string(value.text) + " +" : value.text;
    const Node* label = parts::title(rows, LocalizedFormat(text.c_str(), "建筑属性", {now}),
                                     "font_chn_20.fnt", {40, y}, parts::kLeft);
    // The gain is a label of its own so that it can be green, and it starts where the first one
    // ends: with 500 now and 700 next, the first ends in "500 +" and the second reads 200.
    if (nextLevel) {
      parts::title(rows, LocalizedFormat(value.gain, "建筑升级-加成", {next - now}), "font_chn_20.fnt",
                   {40 + label->getContentSize().width, y}, parts::kLeft)
          ->setColor({120, 255, 90});
    }
    y -= kRow;
  }
  return rows;
}
