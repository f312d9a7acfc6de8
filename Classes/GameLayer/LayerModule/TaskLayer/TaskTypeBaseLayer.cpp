#include "GameLayer/LayerModule/TaskLayer/TaskTypeBaseLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "GameClass/SubModule/QuestModule/QuestNetModule.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/TaskLayer/TaskDescription.h"

using namespace eng;

static QuestManager* quests() {
  return playerData<QuestManager>();
}

bool TaskTypeBaseLayer::init(QuestKind kind) {
  if (!Layer::init()) return false;
  kind_ = kind;
  if (kind == QuestKind::Event) netModule<QuestNetModule>()->GetEventList();  // one may have begun
  parts::panel(this, {300, 156}, {230, 190});
  list_ = ScrollView::create(Size{170, 221});
  list_->setPosition(15, 29);
  addChild(list_);
  running_ = LabelTTFAutoResize::create("", {150, 0}, Align::Left, "HYb1gj", 12);
  running_->setColor(colors::black);
  running_->setAnchorPoint(parts::kLeft);
  running_->setPosition(190, 40);
  addChild(running_);
  Menu* menu = Menu::create();
  addChild(menu);
  button_ =
      parts::button(menu, "btn_green", {380, 40}, call(this, &TaskTypeBaseLayer::bottomBtnCallBack), "");

  follow(this, &TaskTypeBaseLayer::readLines, &TaskTypeBaseLayer::showLines);
  follow(this, &TaskTypeBaseLayer::finishButtonStateShow);
  follow(this, &TaskTypeBaseLayer::updateTime);
  return true;
}

void TaskTypeBaseLayer::onEnter() {
  Layer::onEnter();
  GuideRegister::sharedInstance()->offer(GuideStep::ClaimQuest, button_);
}

// The list

std::vector<TaskTypeBaseLayer::Line> TaskTypeBaseLayer::readLines() const {
  std::vector<Line> lines;
  switch (kind_) {
    case QuestKind::Event:
      for (const PlayerEventQuest& quest : quests()->GetEventQuest()) {
        const bool isReady = !quest.claimed && quests()->IsEventQuestPrizeCanClaim(quest.id);
        const bool isOpen = quest.claimed || quests()->IsEventQuestRunning(quest.id);
        lines.push_back({quest.id, isReady  ? "Dq_State_Done.png"
                                   : isOpen ? "Dq_State_Doing.png"
                                            : "Dq_State_Undo.png"});
      }
      break;
    case QuestKind::Growth:  // what can be claimed comes first
      for (const PlayerQuest& quest : quests()->GetQuest()) {
        const bool isFinished = quest.status == QuestFinished;
        lines.insert(isFinished ? lines.begin() : lines.end(),
                     {quest.id, isFinished ? "Dq_State_Done.png" : "Dq_State_Doing.png"});
      }
      break;
    case QuestKind::Monarch:
      static const char* signs[] = {"Dq_State_Undo.png", "Dq_State_CanDo.png", "Dq_State_Doing.png",
                                    "Dq_State_CDing.png"};
      for (const PlayerMonarchQuest& quest : quests()->GetMonarchQuest())
        lines.push_back({quest.id, signs[quest.status]});
  }
  std::erase_if(lines, [this](const Line& line) { return !TaskDescription::textsOf(kind_, line.id); });
  return lines;
}

void TaskTypeBaseLayer::showLines(const std::vector<Line>& lines) {
  std::vector<Node*> cells;
  cells_.clear();
  for (const Line& line : lines) cells.push_back(createTaskCellLayer(line));
  SetListCells(list_, cells);
  const bool isThere = std::ranges::count(lines, chosen_, &Line::id) > 0;
  choose(isThere ? chosen_ : lines.empty() ? 0 : lines.front().id);
}

Node* TaskTypeBaseLayer::createTaskCellLayer(const Line& line) {
  constexpr Size kSize{170, 28};
  Node* cell = Node::create();
  cell->setContentSize(kSize);
  MenuItemButton* button =
      MenuItemButton::itemFromFrame("dq_normal.png", "dq_selected.png", "dq_selected.png",
                                    call(this, [this](Node* pressed) { choose(pressed->getTag()); }));
  button->setTag(line.id);
  button->setScale(0.9f, 0.7f);
  button->setPosition(kSize.width / 2, kSize.height / 2);
  cells_.push_back(button);
  cell->addChild(Menu::create(std::vector<MenuItem*>{button}));
  const Dictionary* texts = TaskDescription::textsOf(kind_, line.id);
  parts::text(cell, texts->text(kind_ == QuestKind::Monarch ? "Name" : "ShortName"), {30, kSize.height / 2},
              14, parts::kLeft);
  parts::sprite(cell, line.sign, {14, kSize.height / 2}, 0.8f);
  return cell;
}

