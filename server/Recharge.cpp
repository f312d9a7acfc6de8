#include "server/Recharge.h"

#include <algorithm>

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MoreMoneyData/LocalMoreMoneyDataManage.h"
#include "server/Ledger.h"
#include "server/Feature.h"

namespace server {

float Offer::amount() const {
  return localData<LocalMoreMoneyDataManage>()->GetRechargeToAmount(id) + bonus;
}

bool creditOffer(GameServer& game, int id, int offerID) {
  Player* player = game.world().player(id);
  if (!player) return false;
  const auto& offers = game.world().offers;
  const auto offer =
      std::find_if(offers.begin(), offers.end(), [&](const Offer& offer) { return offer.id == offerID; });
  if (offer == offers.end()) {
    game.push(id, 0x1017, 6, u8(0), u8(1));
    return false;
  }
  const int amount = static_cast<int>(offer->amount());
  give(*player, Property::Diamonds, amount);
  player->diamondsBought += amount;
  game.push(id, 0x1017, 6, u8(1), i32(offerID), i32(amount));
  return true;
}

const Feature kRecharge = {
};

}  // namespace server
