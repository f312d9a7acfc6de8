#include "server/Recharge.h"

#include <algorithm>

#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MoreMoneyData/LocalMoreMoneyDataManage.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

float Offer::amount() const {
  return localData<LocalMoreMoneyDataManage>()->GetRechargeToAmount(id) + bonus;
}

bool creditPayment(GameServer& game, const Payment& payment) {
  Player* player = game.world().player(payment.player);
  const std::string& number = payment.number;
  if (!player || number.empty() || number.size() > 64 || !isText(number)) return false;
  for (const auto& [id, buyer] : game.world().players)
    if (buyer.payments.contains(number)) return id == payment.player;
  const auto sold = [&](const Offer& offer) {
    return offer.id == payment.offer && offer.kind == Offer::MoneyForDiamonds;
  };
  const auto offer = std::ranges::find_if(game.world().offers, sold);
  if (offer == game.world().offers.end()) {
    game.push(player->id, 0x1017, 6, u8(0), u8(1));
    return false;
  }
  const int amount = static_cast<int>(offer->amount());
  give(*player, Property::Diamonds, amount);
  player->diamondsBought += amount;
  player->payments.insert(number);
  game.push(player->id, 0x1017, 6, u8(1), i32(offer->id), i32(amount));
  return true;
}

static void listOffers(const Call& call) {
  List<u16, std::tuple<i32, u8, f32, f32>> offers;
  for (const Offer& offer : call.world.offers)
    offers.emplace_back(offer.id, u8(offer.kind), offer.price, offer.amount());
  call.answer(u8(1), offers);
}

const Feature kRecharge = {
    .commands = {{0x1017, 1, with(listOffers)}},
};

}  // namespace server
