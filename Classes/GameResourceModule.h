#pragma once

#include <string>

#include "SingleInstance.h"
#include "engine/base/Object.h"

/// Loads the sprite atlases: some at the start, the others after each login. They take 16 bits a pixel.
class GameResourceModule : public eng::Object {
 public:
  static GameResourceModule* SharedIntance() { return SingleInstance<GameResourceModule>::get(); }
  static void DestoryIntance() { SingleInstance<GameResourceModule>::destroy(); }

  void InitModule();
  /// Then the login control asks for the player's data.
  void InitAfterLogin();
  /// Has their pictures decoded while the player is still at the login screen.
  void prepareAfterLogin();

  void AddImageResource(const std::string& plist);
  void RemoveImageResource(const std::string& plist);

  /// Loads an atlas without holding up the frames; the loading screen shows how far they are. After the third
  /// the login control asks for the player's data.
  void loadResourceSetProgress(const char* plist);
  void resetLoadProgress() { loadProgress_ = 0; }

 private:
  void setLoadingProgress();

  int loadProgress_ = 0;
};
