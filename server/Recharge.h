#pragma once

#include <string>

namespace server {

class GameServer;

/// What a store sells. The amount that players get is the tables' base amount and the bonus.
struct Offer {
  enum Kind { DiamondsForGold, MoneyForDiamonds, DiamondsForMagicka };

  int id = 0;
  int kind = MoneyForDiamonds;
  float price = 0;
  float bonus = 0;

  float amount() const;
};

/// What a store tells of a sale, more than once if need be.
struct Payment {
  int player = 0, offer = 0;
  std::string number;  ///< its own, by which it is credited once; a text of up to 64 bytes
};

/// Credits what was paid, and tells the player. False when there is no such player, offer or number.
bool creditPayment(GameServer& game, const Payment& payment);

extern const struct Feature kRecharge;

}  // namespace server
