/*
 * Runs particle systems on a stage and checks which particles live, where they are drawn, and how
 * pictures, timers and files affect them. The subclass gives each newborn a letter and a life from
 * a list, and carries the letter along whenever a particle changes its slot. The tests step time
 * with frame() and then compare letters, counts and corners.
 */
#include "engine/particle/ParticleSystem.h"

#include "engine/scene/Director.h"
#include "tests/support/Stage.h"
#include "tests/support/WritableFolder.h"

using namespace eng;

namespace {

/// Particles that carry a mark of their own, as subclasses with own pictures do.
class Marked : public ParticleSystem {
 public:
  void initParticle(Particle& particle) override {
    ParticleSystem::initParticle(particle);
    // The number of marks so far is the index of the newborn, so the list needs a life for each
    // birth; at() throws if it runs out. Clearing the marks starts the list again.
    particle.timeToLive = lives.at(marks.size());
    marks.push_back(char('a' + marks.size()));
  }
  void moveParticle(int from, int to) override {
    ParticleSystem::moveParticle(from, to);
    marks[to] = marks[from];
  }
  // Marks behind the living count are left over from particles that ended or moved.
  std::string alive() const { return marks.substr(0, getParticleCount()); }
  const Vertex& corner(int i) const { return quads_[i]; }

