#pragma once

#include <chrono>
#include <map>
#include <string>

#include "SingleInstance.h"

/// Effects and music, as far as the player's settings allow them.
class CSoundSystem {
 public:
  static CSoundSystem* SharedIntance() { return SingleInstance<CSoundSystem>::get(); }
  static void DestoryIntance() { SingleInstance<CSoundSystem>::destroy(); }

  void InitModule() { PreLoadEffect(); }
  void PreLoadEffect();

  /// The effect's id, 0 when effects are off. What happens several times in one moment, such as mails that
  /// come after the computer's sleep, is heard once: the others are 0 too.
  unsigned PlayWav(const std::string& file, bool loop);
  void StopWav(unsigned effectID);
  void PlayBgMusic(const std::string& file, bool loop);
  void StopBgMusic();

 private:
  std::map<std::string, std::chrono::steady_clock::time_point> begun_;  ///< the effects, by their files
};
