#include "CSoundSystem.h"

#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "engine/sound/Sound.h"

using namespace eng;

static bool isOn(const char* setting) {
  return CGameRecordModule::SharedIntance()->GetGameSetIntValue(setting) != 0;
}

void CSoundSystem::PreLoadEffect() {
  for (const char* file :
       {"btn_click.wav", "main_click.wav", "insert_gem.wav", "train_sound.wav", "new_mail.mp3", "buy_gem.wav",
        "use_buff.wav", "build.wav", "build_speedup.mp3", "gem_combine.wav", "item_swap.wav",
        "technic_success.mp3", "obtain_gold.wav", "obtain_magicka.wav", "level_up.wav",
        "move_other_buildings.wav", "move_magicka_gold_mine.wav", "expedition.wav"})
    sound::preload(std::string("Sound/") + file);
}

unsigned CSoundSystem::PlayWav(const std::string& file, bool loop) {
  if (!isOn("SoundEffect")) return 0;
  constexpr std::chrono::milliseconds kMoment{60};
  const auto now = std::chrono::steady_clock::now();
  auto& begun = begun_[file];
  if (!loop && now - begun < kMoment) return 0;
  begun = now;
  return sound::playEffect(file, loop);
}

void CSoundSystem::StopWav(unsigned effectID) {
  sound::stopEffect(int(effectID));
}

void CSoundSystem::PlayBgMusic(const std::string& file, bool loop) {
  if (isOn("Music")) sound::playMusic(file, loop);
}

void CSoundSystem::StopBgMusic() {
  sound::stopMusic();
}
