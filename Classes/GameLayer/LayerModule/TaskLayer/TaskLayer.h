#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"

/// The quests: a tab for those of events, of growth and of the lord.
class TaskLayer : public TabWindow {
 public:
  ENG_CREATE(TaskLayer)
  bool init() override;
  void close() override;
};
