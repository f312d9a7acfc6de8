#pragma once

#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameLayer/GeneralLayer/PagedLayer.h"

/// The mails of a mailbox by pages, the newest first. More are fetched when the player comes to them.
class MessageScrollLayer : public PagedLayer {
 public:
  /// `open` gets the id of the mail that the player touches.
  static MessageScrollLayer* create(MailType type, eng::Callback<int> open) {
    return eng::create<MessageScrollLayer>(type, std::move(open));
  }
  bool init(MailType type, eng::Callback<int> open);

  /// Turns to its page.
  void showMail(int index);

 protected:
  eng::Node* makeCell(int index) override;
  bool hasThings(int first, int count) override;

 private:
  void show(const PlayerMailData::Mailbox& mailbox);
  void pressBTNdeleteAll();

  MailType type_{};
  eng::Callback<int> open_;
  eng::Ref<eng::MenuItem> deleteAll_;
  eng::Ref<eng::Node> pageLabel_, empty_;
};
