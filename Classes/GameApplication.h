#pragma once

#include <string>

#include "engine/Application.h"

/// What the engine starts, sends to the background and calls back.
class GameApplication : public eng::ApplicationDelegate {
 public:
  /// `resourceFolder` is where the packed resources and the configuration lie.
  explicit GameApplication(std::string resourceFolder = "./") : resourceFolder_(std::move(resourceFolder)) {}
  /// Ends the game with all its managers.
  ~GameApplication() override;

  bool applicationDidFinishLaunching() override;
  /// Silence; what the player sees of the city is kept.
  void applicationDidEnterBackground() override;
  void applicationWillEnterForeground() override;

  /// Logs the textures that are held.
  static void memoryTest();
  /// Looks up every text of the game.
  static void stringTest();

 private:
  std::string resourceFolder_;
};
