#pragma once

#include "GameLayer/LayerModule/TaskLayer/TaskTypeBaseLayer.h"
#include "engine/base/Dictionary.h"

/// What a quest is about, how far it is and what it brings.
class TaskDescription : public eng::Node {
 public:
  static constexpr eng::Size kSize{230, 180};

  static TaskDescription* create(QuestKind kind, int id) { return eng::create<TaskDescription>(kind, id); }
  bool init(QuestKind kind, int id);

  /// Null where the quest has no texts: it isn't shown then.
  static eng::Dictionary* textsOf(QuestKind kind, int id);

 private:
  std::string progressText() const;

  int id_ = 0;
};
