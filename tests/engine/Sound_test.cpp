/*
 * Plays generated silence through the engine and asks SDL_mixer what is really going on. The tests
 * cover overlapping effects, ids that have run out, pausing, files that can't be played, and a
 * machine without an audio device.
 */
#include "engine/sound/Sound.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <thread>

#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// Silence of 16 bits, one channel.
std::string wav(int milliseconds) {
  // Two bytes for each sample: 20 ms are 882 samples or 1764 bytes. Multiplying first keeps parts
  // of a second, but the product overflows beyond about 97 s.
  const uint32_t rate = 44100, bytes = rate * milliseconds / 1000 * 2;
  std::string out;
  // Appends the first bytes of the value as they lie in memory, which gives the order WAV needs
  // only on a little-endian machine.
  const auto add = [&](uint32_t value, int size) { out.append((const char*)&value, size); };
  out += "RIFF", add(36 + bytes, 4), out += "WAVEfmt ", add(16, 4), add(1, 2), add(1, 2);
  add(rate, 4), add(rate * 2, 4), add(2, 2), add(16, 2), out += "data", add(bytes, 4);
  return out + std::string(bytes, '\0');
}

}  // namespace

TEST(Sound, EffectsOverlapAndOldIdsStopNothing) {
  const WritableFolder folder;
  folder.put("click.wav", wav(20));
  folder.put("long.mp3", wav(5000));  // told by its content
  const int first = sound::playEffect("click.wav"), second = sound::playEffect("click.wav");
  EXPECT_NE(first, 0);
  EXPECT_NE(second, 0);
  EXPECT_NE(first, second);
  EXPECT_EQ(Mix_Playing(-1), 2);
  // Waits about a second at most until both clicks have ended and their channels are free for the
  // next sound.
  for (int i = 0; i < 1000 && Mix_Playing(-1); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));

  const int longer = sound::playEffect("long.mp3", true);
  // The long sound may now use the channel of a click, so an old id must not reach it. SDL_mixer
  // itself takes -1 for all channels, so it must not be passed on.
  for (const int id : {0, first, second, -1}) sound::stopEffect(id);
  EXPECT_EQ(Mix_Playing(-1), 1);
  sound::stopEffect(longer);
  EXPECT_EQ(Mix_Playing(-1), 0);
}

TEST(Sound, StaysSilentWhilePaused) {
  const WritableFolder folder;
  folder.put("a.wav", wav(5000));
  sound::pauseAll();
  // An effect asked for during a pause is dropped, while music is started in a paused state and
  // heard after resumeAll().
  EXPECT_EQ(sound::playEffect("a.wav"), 0);
  sound::playMusic("a.wav");
  EXPECT_TRUE(Mix_PausedMusic());
  sound::resumeAll();
  EXPECT_TRUE(Mix_PlayingMusic());
  EXPECT_FALSE(Mix_PausedMusic());
  Mix_SetMusicPosition(3);
  sound::playMusic("a.wav");
  // Starting the file again would put the position back near 0.
  EXPECT_GE(Mix_GetMusicPosition(nullptr), 3) << "what plays already goes on";
  sound::stopMusic();
  EXPECT_FALSE(Mix_PlayingMusic());
}

TEST(Sound, ABrokenOrMissingFileIsOneLogLine) {
  const WritableFolder folder;
  folder.put("broken.wav", "RIFF");
  folder.put("empty.mp3", "");
  for (const char* file : {"broken.wav", "empty.mp3", "missing.mp3"}) {
    testing::internal::CaptureStderr();
    sound::preload(file);
    EXPECT_EQ(sound::playEffect(file), 0);
    // preload() and playEffect() both fail on the file, but only one of them may log it.
    EXPECT_EQ(testing::internal::GetCapturedStderr(), std::string("Can't play ") + file + "\n");
    sound::playMusic(file);
    EXPECT_FALSE(Mix_PlayingMusic());
  }
}

TEST(Sound, NoDeviceIsSilent) {
  // In this style the child runs the test program anew, so it opens its audio under the driver set
  // below and not with what this process has already opened.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const WritableFolder folder;
  folder.put("a.wav", wav(100));
  // The exit code is the id of the effect, so 0 means that nothing played.
  EXPECT_EXIT(
      {
        setenv("SDL_AUDIODRIVER", "none", 1);
        sound::preload("a.wav");
        sound::playMusic("a.wav");
        sound::pauseAll();
        sound::resumeAll();
        sound::stopMusic();
        sound::stopEffect(1);
        _exit(sound::playEffect("a.wav"));
      },
      testing::ExitedWithCode(0), "^No sound: .*\n$");
}
