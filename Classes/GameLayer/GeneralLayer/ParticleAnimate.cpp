#include "GameLayer/GeneralLayer/ParticleAnimate.h"

using namespace eng;

void ParticleAnimate::setAnimationSpriteFrames(std::vector<Ref<SpriteFrame>> frames) {
  frames_ = std::move(frames);
  next_ = 0;
}

void ParticleAnimate::runAnimationSpriteFrames(float interval, float delay) {
  Scheduler::shared()->schedule(call(this, &ParticleAnimate::setAnimationSpriteFrame), interval,
                                Scheduler::kForever, delay);
}

void ParticleAnimate::setAnimationSpriteFrame() {
  if (emissionRate == 0 || frames_.empty()) return;
  setDisplayFrame(frames_[next_]);
  next_ = (next_ + 1) % frames_.size();
}
