#include "GameLayer/LayerModule/ExpeditionLayer/MonsterList.h"

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameLayer/GeneralLayer/HeadedList.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpTargetLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/MonsterDetailLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/Targets.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "LocalizedString.h"

using namespace eng;

static void choose(int monster) {
  ExpeditionLayer::Instance()->setMonster(monster);
  ExpTargetLayer::Instance()->close();
  GuideRegister::sharedInstance()->checkStartStep();
}

static Node* createRow(const ArmyDataClass& monster) {
  constexpr int kFirstMonster = 14001;  // of the tutorial
  const int id = monster.GetArmyID();
  ListRow* row = ListRow::create();
  parts::sprite(row, "tab1_image_bg.png", {30, 20}, 0.7f);
  Sprite* picture = GetSpriteById(id);
  picture->setPosition(30, 20);
  picture->setScale(0.6f);
  row->addChild(picture);
  row->addText(std::to_string(monster.GetArmyLevel()), 70);
  row->addText(TargetName(id), 152);
  row->addText(ConvertSecondToTime(TimeToMonster(id).seconds), 239);
  MenuItem* select =
      row->addButton(LocalizedString("选择", "已出征按钮标题"), 362, call(row, [id] { choose(id); }));
  row->addButton(LocalizedString("详情", "已出征按钮标题"), 299,
                 call(row, [id] { MonsterDetailLayer::createWithMonster(id)->open(89, 70); }));
  if (id == kFirstMonster) GuideRegister::sharedInstance()->offer(GuideStep::ChooseTarget, select);
  return row;
}

Node* CreateMonsterList(int type) {
  HeadedList* list = HeadedList::create({{"等级", "目标野怪－等级", 87},
                                         {"名称", "目标野怪－名称", 169},
                                         {"路程时间", "目标野怪－路程时间", 256},
                                         {"操作", "目标野怪－操作", 349}});
  std::vector<const ArmyDataClass*> monsters;
  localData<LocalMilitaryData>()->GetArmyListFromType(type, monsters);
  std::vector<Node*> rows;
  for (const ArmyDataClass* monster : monsters) rows.push_back(createRow(*monster));
  list->setRows(rows);
  return list;
}
