/*
 * Switches the SoundEffect setting off, on and off again and counts the calls of PlayWav that
 * return something other than 0.
 */
#include "CSoundSystem.h"

#include <gtest/gtest.h>

#include "GameClass/GameRecordModule/CGameRecordModule.h"
#include "tests/support/PackedResources.h"
#include "tests/support/WritableFolder.h"

TEST(CSoundSystem, EffectsSoundOnlyWhenTheSettingSaysSo) {
  const WritableFolder folder;
  const PackedResources resources;
  CGameRecordModule::SharedIntance()->InitModule();
  for (int on : {0, 1, 0}) {
    CGameRecordModule::SharedIntance()->SetGameSetIntValue("SoundEffect", on);
    int heard = 0;
    // With the setting on, the repeated mail sound returns 0, so two of these are heard.
    for (const char* file : {"Sound/new_mail.mp3", "Sound/new_mail.mp3", "Sound/btn_click.wav"})
      heard += CSoundSystem::SharedIntance()->PlayWav(file, false) != 0;
    EXPECT_EQ(heard, 2 * on) << "two mails at once sound as one";
  }
  CGameRecordModule::DestoryIntance();
}
