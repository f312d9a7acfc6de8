#pragma once

#include "GameApplication.h"
#include "tests/tour/Tour.h"

class ServerProgram;

/// The game itself, from its first screen on, with a stand-in server of its own and an empty writable folder.
/// A chain of what a player does runs in one window size, a `GameLook` in all of them. docs/design.md has an
/// example of both. `order("world", R"({"newPlayer": {"lord": {"5301": 15}}})")` before `enterCity` gives the
/// new player what a stop needs.
class GameTour : public Tour {
 protected:
  GameTour();
  ~GameTour() override;
  void SetUp() override;
  void TearDown() override;
  eng::ApplicationDelegate& game() override { return *game_; }
  /// Presses start and waits for the city; a new player makes his role on the way.
  void enterCity();
  void createRole(const std::string& name);
  /// Until the answer to the last request is here; taps reach nothing before.
  void waitUntilFree();
  /// The frames go faster than the server: after a longer time the answer is here that the player waits for.
  void run(float seconds) override;
  /// Ends the game and starts it again, as a player does.
  void restart();

  /// Turns all clocks on: the server's, the game's and its countdowns. The connection stays.
  void skip(int seconds);

  /// Gives the server one of the orders that server/README.md lists, such as "skip?seconds=60".
  std::string order(const std::string& what, const std::string& text = {});
  /// Fields for another player's record: he is at war with player 1000100 and has an army on its way to him.
  static std::string attack(int type, int seconds, int soldiers);
  /// What the web host serves beside its pages, such as "update_package/Update1.1.zip", lies here.
  std::string webFolder() const { return folder_.path() + "web/"; }

  /// Set in a fixture's constructor: the server's inhabitants are there. Without them nobody disturbs a test.
  bool inhabited_ = false;
  /// The same: the tutorial leads new players. The others are past it, and no window opens by itself.
  bool newcomer_ = false;
  /// The same: the windows that open by themselves after a login, the announcements and the draw, stay open.
  bool welcomed_ = false;

 private:
  int lastName_ = 0;
  bool hasSeenCity_ = false;  ///< since the game's start
  std::unique_ptr<ServerProgram> server_;
  std::unique_ptr<GameApplication> game_;
};

/// How a screen looks, in every window size.
class GameLook : public GameTour {};
