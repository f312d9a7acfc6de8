#pragma once

#include "engine/base/Dictionary.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Node.h"

namespace eng {

class ParticleBatch;

struct ColorF {
  float r = 1, g = 1, b = 1, a = 1;
};

struct Particle {
  Vec2 position, start;
  ColorF color, deltaColor;
  float size = 0, deltaSize = 0, rotation = 0, deltaRotation = 0;
  float timeToLive = 0;
  Vec2 velocity;
  float radialAcceleration = 0, tangentialAcceleration = 0;
  /// Its place in the shared batch.
  int atlasIndex = 0;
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
  enum class PositionType {
    Free,
    Relative,
    Grouped
  };  ///< Relative: particles move with the emitter's parent

  static ParticleSystem* create(int capacity);
  static ParticleSystem* createFireworks();
  /// Null, with one log line, for a missing or broken file.
  static ParticleSystem* load(const std::string& plist);

  ParticleSystem();
  ~ParticleSystem() override;
  /// Makes room for this many particles.
  virtual bool init(int capacity);
  bool initWithDictionary(const Dictionary& settings);

  // --- settings
  float duration = kEndless, emissionRate = 0;
  Varying<float> life, speed, angle, radialAcceleration, tangentialAcceleration, startSize, endSize,
      startSpin, endSpin;
  Varying<Vec2> sourcePosition;
  Varying<ColorF> startColor, endColor;
  Vec2 gravity;
  PositionType positionType = PositionType::Free;
  bool removeWhenFinished = false;

  void setDisplayFrame(SpriteFrame* frame);
  void setTexture(Texture* texture);
  Texture* getTexture() const;
  void setBlend(Blend blend) { blend_ = blend; }
  Blend getBlend() const { return blend_; }
  bool isActive() const { return active_; }
  int getParticleCount() const { return count_; }
  int getTotalParticles() const { return total_; }
  /// At most the capacity.
  virtual void setTotalParticles(int total);
  void stopSystem();
  void resetSystem();
  virtual void setBatch(ParticleBatch* batch);

  void onEnter() override;
  /// One step: emits, then ages.
  void update(float seconds) override;
  void draw(Renderer& renderer, const Transform& toWorld, float opacity) override;

 protected:
  bool addParticle();
  virtual void initParticle(Particle& particle);
  /// Sets the quad of the particle at `index` for its position.
  virtual void updateQuad(const Particle& particle, int index, Vec2 position);
  /// Texture corners of a particle's picture: left, top, right, bottom.
  void setQuadTexture(int index, const SpriteFrame& frame);

  std::vector<Particle> particles_;
  std::vector<Vertex> quads_;  ///< four for each particle
  Ref<SpriteFrame> frame_;
  int count_ = 0, total_ = 0;
  float emitCounter_ = 0, elapsed_ = 0;
  bool active_ = true;
  Blend blend_ = Blend::Normal;
  Weak<ParticleBatch> batch_;
};

/// Draws several particle systems of one texture together.
class ParticleBatch : public Node {
 public:
  static ParticleBatch* create(Texture* texture);
  bool init(Texture* texture);
  void addChild(Node* child, int z, int tag) override;
  void removeChild(Node* child, bool cleanup = true) override;
  Texture* getTexture() const { return texture_; }

 private:
  Ref<Texture> texture_;
};

}  // namespace eng
