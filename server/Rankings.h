#pragma once

#include <ctime>
#include <string>
#include <vector>

namespace server {

class World;

/// The boards on which players and alliances are ranked. Each stays as it was reckoned for a minute.
class Rankings {
 public:
  static constexpr int kBoards = 6;

  /// What the web host answers for a page, counted from 1; the player hears his own rank too.
  std::string page(const World& world, int board, int page, int player);

 private:
  struct Entry {
    int id;
    std::string row;  // as the page has it: ten thousand of them are small so
  };
  struct Board {
    time_t reckoned = 0;
    std::vector<Entry> entries;
  };
  Board boards_[kBoards];
};

}  // namespace server
