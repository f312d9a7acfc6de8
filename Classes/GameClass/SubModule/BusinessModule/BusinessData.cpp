#include "GameClass/SubModule/BusinessModule/BusinessData.h"

#include <utility>

#include "engine/base/Text.h"

void BusinessData::AddNewBusinessInfo(BusinessInfo trip) {
  trip_ = std::move(trip);
  trip_->name = eng::cutUtf8(trip_->name, 25);
  underWay_ = true;
}

void BusinessData::updateModule(float) {
  if (underWay_ && --trip_->secondsLeft < 1) underWay_ = false;
}

void BusinessData::clearData() {
  trip_.reset();
  underWay_ = false;
}
