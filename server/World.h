#pragma once

#include <ctime>
#include <string>
#include <utility>
#include <vector>

#include "server/Player.h"

namespace server {

/// What a store sells. The amount that players get is the tables' base amount and the bonus.
struct Offer {
  int id = 0;
  int kind = 1;  ///< 1 money for diamonds, 0 diamonds for gold, 2 diamonds for magicka
  float price = 0;
  float bonus = 0;

  float amount() const;
};

/// What the web host answers; see docs/protocol.md.
struct WebAnswers {
  std::string checkVersion = "0";
  std::string ads = "0_0";
  std::string serverName = "Local";
  int serverStatus = 0;  ///< 3: maintenance, nobody may log in
};

/// All that the server knows. It starts from a text file (`server/world/start.json`, whose names are those of
/// the members here) and can be written back to one.
class World {
 public:
  static constexpr int kFirstPlayer = 1000001;
  static constexpr size_t kMostPlayers = 10000;
  static constexpr int kMapSize = 300;

  /// Throws what is wrong with the text.
  static World read(const std::string& text);
  /// Takes over what the text has; the rest stays. Throws what is wrong with it.
  void change(const std::string& text);
  std::string write() const;

  /// As of now; null when there is none.
  Player* player(int id);
  Player* playerNamed(const std::string& name);
  Player* playerWith(int accountType, const std::string& name);
  /// As the start file describes a new player; null when the server is full.
  Player* addPlayer(const Account& account);
  /// Null when it isn't sold.
  const Offer* offer(int id) const;
  /// A random cell of the world map where nobody lives.
  std::pair<int, int> freeCell() const;

  /// The time in the game, which tests can turn on.
  time_t now() const { return time(nullptr) + skipped; }

  ById<Player> players;
  Player newPlayer;
  std::vector<Offer> offers;
  WebAnswers web;
  time_t skipped = 0;
};

/// "2014-03-05 08:07:06"
std::string timeText(time_t time);

}  // namespace server
