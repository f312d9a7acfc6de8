#include "CSoundSystem.h"

#include <gtest/gtest.h>

#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

TEST(CSoundSystem, EffectsSoundOnlyWhenTheSettingSaysSo) {
  const WritableFolder folder;
  const PackedResources resources;
  CGameRecordModule::SharedIntance()->InitModule();
  for (int on : {1, 0, 1}) {
    CGameRecordModule::SharedIntance()->SetGameSetIntValue("SoundEffect", on);
    EXPECT_EQ(CSoundSystem::SharedIntance()->PlayWav("Sound/btn_click.wav", false) != 0, on == 1);
  }
  CGameRecordModule::DestoryIntance();
}
