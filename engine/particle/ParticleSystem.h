#pragma once

#include "engine/base/Dictionary.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Node.h"

namespace eng {

class ParticleBatch;

/// Each part 0 to 1, not premultiplied.
struct ColorF {
  float r = 1, g = 1, b = 1, a = 1;
};

struct Particle {
  Vec2 position;  ///< from the emitter
  Vec2 start;     ///< where the emitter was at its birth
  Vec2 velocity;  ///< this and all changes are for one second
  ColorF color, deltaColor;
  float size = 0, deltaSize = 0, rotation = 0, deltaRotation = 0;
  float timeToLive = 0;
  float radialAcceleration = 0, tangentialAcceleration = 0;
};

/// A value and how far each particle's may lie from it.
template <class T>
struct Varying {
  T value{}, variance{};
};

/// A source of many small pictures. Subclasses change how particles start, age and look.
class ParticleSystem : public Node {
 public:
  static constexpr float kEndless = -1;
  /// What live particles move with: nothing, the emitter's parent, the emitter.
  enum class PositionType { Free, Relative, Grouped };

  static ParticleSystem* create(int capacity);
  /// Sparks that shoot up and fall; the picture is still to be set.
  static ParticleSystem* createFireworks();
  /// Null, with one log line, for a missing or broken file.
  static ParticleSystem* load(const std::string& plist);

  /// Makes room for this many particles.
  virtual bool init(int capacity);
  /// Keys: `capacity`; `frame` (of an atlas) or `texture` (a file); `duration` in seconds, endless without
  /// it; `rate`, particles a second; `gravity` "x y"; `position` "free", "relative" or "grouped"; `blend`
  /// "additive". A value and its variance, "90 10": `life`, `speed`, `angle`, `radialAcceleration`,
  /// `tangentialAcceleration`, `startSize`, `endSize`, `startSpin`, `endSpin`; in the same way
  /// `sourcePosition` "x y x y", `startColor` and `endColor` "r g b a r g b a".
  bool initWithDictionary(const Dictionary& settings);

  // --- settings. Angles are in degrees, counter-clockwise from the right; spins clockwise.
  float duration = kEndless, emissionRate = 0;
  Varying<float> life, speed, angle, radialAcceleration, tangentialAcceleration, startSize, endSize,
      startSpin, endSpin;
  Varying<Vec2> sourcePosition;
  Varying<ColorF> startColor{{}, {0, 0, 0, 0}}, endColor{{}, {0, 0, 0, 0}};
  Vec2 gravity;
  PositionType positionType = PositionType::Free;
  bool removeWhenFinished = false;

  /// The picture of all particles, also of the live ones; null keeps the old one.
  void setDisplayFrame(SpriteFrame* frame);
  void setTexture(Texture* texture) { setDisplayFrame(SpriteFrame::create(texture)); }
  Texture* getTexture() const { return frame_ ? frame_->getTexture() : nullptr; }
  void setBlend(Blend blend) { blend_ = blend; }
  bool isActive() const { return active_; }
  int getParticleCount() const { return count_; }
  int getTotalParticles() const { return total_; }
  /// How many may live at once. Makes room where there are more than ever before.
  virtual void setTotalParticles(int total);
  /// No new particles; the live ones go on.
  void stopSystem();
  /// The batch that the system is in now, or null.
  virtual void setBatch(ParticleBatch* batch);

  void onEnter() override;
  /// One step: emits, then, while the system is visible, ages in the order of the particles.
  void update(float seconds) override;
  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 protected:
  /// Sets up a new particle, which stands at index `count_`.
  virtual void initParticle(Particle& particle);
  /// The particle `from`, the last one, takes the place of an ended one.
  virtual void moveParticle(int from, int to) { particles_[to] = particles_[from]; }
  /// Sets the quad of the particle at `index`, whose place from the emitter is `position` now.
  virtual void updateQuad(Particle& particle, int index, Vec2 position);
  /// Gives the quad at `index` the texture corners of this picture.
  void setQuadTexture(int index, const SpriteFrame& frame);

  std::vector<Particle> particles_;
  std::vector<Vertex> quads_;  ///< four for each particle, from the emitter; corners as in `Renderer::add`
  Ref<SpriteFrame> frame_;
  int count_ = 0, total_ = 0;
  float emitCounter_ = 0, elapsed_ = 0;
  bool active_ = true;
  Blend blend_ = Blend::Normal;
  Weak<ParticleBatch> batch_;

 private:
  Transform getReference() const;
  void age(float seconds);
};

/// Parent of particle systems that share one texture, so that one call draws them all.
class ParticleBatch : public Node {
 public:
  static ParticleBatch* create(Texture* texture);
  bool init(Texture* texture);
  using Node::addChild;
  void addChild(Node* child, int z, int tag) override;
  void removeChild(Node* child, bool cleanup = true) override;
  Texture* getTexture() const { return texture_; }

 private:
  Ref<Texture> texture_;
};

}  // namespace eng
