#include "GameLayer/GeneralLayer/TurningCard.h"

#include "engine/action/Action.h"

using namespace eng;

void TurningCard::turn() {
  turned_ = !turned_;
  front_->setVisible(!turned_);
  back_->setVisible(turned_);
  stopAllActions();
  runAction(scaleTo(0.1f, turned_ ? -1 : 1, 1));
}
