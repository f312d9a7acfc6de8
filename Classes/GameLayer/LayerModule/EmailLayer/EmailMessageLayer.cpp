#include "GameLayer/LayerModule/EmailLayer/EmailMessageLayer.h"

#include "GameLayer/LayerModule/EmailLayer/EmailMessageDetail.h"

using namespace eng;

bool EmailMessageLayer::init(MailType type) {
  list_ = MessageScrollLayer::create(type, call(this, &EmailMessageLayer::showMail));
  show(list_);
  return true;
}

void EmailMessageLayer::showMail(int id) {
  show(EmailMessageDetail::create(id, call(this, &EmailMessageLayer::showMail),
                                  call(this, &EmailMessageLayer::showList)));
}

void EmailMessageLayer::showList(int index) {
  show(list_);
  list_->showMail(index);
}

void EmailMessageLayer::show(Node* page) {
  if (shown_) shown_->removeFromParent(false);  // the list comes back
  shown_ = page;
  addChild(page);
}