  std::string marks;
  std::vector<float> lives{100, 100, 100, 100};
};

class Particles : public Stage {
 protected:
  /// Emits one particle in each 0.1 s.
  Marked* make(std::vector<float> lives) {
    Marked* system = create<Marked>(int(lives.size()));
    system->lives = std::move(lives);
    system->emissionRate = 10;
    system->startSize = system->endSize = {2, 0};
    scene()->addChild(system);
    return system;
  }
};

TEST_F(Particles, TheLastTakesThePlaceOfAnEndedOne) {
  Marked* system = make({9, 0.6f, 9, 0.6f});
  frame(0.45f);
  EXPECT_EQ(system->alive(), "abcd");
  system->stopSystem();
  frame(0.2f);
  // All four were born in the first frame and aged by its whole 0.45 s, so b and d are at 0.65 s
  // now, past their 0.6 s. Whichever of them goes first, c ends up in the slot of b.
  EXPECT_EQ(system->alive(), "ac");
  frame(10);
  EXPECT_EQ(system->alive(), "");
}

TEST_F(Particles, FollowTheSettings) {
  using Type = ParticleSystem::PositionType;
  const struct {
    Type type;
    // The particle starts at (4, 1) and rises 1 point a second for 2 s, to (4, 3). Free particles
    // stay behind when emitter or parent moves, so both moves are subtracted; relative ones ignore
    // only the emitter's; grouped ones follow both.
    Vec2 middle;  // from the emitter, which moved by (10, 0), below a parent that moved by (0, 5)
  } cases[] = {{Type::Free, {-10 + 4, -5 + 3}}, {Type::Relative, {-10 + 4, 3}}, {Type::Grouped, {4, 3}}};
  for (const auto& c : cases) {
    Marked* system = make({9});
    system->positionType = c.type;
    system->sourcePosition.value = {4, 1};
    system->angle = {90, 0};
    system->speed = {1, 0};
    frame(1);
    system->setPosition(10, 0);
    scene()->setPosition(0, 5);
    frame(1);
    // Corner 0 has the smallest x and y of a quad 2 points wide, so adding 1 gives its middle.
    EXPECT_FLOAT_EQ(system->corner(0).x + 1, c.middle.x);
    EXPECT_FLOAT_EQ(system->corner(0).y + 1, c.middle.y);
    // The next case must start with the parent at the origin again.
    scene()->setPosition(0, 0);
  }
}

TEST_F(Particles, TakeANewPictureAllAtOnceAndFewerThanTheyHaveRoomFor) {
  Marked* system = make(std::vector<float>(50, 9));
  system->setTotalParticles(10);
  frame(20);
  EXPECT_EQ(system->getParticleCount(), 0);  // they age in the step of their birth
  system->marks.clear();
  system->lives.assign(50, 90);
  // These 20 s would emit 200 particles, and none of them ends within its 90 s, so the count stops
  // at the new capacity of 10.
  for (int i = 0; i < 40; ++i) frame(0.5f);
  EXPECT_EQ(system->getParticleCount(), 10);

  Texture* wide = Texture::create({100, 50, std::vector<uint8_t>(100 * 50 * 4)});
  Texture* small = Texture::create({10, 10, std::vector<uint8_t>(10 * 10 * 4)});
  for (SpriteFrame* picture : {SpriteFrame::create(wide, {50, 0, 25, 25}), SpriteFrame::create(small),
                               static_cast<SpriteFrame*>(nullptr)}) {
    system->setDisplayFrame(picture);
    // Without a picture the system keeps its last texture, here the small one, and shows the whole
    // of it.
    EXPECT_EQ(system->getTexture(), picture ? picture->getTexture() : small);
    for (int i = 0; i < 40; i += 4) {
      // The first picture spans 50 to 75 of 100 pixels, so u runs from 0.5 to 0.75. No frame
      // passes after the change, so the quads of living particles must be rewritten at once.
      EXPECT_EQ(system->corner(i).u, picture == nullptr || picture->getTexture() == small ? 0 : 0.5f);
      EXPECT_EQ(system->corner(i + 1).u, picture == nullptr || picture->getTexture() == small ? 1 : 0.75f);
    }
  }
}

TEST_F(Particles, LeaveWithTheirTimersWhenTheyAreDone) {
  struct Counting : Marked {
    void count() { ++steps; }
    int steps = 0;
  };
  // The Ref keeps the system readable after it has left its parent.
  const Ref<Counting> system = create<Counting>(4);
  system->emissionRate = 10;
  system->lives = {0.2f, 0.2f, 0.2f, 0.2f};
  system->duration = 0.25f;
  system->removeWhenFinished = true;
  system->schedule(call(system.get(), &Counting::count), 0.1f);
  scene()->addChild(system);
  for (int i = 0; i < 8; ++i) frame(0.1f);
  EXPECT_EQ(system->getParent(), nullptr);
  const int steps = system->steps;
  EXPECT_GT(steps, 2);
  for (int i = 0; i < 5; ++i) frame(0.1f);
  // Once the system has removed itself, its own timer must stand still too, although the object is
  // alive.
  EXPECT_EQ(system->steps, steps);
}

TEST_F(Particles, AreReadFromAFile) {
  const WritableFolder folder;
  folder.put("good.plist",
             R"(<plist><dict><key>capacity</key><string>7</string><key>rate</key><string>3.5</string>
    <key>life</key><string>2 0.5</string><key>endColor</key><string>1 0 0 0.5</string>
    <key>position</key><string>relative</string><key>texture</key><string>lost.png</string></dict></plist>)");
  folder.put("empty.plist", "<plist><dict/></plist>");
  const ParticleSystem* system = ParticleSystem::load("good.plist");
  // The texture named in the file doesn't exist, and the system must load all the same.
  ASSERT_TRUE(system);
  EXPECT_EQ(system->getTotalParticles(), 7);
  EXPECT_EQ(system->emissionRate, 3.5f);
  EXPECT_EQ(system->life.variance, 0.5f);
  // The file gives no start color, so this is the default.
  EXPECT_EQ(system->startColor.value.g, 1);
  EXPECT_EQ(system->endColor.value.a, 0.5f);
  EXPECT_EQ(system->duration, ParticleSystem::kEndless);
  EXPECT_EQ(system->positionType, ParticleSystem::PositionType::Relative);
  EXPECT_EQ(ParticleSystem::load("empty.plist"), nullptr);
  EXPECT_EQ(ParticleSystem::load("missing.plist"), nullptr);
}

}  // namespace
