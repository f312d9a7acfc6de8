#pragma once

#include <vector>

#include "engine/particle/ParticleSystem.h"

/// Particles whose picture changes on a beat, all together: a shower of turning coins.
class ParticleAnimate : public eng::ParticleSystem {
 public:
  ENG_CREATE(ParticleAnimate)

  void setAnimationSpriteFrames(std::vector<eng::Ref<eng::SpriteFrame>> frames);
  /// The first change comes after `delay` seconds. They end with the particle system.
  void runAnimationSpriteFrames(float interval, float delay);
  /// The next picture, unless nothing is emitted.
  void setAnimationSpriteFrame();

 private:
  std::vector<eng::Ref<eng::SpriteFrame>> frames_;
  size_t next_ = 0;
};
