/*
 * Steps a particle shower through a list of pictures and looks at its current frame after beats of
 * 0.25 seconds.
 */
#include "GameLayer/GeneralLayer/ParticleAnimate.h"

#include "tests/toolkit/Screen.h"

using namespace eng;

namespace {

struct Shower : ParticleAnimate {
  ENG_CREATE(Shower)
  SpriteFrame* picture() const { return frame_; }
};

class Showers : public Screen {};

}  // namespace

TEST_F(Showers, ChangeTheirPictureOnABeat) {
  std::vector<Ref<SpriteFrame>> frames;
  for (const char* name : {"main_gold.png", "main_diamond.png", "main_magicka.png"})
    frames.push_back(SpriteFrameCache::shared()->find(name));
  const Ref<Shower> shower = Shower::create(5);
  scene()->addChild(shower);
  shower->emissionRate = 10;
  shower->runAnimationSpriteFrames(0.25f, 0);
  // A beat may pass before there are pictures, and must not upset the order that follows.
  frame(0.25f);  // without pictures
  shower->setAnimationSpriteFrames(frames);
  const auto next = [&] {
    frame(0.25f);
    return shower->picture();
  };
  for (const int i : {0, 1, 2, 0}) EXPECT_EQ(next(), frames[size_t(i)]);
  // While nothing is emitted the picture holds; afterwards it goes on from 0 to 1.
  shower->emissionRate = 0;
  EXPECT_EQ(next(), frames[0]);
  shower->emissionRate = 10;
  EXPECT_EQ(next(), frames[1]);
}
