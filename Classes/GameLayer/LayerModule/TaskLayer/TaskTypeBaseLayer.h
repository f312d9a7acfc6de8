#pragma once

#include "GameLayer/GeneralLayer/MenuItemButton.h"
#include "engine/scene/Layer.h"
#include "engine/text/Label.h"
#include "engine/ui/ScrollView.h"

enum class QuestKind { Event, Growth, Monarch };

/// A page of the quest window: the quests of one kind, what the chosen one is about, and the button to claim,
/// start or speed it up.
class TaskTypeBaseLayer : public eng::Layer {
 public:
  static TaskTypeBaseLayer* createWithQuestType(QuestKind kind) {
    return eng::create<TaskTypeBaseLayer>(kind);
  }
  bool init(QuestKind kind);
  void onEnter() override;

 private:
  struct Line {
    int id = 0;
    const char* sign = nullptr;  ///< the frame that shows the quest's state
    bool operator==(const Line&) const = default;
  };
  std::vector<Line> readLines() const;
  eng::Node* createTaskCellLayer(const Line& line);
  void showLines(const std::vector<Line>& lines);
  void choose(int id);

  void finishButtonStateShow();
  void bottomBtnCallBack();
  void Quest_Vrel_Implement();
  void Quest_Vrel_StateSpeed();
  void updateTime();

  QuestKind kind_ = QuestKind::Growth;
  int chosen_ = 0;  ///< its id; 0 without any
  eng::Ref<eng::ScrollView> list_;
  std::vector<eng::Ref<MenuItemButton>> cells_;
  eng::Ref<eng::Node> description_;
  eng::Ref<MenuItemButton> button_;
  eng::Ref<eng::Label> running_;  ///< the lord's quest and its time
};
