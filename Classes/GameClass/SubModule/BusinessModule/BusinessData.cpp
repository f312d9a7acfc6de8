#include "GameClass/SubModule/BusinessModule/BusinessData.h"

#include <utility>

#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "engine/base/Text.h"

void BusinessData::AddNewBusinessInfo(BusinessInfo trip) {
  trip_ = std::move(trip);
  trip_->name = eng::cutUtf8(trip_->name, 25);
  underWay_ = true;
}

void BusinessData::updateModule(float) {
  if (underWay_ && --trip_->secondsLeft < 1) BusinessIncome(CalcucateMoney(BusinessUsual));
}

int BusinessData::CalcucateTime() const {
  auto* players = playerData<GamePlayerInfoManage>();
  int seconds = 0;
  if (!trip_ || !players->GetOwnInfo()) return seconds;
  for (const int player : trip_->targets)
    if (players->IsKnown(player)) seconds += TwoCityCostTime(player);
  return seconds;
}

void BusinessData::clearData() {
  trip_.reset();
  underWay_ = false;
}