void TaskTypeBaseLayer::choose(int id) {
  for (MenuItemButton* cell : cells_) cell->setEnabled(cell->getTag() != id);
  if (id != std::exchange(chosen_, id)) {
    if (description_) description_->removeFromParent();
    description_ = id ? TaskDescription::create(kind_, id) : nullptr;
    if (description_) {
      description_->setPosition(185, 65);
      addChild(description_);
    }
  }
  finishButtonStateShow();
}

// What can be done

void TaskTypeBaseLayer::finishButtonStateShow() {
  const char* title = LocalizedString("领取", "描述领取");
  bool enabled = false;
  button_->setVisible(chosen_ != 0);
  if (kind_ == QuestKind::Event) {
    const PlayerEventQuest* quest = quests()->GetEventQuest(chosen_);
    if (quest && quest->claimed) title = LocalizedString("已领取", "已领取");
    enabled = quest && !quest->claimed && quests()->IsEventQuestPrizeCanClaim(chosen_);
  } else if (kind_ == QuestKind::Growth) {
    enabled = quests()->IsQuestFinish(chosen_);
  } else if (quests()->GetMonarchQuest(chosen_, MonarchRunning)) {
    title = LocalizedString("加速", "描述加速状态");
    enabled = true;
  } else if (quests()->GetMonarchQuest(chosen_, MonarchCooling)) {
    title = LocalizedString("冷却中", "描述冷却状态");
  } else {
    title = LocalizedString("执行", "描述执行状态");
    enabled = quests()->GetMonarchQuest(chosen_, MonarchReady) && quests()->IsMonarchQuestCanDo(chosen_);
  }
  button_->setTitleString(title);
  button_->setEnabled(enabled);
}

void TaskTypeBaseLayer::bottomBtnCallBack() {
  playWAV("Sound/btn_click.wav");
  switch (kind_) {
    case QuestKind::Event:
      return quests()->ClaimEventQuestPrize(chosen_);
    case QuestKind::Growth:
      quests()->ClaimQuestPrize(chosen_);
      return GuideRegister::sharedInstance()->checkStartStep();
    case QuestKind::Monarch:
      return Quest_Vrel_Implement();
  }
}

void TaskTypeBaseLayer::Quest_Vrel_Implement() {
  if (quests()->GetMonarchQuest(chosen_, MonarchRunning)) return Quest_Vrel_StateSpeed();
  const MonarchQuest* row =
      LocalDataManage::SharedIntance()->GetMonarchQuestManager()->GetMonarchQuest(chosen_);
  if (row && row->actionCost > lordValue(Property::ActionPoints)) return OpenQuickShop(Item::kActionPotions);
  if (!quests()->DoMonarchQuest(chosen_)) tell("君主任务领取失败--条件未达到");
}

void TaskTypeBaseLayer::Quest_Vrel_StateSpeed() {
  const int price = 3 * GetSpeedUpTimeToMoney(0, quests()->GetMonarchQuestTime(chosen_));
  if (cityValue(Property::Diamonds) < price)
    return AlertTell(LocalizedFormat("钻石不足，加速任务需要%d钻石", "提示", {price}));
  const auto speedUp = [] {
    quests()->SpeedupMonarchQuest(quests()->GetCurrentRunMonarchQuest(), 0, Property::Diamonds);
  };
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      LocalizedFormat("是否花费%d钻石立即完成？", "提示", {price}), kAlertAsks, call(this, speedUp));
}

void TaskTypeBaseLayer::updateTime() {
  const int id = kind_ == QuestKind::Monarch ? quests()->GetCurrentRunMonarchQuest() : 0;
  const Dictionary* texts = quests()->GetMonarchQuestDic(id);
  running_->setVisible(texts != nullptr);
  if (texts)
    running_->setString(LocalizedString("当前正在：", "当前正在") + texts->text("Name") + "\n" +
                        LocalizedString("剩余时间:", "剩余时间") +
                        ConvertSecondToTime(quests()->GetMonarchQuestTime(id)));
}
