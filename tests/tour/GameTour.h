#pragma once

#include "GameApplication.h"
#include "tests/tour/Tour.h"

class ServerProgram;

/// The game itself, from its first screen on, with a stand-in server of its own and an empty writable folder.
/// A stop is
///
///     TEST_P(GameTour, Shop) {
///       enterCity();
///       tap(named("m_pButtonShop"));
///       EXPECT_TRUE(showing("Diamonds", 5));
///       picture("shop");  // build folder, tour/shop_960x640.png
///     }
class GameTour : public Tour {
 protected:
  GameTour();
  ~GameTour() override;
  void SetUp() override;
  void TearDown() override;
  eng::ApplicationDelegate& game() override { return *game_; }
  /// Presses start and waits for the city.
  void enterCity();
  /// Ends the game and starts it again, as a player does.
  void restart();

  /// Gives the server one of the orders that server/README.md lists, such as "skip?seconds=60".
  std::string order(const std::string& what, const std::string& text = {});
  /// What the web host serves beside its pages, such as "update_package/Update1.1.zip", lies here.
  std::string webFolder() const { return folder_.path() + "web/"; }

 private:
  std::unique_ptr<ServerProgram> server_;
  std::unique_ptr<GameApplication> game_;
};
