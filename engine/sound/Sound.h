#pragma once

#include <string>

namespace eng {

/// Effects and music, WAV or MP3. A missing file or device is silent.
namespace sound {

void preload(const std::string& file);
/// The id to stop it with; 0 where nothing plays.
int playEffect(const std::string& file, bool loop = false);
void stopEffect(int id);
/// What plays already goes on.
void playMusic(const std::string& file, bool loop = true);
void stopMusic();
void pauseAll();
void resumeAll();

}  // namespace sound
}  // namespace eng
