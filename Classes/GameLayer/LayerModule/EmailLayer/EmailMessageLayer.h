#pragma once

#include "GameClass/SubModule/MailModule/CMail.h"
#include "GameLayer/LayerModule/EmailLayer/MessageScrollLayer.h"

/// One mailbox: its list, or the mail that the player has opened.
class EmailMessageLayer : public eng::Node {
 public:
  static EmailMessageLayer* create(MailType type) { return eng::create<EmailMessageLayer>(type); }
  bool init(MailType type);

 private:
  void showMail(int id);
  /// On the page with the mail at this index.
  void showList(int index);
  void show(eng::Node* page);

  eng::Ref<MessageScrollLayer> list_;
  eng::Ref<eng::Node> shown_;
};
