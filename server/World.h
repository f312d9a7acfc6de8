#pragma once

#include <ctime>
#include <functional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "server/Player.h"
#include "server/Recharge.h"

namespace server {

/// A game server in the list that players choose from.
struct ListedServer {
  enum Status { Smooth, Busy, Crowded, Maintenance };
  int id = 1;
  std::string name;
  int status = Smooth;
  bool isNew = false;  ///< recommended
};

/// Of an event; see docs/protocol.md.
struct Announcement {
  std::string title, text;
  std::string start = "0000-00-00 00:00:00", end = start;  ///< no time limit
};

/// What the web host answers; see docs/protocol.md.
struct WebAnswers {
  std::string checkVersion = "0";
  std::string ads = "0_0";
  /// The first one is this server, all others lead to it too.
  std::vector<ListedServer> servers;
  std::vector<Announcement> announcements;

  bool isInMaintenance() const { return !servers.empty() && servers[0].status == ListedServer::Maintenance; }
};

/// What those whom the server plays say to people.
struct Sentences {
  std::vector<std::string> greetings;  ///< to the world, after a login
  std::vector<std::string> answers;    ///< to a private chat line
  std::vector<std::string> letters;    ///< answers to a letter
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
  /// As the start file describes a new player; null when the server is full, or the account or id taken.
  Player* addPlayer(const Account& account, int id);
  Player* addPlayer(const Account& account) { return addPlayer(account, nextID()); }
  int nextID() const;
  using Cell = std::pair<int, int>;
  /// A random cell of the world map where nobody lives, or one not much farther away than the radius.
  Cell freeCell(Cell middle = {kMapSize / 2, kMapSize / 2}, int radius = kMapSize / 2) const;

  bool isFree(Cell cell) const;
  /// Among the inhabitants around the middle.
  Cell cellForNewcomer() const { return freeCell({kMapSize / 2, kMapSize / 2}, 4); }

  /// Lets everything happen that is due by now, in the order of its time.
  void letHappen(GameServer& game);

  /// The time in the game, which tests can turn on. While something happens, the moment for which it was due.
  time_t now() const;
  /// Has the time go on by the computer's clock; from the world's last moment where that was set back since.
  void resume();

  ById<Player> players;
  Player newPlayer;
  ById<Alliance> alliances;
  int lastAlliance = 0;  ///< the highest id that there ever was: who knows a dissolved one finds no other
  std::vector<Offer> offers;
  ById<int> dailyPrizes;  ///< of the draw, with their counts; there is none without them
  Sentences sentences;
  WebAnswers web;
  time_t skipped = 0;

 private:
  Player* findPlayer(const std::function<bool(const Player&)>& fits);

  time_t moment_ = 0;
  std::vector<int> touched_;  ///< players for whom something else may be due next than `queue_` says
  std::set<std::pair<time_t, int>> queue_;
};

/// "2014-03-05 08:07:06"
std::string timeText(time_t time);

}  // namespace server
