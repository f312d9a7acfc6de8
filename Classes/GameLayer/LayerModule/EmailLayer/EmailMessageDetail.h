#pragma once

#include <string>

#include "GameClass/SubModule/MailModule/CMail.h"
#include "engine/base/Callback.h"
#include "engine/scene/Node.h"
#include "engine/ui/Menu.h"

/// One mail in full, with what can be done about it. Once it is deleted its text stays, and the arrows lead
/// on.
class EmailMessageDetail : public eng::Node {
 public:
  /// `open` gets the id of the next mail to be shown, `back` the place of this one in the list.
  static EmailMessageDetail* create(int id, eng::Callback<int> open, eng::Callback<int> back) {
    return eng::create<EmailMessageDetail>(id, std::move(open), std::move(back));
  }
  bool init(int id, eng::Callback<int> open, eng::Callback<int> back);

 private:
  struct Shown {
    CMail mail;
    bool exists;
    bool operator==(const Shown&) const = default;
  };
  Shown read() const;
  void setCMail(const Shown& shown);
  void addText();
  void addAction();
  eng::MenuItem* addButton(const char* title, eng::Vec2 place, eng::Callback<> press);

  // By their places among all mails of the kind, the newest first.
  int getForwardMes() const;
  int getNextMes() const;
  void setUpDownMesState();
  void turnTo(int index);

  void writeBack();
  void claimAttachment();
  void answerFriend(bool accept);
  void askForSupport();
  void Email_AppealToAlliance();

  CMail mail_;
  eng::Callback<int> open_, back_;
  int awaited_ = -1;  // the place of a mail that is to be shown as soon as it is here
  eng::Ref<eng::Node> view_;
  eng::Ref<eng::Menu> menu_;
  eng::Ref<eng::MenuItem> forward_, next_;
};
