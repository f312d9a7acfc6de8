#include "GameLayer/LayerModule/TaskLayer/TaskLayer.h"

#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/TaskLayer/TaskTypeBaseLayer.h"
#include "LocalizedString.h"

bool TaskLayer::init() {
  if (!TabWindow::init(LocalizedString("任务", "标题"))) return false;
  getFrame()->leaveRoomForTabs();
  const auto page = [](QuestKind kind) {
    return [kind]() -> eng::Node* { return TaskTypeBaseLayer::createWithQuestType(kind); };
  };
  addTabs({{LocalizedString("活动任务", "按钮标题"), page(QuestKind::Event)},
           {LocalizedString("成长任务", "按钮标题"), page(QuestKind::Growth)},
           {LocalizedString("君主任务", "按钮标题"), page(QuestKind::Monarch)}},
          {21, 250}, {0, -5}, int(QuestKind::Growth));
  GuideRegister::sharedInstance()->addNode(GuideStep::CloseQuests, getMenu()->getChildren().front());
  GuideRegister::sharedInstance()->startStep(GuideStep::CloseQuests);
  return true;
}

void TaskLayer::close() {
  TabWindow::close();
  GuideRegister::sharedInstance()->checkStartStep();
}
