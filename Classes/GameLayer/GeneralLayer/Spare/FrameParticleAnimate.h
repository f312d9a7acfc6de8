#pragma once

#include "GameLayer/GeneralLayer/Spare/ParticleFrame.h"
#include "engine/particle/ParticleSystem.h"

/// Particles each of which is a small animation of its own, from its birth on.
class FrameParticleAnimate : public eng::ParticleSystem {
 public:
  using Frames = std::vector<eng::Ref<ParticleFrame>>;

  ENG_CREATE(FrameParticleAnimate)
  /// All frames are of one texture. The last one only ends the animation and is never seen. At 0 frames a
  /// second the picture changes with each step. `playOnce` ends a particle with its animation.
  static FrameParticleAnimate* createWithFrames(int capacity, const Frames& frames, int framesPerSecond,
                                                bool playOnce);
  virtual bool initSpriteFrames(int capacity, const Frames& frames, int framesPerSecond, bool playOnce);

  void setTotalParticles(int total) override;
  void update(float seconds) override;

 protected:
  void initParticle(eng::Particle& particle) override;
  void moveParticle(int from, int to) override;
  void updateQuad(eng::Particle& particle, int index, eng::Vec2 position) override;

 private:
  /// Where the particle at the same index is in its animation.
  struct Progress {
    size_t frame = 0;
    float elapsed = 0;
  };
  void animate(eng::Particle& particle, int index);

  Frames frames_;
  std::vector<Progress> progress_;
  float frameDelay_ = 0, step_ = 0;
  bool playOnce_ = false;
};
