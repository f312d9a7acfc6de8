/*
 * Checks which picture of its animation each particle shows as time goes on. make() builds a
 * system whose frames lie side by side in one texture, and play() moves it on in steps of 0.1 s.
 * After each step shown() adds one digit for every living particle, read back from the texture
 * coordinates of its quad.
 */
#include "GameLayer/GeneralLayer/Spare/FrameParticleAnimate.h"

#include "tests/support/Stage.h"

using namespace eng;

namespace {

/// Shows which of the frames, side by side in a texture, each particle has.
class Animated : public FrameParticleAnimate {
 public:
  std::string shown() const {
    std::string result;
    for (int i = 0; i < getParticleCount(); ++i) {
      const auto corner = quads_.begin() + i * 4;
      EXPECT_FLOAT_EQ((corner + 1)->u - corner->u, 9.f / 80) << "half a pixel is left out at each side";
      // A frame is an eighth of the texture's width, so the whole part of u * 8 is its number:
      // frame 2 begins at 20.5 / 80, and 8 times that is 2.05.
      result += char('0' + int(corner->u * 8));
    }
    return result;
  }
};

class FrameParticles : public Stage {
 protected:
  /// One particle after the other, at steps of 0.1 s.
  Animated* make(int frameCount, int framesPerSecond, bool playOnce, int capacity = 1) {
    Texture* texture = Texture::create({80, 10, std::vector<uint8_t>(80 * 10 * 4)});
    FrameParticleAnimate::Frames frames;
    for (int i = 0; i < frameCount; ++i)
      frames.emplace_back(ParticleFrame::create(texture, {i * 5.f, 0, 5, 5}));
    Animated* system = new Animated();
    releaseLater(system);
    EXPECT_TRUE(system->initSpriteFrames(capacity, frames, framesPerSecond, playOnce));
    // A particle is due every 1 / 11 s, a little less than a step, so each of the first steps
    // brings one until the capacity is reached. Their life of 100 s outlasts the test.
    system->emissionRate = 11;
    system->life = {100, 0};
    scene()->addChild(system);
    return system;
  }
  std::string play(Animated* system, int steps) {
    std::string result;
    for (int i = 0; i < steps; ++i) {
      frame(0.1f);
      result += system->shown() + " ";
    }
    return result;
  }
};

}  // namespace

// A repeating animation leaves out its last frame, so three frames give 0 1 0 1. A rate of 0
// changes the picture with each update, while 5 per second keep it for two steps. Each particle
// counts from its own birth: in "210" the oldest comes first.
TEST_F(FrameParticles, EachPlaysItsOwnAnimation) {
  EXPECT_EQ(play(make(1, 0, false), 4), "0 0 0 0 ");
  EXPECT_EQ(play(make(2, 0, false), 4), "0 0 0 0 ");
  EXPECT_EQ(play(make(3, 0, false), 4), "0 1 0 1 ");
  EXPECT_EQ(play(make(4, 5, false), 7), "0 0 1 1 2 2 0 ");
  EXPECT_EQ(play(make(4, 0, false, 3), 4), "0 10 210 021 ");
}

TEST_F(FrameParticles, MayEndWithTheirAnimation) {
  Animated* system = make(5, 0, true, 3);
  EXPECT_EQ(play(system, 3), "0 10 210 ");
  // From here on no particle is born. The oldest shows its last picture, 3, in the next step and
  // ends in the one after, where the third particle comes first: "23".
  system->stopSystem();
  EXPECT_EQ(play(system, 4), "321 23 3  ")
      << "the last particle takes an ended one's place, with its picture";
}

TEST_F(FrameParticles, NeedFrames) {
  EXPECT_EQ(FrameParticleAnimate::createWithFrames(5, {}, 10, false), nullptr);
  EXPECT_EQ(FrameParticleAnimate::createWithFrames(5, {nullptr}, 10, false), nullptr);
}
