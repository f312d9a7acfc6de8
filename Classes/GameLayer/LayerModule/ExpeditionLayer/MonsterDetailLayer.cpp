#include "GameLayer/LayerModule/ExpeditionLayer/MonsterDetailLayer.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "LocalizedString.h"

using namespace eng;

bool MonsterDetailLayer::init(int id) {
  if (!WindowLayer::init(LocalizedString("怪物详情", "MonsterDetailView ---- 怪物详情标题"), {340, 220}))
    return false;
  const ArmyDataClass& monster = *localData<LocalMilitaryData>()->GetArmyDataFromID(id);
  const auto text = [this](const std::string& text, Vec2 place) {
    return parts::text(this, text, place, 12, parts::kLeft);
  };
  text(LocalDataManage::SharedIntance()->GetPropertyName(id, "Monster"), {30, 160});
  text(LocalizedString("等级:", "MonsterDetailView ---- 怪物名称") + std::to_string(monster.GetArmyLevel()),
       {160, 160});
  parts::sprite(this, "image_bg.png", {278, 132}, 0.7f);
  Sprite* picture = GetSpriteById(id);
  picture->setPosition(278, 132);
  addChild(picture);

  text(LocalizedString("胜利奖励:", "MonsterDetailView ---- 奖励"), {30, 140});
  const std::pair<const char*, int> rewards[] = {{"resource_gold.png", monster.GetArmyMoney()},
                                                 {"resource_magicka.png", monster.GetArmyMagicka()},
                                                 {"item_exp.png", monster.GetArmyExp()}};
  float x = 38;
  for (const auto& [icon, amount] : rewards) {
    parts::sprite(this, icon, {x, 118}, 0.5f);
    text(std::to_string(amount), {x + 12, 118});
    x += 68;
  }
  text(LocalizedString("怪物掉落:", "MonsterDetailView ---- 怪物掉落"), {30, 92});
  auto* drops =
      LabelTTFAutoResize::create(LocalDataManage::SharedIntance()->GetPropertyDescribe(id, "Monster"),
                                 {280, 0}, Align::Left, "HYb1gj", 12);
  drops->setColor(colors::black);
  drops->setAnchorPoint(0, 1);
  drops->setPosition(30, 84);
  addChild(drops);
  auto* warning = parts::text(
      this,
      LocalizedString("与怪物等级差较大时,将不会获得任何奖励.", "MonsterDetailView ---- 怪物等级差提示"),
      {170, 32}, 11);
  warning->setColor(colors::red);
  return true;
}
