/*
 * Plays short effects on mixer channels and one piece of music beside them. The functions at the
 * end pass each call to a single Player, which opens the device when the first of them is called.
 * If that fails, works_ stays false and later requests do nothing. Effects are decoded once and
 * kept, while music is read from musicContent_ as it plays.
 */
#include "engine/sound/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <map>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace eng::sound {

namespace {

constexpr int kMostAtOnce = 32;

class Player {
 public:
  Player() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) != 0) {
      log("No sound: %s", SDL_GetError());
      return;
    }
    Mix_Init(MIX_INIT_MP3);
    Mix_AllocateChannels(kMostAtOnce);
    works_ = true;
  }

  /// Null for what can't be played; that is logged once.
  Mix_Chunk* effect(const std::string& file) {
    if (!works_) return nullptr;
    // The null goes in before loading, so a file that fails is remembered and neither read nor
    // logged again.
    const auto [it, isNew] = effects_.try_emplace(file, nullptr);
    if (isNew) {
      std::string content;
      // The chunk holds decoded samples, so content may end with this block.
      if (SDL_RWops* data = open(file, content)) it->second = Mix_LoadWAV_RW(data, 1);
      if (!it->second) log("Can't play %s", file.c_str());
    }
    return it->second;
  }

  int play(const std::string& file, bool loop) {
    // A short sound that nobody could hear isn't kept for the return.
    if (paused_ && !loop) return 0;
    Mix_Chunk* chunk = effect(file);
    const int channel = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
    if (channel < 0) return 0;
    // pause() reaches only channels in use at that moment, so a loop started later is held here
    // until Mix_Resume(-1).
    if (paused_) Mix_Pause(channel);
    // A reused channel forgets its former id: if sound 7 ended on channel 3 and sound 8 now plays
    // there, stop(7) finds nothing and 8 goes on.
    ids_[channel] = ++last_;
    return last_;
  }

  void stop(int id) {
    for (int channel = 0; channel < kMostAtOnce; ++channel)
      if (id != 0 && ids_[channel] == id) Mix_HaltChannel(channel);
  }

  void playMusic(const std::string& file, bool loop) {
    if (!works_ || (file == musicFile_ && Mix_PlayingMusic())) return;
    // This comes before open(), which overwrites the bytes that the old music still reads.
    stopMusic();
    musicFile_ = file;
    if (SDL_RWops* data = open(file, musicContent_)) music_ = Mix_LoadMUS_RW(data, 1);
    // Music counts plays, 1 for once, while Mix_PlayChannel counts repeats, 0 for once.
    if (!music_ || Mix_PlayMusic(music_, loop ? -1 : 1) != 0) return log("Can't play %s", file.c_str());
    if (paused_) Mix_PauseMusic();
  }

  void stopMusic() {
    if (music_) Mix_FreeMusic(std::exchange(music_, nullptr));
  }

  void pause(bool paused) {
    if (!works_) return;
    paused_ = paused;
    if (paused) {
      Mix_Pause(-1);
      Mix_PauseMusic();
    } else {
      Mix_Resume(-1);
      Mix_ResumeMusic();
    }
  }

 private:
  // The stream only points into content, which must outlive it unchanged.
  static SDL_RWops* open(const std::string& file, std::string& content) {
    return files::read(file, content) && !content.empty() ? SDL_RWFromConstMem(content.data(), content.size())
                                                          : nullptr;
  }

  bool works_ = false, paused_ = false;
  std::map<std::string, Mix_Chunk*> effects_;
  int ids_[kMostAtOnce] = {};
  int last_ = 0;
  std::string musicFile_;
  std::string musicContent_;  // read while the music plays
  Mix_Music* music_ = nullptr;
};

Player& player() {
  static auto* it = new Player();  // the device's thread may still play while the process ends
  return *it;
}

}  // namespace

void preload(const std::string& file) {
  player().effect(file);
}
int playEffect(const std::string& file, bool loop) {
  return player().play(file, loop);
}
void stopEffect(int id) {
  player().stop(id);
}
void playMusic(const std::string& file, bool loop) {
  player().playMusic(file, loop);
}
void stopMusic() {
  player().stopMusic();
}
void pauseAll() {
  player().pause(true);
}
void resumeAll() {
  player().pause(false);
}

}  // namespace eng::sound
