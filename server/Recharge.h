#pragma once

namespace server {

class GameServer;

/// What a store sells. The amount that players get is the tables' base amount and the bonus.
struct Offer {
  int id = 0;
  int kind = 1;  ///< 1 money for diamonds, 0 diamonds for gold, 2 diamonds for magicka
  float price = 0;
  float bonus = 0;

  float amount() const;
};

/// Credits what a store has sold, and tells the player. False when there is no such player or offer.
bool creditOffer(GameServer& game, int player, int offer);

extern const struct Feature kRecharge;

}  // namespace server
