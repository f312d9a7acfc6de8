#pragma once

#include <string>

#include "SingleInstance.h"

/// Effects and music, as far as the player's settings allow them.
class CSoundSystem {
 public:
  static CSoundSystem* SharedIntance() { return SingleInstance<CSoundSystem>::get(); }
  static void DestoryIntance() { SingleInstance<CSoundSystem>::destroy(); }

  void InitModule() { PreLoadEffect(); }
  void PreLoadEffect();

  /// The effect's id, 0 when effects are off.
  unsigned PlayWav(const std::string& file, bool loop);
  void StopWav(unsigned effectID);
  void PlayBgMusic(const std::string& file, bool loop);
  void StopBgMusic();
};
