#include "GameLayer/GeneralLayer/Spare/FrameParticleAnimate.h"

#include <algorithm>

#include "engine/base/Log.h"

using namespace eng;

FrameParticleAnimate* FrameParticleAnimate::createWithFrames(int capacity, const Frames& frames,
                                                             int framesPerSecond, bool playOnce) {
  const Ref<FrameParticleAnimate> system = new FrameParticleAnimate();
  if (!system->initSpriteFrames(capacity, frames, framesPerSecond, playOnce)) return nullptr;
  releaseLater(system);
  return system;
}

bool FrameParticleAnimate::initSpriteFrames(int capacity, const Frames& frames, int framesPerSecond,
                                            bool playOnce) {
  const bool isWhole = !frames.empty() && std::ranges::find(frames, nullptr) == frames.end();
  if (!ENG_CHECK(isWhole, "ParticleFrame is null") || !init(capacity)) return false;
  frames_ = frames;
  frameDelay_ = framesPerSecond > 0 ? 1.f / float(framesPerSecond) : 0;
  playOnce_ = playOnce;
  setDisplayFrame(frames_.front());
  return true;
}

void FrameParticleAnimate::setTotalParticles(int total) {
  ParticleSystem::setTotalParticles(total);
  progress_.resize(particles_.size());
}

void FrameParticleAnimate::update(float seconds) {
  step_ = seconds;
  ParticleSystem::update(seconds);
}

void FrameParticleAnimate::initParticle(Particle& particle) {
  ParticleSystem::initParticle(particle);
  progress_[count_] = {};
}

void FrameParticleAnimate::moveParticle(int from, int to) {
  ParticleSystem::moveParticle(from, to);
  progress_[to] = progress_[from];
}

void FrameParticleAnimate::updateQuad(Particle& particle, int index, Vec2 position) {
  if (frames_.size() > 1) animate(particle, index);
  ParticleSystem::updateQuad(particle, index, position);
}

void FrameParticleAnimate::animate(Particle& particle, int index) {
  Progress& progress = progress_[index];
  setQuadTexture(index, *frames_[progress.frame]);
  progress.elapsed += step_;
  if (progress.elapsed < frameDelay_) return;
  progress.elapsed -= frameDelay_;
  if (++progress.frame < frames_.size() - 1) return;
  progress.frame = 0;
  if (playOnce_) particle.timeToLive = 0;
}
