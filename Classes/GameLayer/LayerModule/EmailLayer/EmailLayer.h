#pragma once

#include "GameLayer/GeneralLayer/TabWindow.h"
#include "engine/text/Label.h"

/// The mail: messages of the system, letters, and writing one.
class EmailLayer : public TabWindow {
 public:
  /// The open window, or null.
  static EmailLayer* getInstance();

  ENG_CREATE(EmailLayer)
  bool init() override;

  /// Begins an answer to a letter with this subject.
  void writeMail(int receiver, const std::string& subject);

 private:
  enum Tab { MessagesTab, LettersTab, WritingTab };
  /// "12/200": how full the mailbox is.
  void InitMailNums();

  eng::Ref<eng::Label> counter_;
};
