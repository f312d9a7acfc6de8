#pragma once

#include "GameClass/SubModule/MailModule/CMail.h"
#include "engine/base/Callback.h"
#include "engine/scene/Node.h"

/// A mail in the list: its title and time, and a button that deletes it.
class EmailSingleMessage : public eng::Node {
 public:
  static constexpr eng::Size kSize{385, 32};

  /// `open` gets the mail's id.
  static EmailSingleMessage* create(const CMail& mail, eng::Callback<int> open) {
    return eng::create<EmailSingleMessage>(mail, std::move(open));
  }
  bool init(const CMail& mail, eng::Callback<int> open);

 private:
  void pressBTN();

  int id_ = 0;
  bool hasGift_ = false;
};
