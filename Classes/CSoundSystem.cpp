#include "CSoundSystem.h"

#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "engine/sound/Sound.h"

using namespace eng;

unsigned CSoundSystem::PlayWav(const std::string& file, bool loop) {
  return CGameRecordModule::SharedIntance()->GetGameSetIntValue("SoundEffect") ? sound::playEffect(file, loop)
                                                                               : 0;
}

void CSoundSystem::StopWav(unsigned effectID) {
  sound::stopEffect(int(effectID));
}
