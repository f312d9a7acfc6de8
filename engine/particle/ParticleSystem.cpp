#include "engine/particle/ParticleSystem.h"

#include <cmath>
#include <cstdio>
#include <numbers>
#include <random>

#include "engine/base/Log.h"

namespace eng {

namespace {

constexpr float kDegree = std::numbers::pi_v<float> / 180;
constexpr int kMostParticles = 10000;

float pick(float value, float variance) {
  static std::minstd_rand random(std::random_device{}());
  return value + variance * std::uniform_real_distribution<float>(-1, 1)(random);
}

float pick(const Varying<float>& varying) {
  return pick(varying.value, varying.variance);
}

ColorF pick(const Varying<ColorF>& varying) {
  const auto part = [&](float ColorF::*p) {
    return std::clamp(pick(varying.value.*p, varying.variance.*p), 0.f, 1.f);
  };
  return {part(&ColorF::r), part(&ColorF::g), part(&ColorF::b), part(&ColorF::a)};
}

}  // namespace

ParticleSystem* ParticleSystem::create(int capacity) {
  return eng::create<ParticleSystem>(capacity);
}

ParticleSystem* ParticleSystem::createFireworks() {
  ParticleSystem* system = create(200);
  system->emissionRate = 80;
  system->life = {2.5f, 0.5f};
  system->angle = {90, 15};
  system->speed = {200, 40};
  system->gravity = {0, -120};
  system->startSize = {10, 3};
  system->endSize = {4, 2};
  system->startColor = {{0.7f, 0.6f, 0.5f, 1}, {0.3f, 0.3f, 0.4f, 0}};
  system->endColor = {{0.7f, 0.6f, 0.5f, 0}, {0.3f, 0.3f, 0.4f, 0}};
  return system;
}

ParticleSystem* ParticleSystem::load(const std::string& plist) {
  const Dictionary* settings = Dictionary::load(plist);
  if (!settings) return nullptr;
  const Ref<ParticleSystem> system = new ParticleSystem();
  if (!system->initWithDictionary(*settings)) {
    log("\"%s\" is no particle system", plist.c_str());
    return nullptr;
  }
  releaseLater(system);
  return system;
}

bool ParticleSystem::init(int capacity) {
  if (capacity < 0 || capacity > kMostParticles) return false;
  setTotalParticles(capacity);
  return true;
}

bool ParticleSystem::initWithDictionary(const Dictionary& settings) {
  if (settings.number("capacity") <= 0 || !init(settings.number("capacity"))) return false;
  const auto numbers = [&](const char* key) {
    std::array<float, 8> n{};
    std::sscanf(settings.text(key).c_str(), "%f %f %f %f %f %f %f %f", &n[0], &n[1], &n[2], &n[3], &n[4],
                &n[5], &n[6], &n[7]);
    return n;
  };
  const std::pair<const char*, Varying<float>*> values[] = {
      {"life", &life},
      {"speed", &speed},
      {"angle", &angle},
      {"radialAcceleration", &radialAcceleration},
      {"tangentialAcceleration", &tangentialAcceleration},
      {"startSize", &startSize},
      {"endSize", &endSize},
      {"startSpin", &startSpin},
      {"endSpin", &endSpin},
  };
  for (const auto& [key, value] : values) *value = {numbers(key)[0], numbers(key)[1]};
  for (const auto& [key, color] : {std::pair{"startColor", &startColor}, {"endColor", &endColor}}) {
    const auto n = numbers(key);
    if (settings.has(key)) *color = {{n[0], n[1], n[2], n[3]}, {n[4], n[5], n[6], n[7]}};
  }
  const auto source = numbers("sourcePosition");
  sourcePosition = {{source[0], source[1]}, {source[2], source[3]}};
  gravity = {numbers("gravity")[0], numbers("gravity")[1]};
  emissionRate = settings.decimal("rate");
  if (settings.has("duration")) duration = settings.decimal("duration");
  const std::string position = settings.text("position");
  positionType = position == "relative"  ? PositionType::Relative
                 : position == "grouped" ? PositionType::Grouped
                                         : PositionType::Free;
  if (settings.text("blend") == "additive") blend_ = Blend::Additive;
  if (settings.has("frame")) {
    setDisplayFrame(SpriteFrameCache::shared()->find(settings.text("frame")));
  } else {
    setTexture(TextureCache::shared()->add(settings.text("texture")));
  }
  return true;
}

void ParticleSystem::setDisplayFrame(SpriteFrame* frame) {
  if (!frame) return;
  frame_ = frame;
  for (size_t i = 0; i < particles_.size(); ++i) setQuadTexture(int(i), *frame);
}

void ParticleSystem::setQuadTexture(int index, const SpriteFrame& frame) {
  const Rect& box = frame.getBox();
  const Vec2 corners[] = {box.origin(), {box.maxX(), box.y}, {box.x, box.maxY()}, {box.maxX(), box.maxY()}};
  for (int i = 0; i < 4; ++i) {
    const Vec2 uv = frame.getToTexture()(corners[i]);
    quads_[size_t(index) * 4 + i].u = uv.x;
    quads_[size_t(index) * 4 + i].v = uv.y;
  }
}

void ParticleSystem::setTotalParticles(int total) {
  total_ = std::clamp(total, 0, kMostParticles);
  const size_t room = particles_.size();
  if (size_t(total_) <= room) return;
  particles_.resize(size_t(total_));
  quads_.resize(size_t(total_) * 4);
  if (frame_) {
    for (int i = int(room); i < total_; ++i) setQuadTexture(i, *frame_);
  }
}

void ParticleSystem::stopSystem() {
  active_ = false;
  emitCounter_ = 0;
}

void ParticleSystem::setBatch(ParticleBatch* batch) {
  batch_ = batch;
  if (batch && batch->getTexture() != getTexture()) setTexture(batch->getTexture());
}

void ParticleSystem::onEnter() {
  Node::onEnter();
  scheduleUpdate();
}

Transform ParticleSystem::getReference() const {
  if (positionType == PositionType::Grouped) return {};
  return positionType == PositionType::Free ? getNodeToWorldTransform() : getNodeToParentTransform();
}

void ParticleSystem::initParticle(Particle& p) {
  p.timeToLive = std::max(0.f, pick(life));
  const float perSecond = p.timeToLive > 0 ? 1 / p.timeToLive : 0;
  p.position = {pick(sourcePosition.value.x, sourcePosition.variance.x),
                pick(sourcePosition.value.y, sourcePosition.variance.y)};
  const float direction = pick(angle) * kDegree;
  p.velocity = Vec2{std::cos(direction), std::sin(direction)} * pick(speed);
  p.radialAcceleration = pick(radialAcceleration);
  p.tangentialAcceleration = pick(tangentialAcceleration);
  p.size = std::max(0.f, pick(startSize));
  p.deltaSize = (std::max(0.f, pick(endSize)) - p.size) * perSecond;
  p.rotation = pick(startSpin);
  p.deltaRotation = (pick(endSpin) - p.rotation) * perSecond;
  p.color = pick(startColor);
  const ColorF end = pick(endColor);
  p.deltaColor = {(end.r - p.color.r) * perSecond, (end.g - p.color.g) * perSecond,
                  (end.b - p.color.b) * perSecond, (end.a - p.color.a) * perSecond};
}

void ParticleSystem::update(float seconds) {
  if (active_) {
    const float interval = emissionRate > 0 ? 1 / emissionRate : 0;
    if (interval > 0 && count_ < total_) emitCounter_ += seconds;
    const Vec2 start = getReference()({});
    while (interval > 0 && count_ < total_ && emitCounter_ > interval) {
      particles_[count_].start = start;
      initParticle(particles_[count_]);
      ++count_;
      emitCounter_ -= interval;
    }
    elapsed_ += seconds;
    if (duration != kEndless && elapsed_ > duration) stopSystem();
  }
  if (isVisible()) age(seconds);
  if (!active_ && count_ == 0 && removeWhenFinished) removeFromParent();
}

void ParticleSystem::age(float seconds) {
  Transform fromReference;
  if (!getReference().invert(fromReference)) return;  // too small to be seen
  for (int i = 0; i < count_;) {
    Particle& p = particles_[i];
    p.timeToLive -= seconds;
    if (p.timeToLive <= 0) {
      --count_;
      if (i != count_) moveParticle(count_, i);
      continue;
    }
    const float distance = std::hypot(p.position.x, p.position.y);
    const Vec2 outwards = distance > 0 ? p.position * (1 / distance) : Vec2{};
    const Vec2 acceleration =
        gravity + outwards * p.radialAcceleration + Vec2{-outwards.y, outwards.x} * p.tangentialAcceleration;
    p.velocity = p.velocity + acceleration * seconds;
    p.position = p.position + p.velocity * seconds;
    p.color.r += p.deltaColor.r * seconds;
    p.color.g += p.deltaColor.g * seconds;
    p.color.b += p.deltaColor.b * seconds;
    p.color.a += p.deltaColor.a * seconds;
    p.size = std::max(0.f, p.size + p.deltaSize * seconds);
    p.rotation += p.deltaRotation * seconds;
    updateQuad(p, i, p.position + fromReference(p.start));
    ++i;
  }
}

void ParticleSystem::updateQuad(Particle& particle, int index, Vec2 position) {
  const ColorF& c = particle.color;
  const auto byte = [](float part) { return uint8_t(std::clamp(part, 0.f, 1.f) * 255); };
  const float half = particle.size / 2, radians = -particle.rotation * kDegree;
  const Vec2 right = Vec2{std::cos(radians), std::sin(radians)} * half, up{-right.y, right.x};
  const Vec2 corners[] = {position - right - up, position + right - up, position - right + up,
                          position + right + up};
  for (int i = 0; i < 4; ++i) {
    Vertex& corner = quads_[size_t(index) * 4 + i];
    corner = {corners[i].x,    corners[i].y,    corner.u,        corner.v,
              byte(c.r * c.a), byte(c.g * c.a), byte(c.b * c.a), byte(c.a)};
  }
}

void ParticleSystem::draw(Renderer& renderer, const Transform& toWorld, float opacity) {
  if (!frame_ || opacity <= 0) return;
  for (int i = 0; i < count_; ++i) {
    Vertex* corners = renderer.add(getTexture(), blend_, 1);
    for (int corner = 0; corner < 4; ++corner) {
      Vertex v = quads_[size_t(i) * 4 + corner];
      const Vec2 place = toWorld({v.x, v.y});
      v.x = place.x;
      v.y = place.y;
      for (uint8_t* part : {&v.r, &v.g, &v.b, &v.a}) *part = uint8_t(float(*part) * opacity);
      corners[corner] = v;
    }
  }
}

ParticleBatch* ParticleBatch::create(Texture* texture) {
  return eng::create<ParticleBatch>(texture);
}

bool ParticleBatch::init(Texture* texture) {
  texture_ = texture;
  return texture != nullptr;
}

void ParticleBatch::addChild(Node* child, int z, int tag) {
  auto* system = dynamic_cast<ParticleSystem*>(child);
  if (!ENG_CHECK(system, "a particle batch holds only particle systems")) return;
  Node::addChild(child, z, tag);
  system->setBatch(this);
}

void ParticleBatch::removeChild(Node* child, bool cleanup) {
  const Ref<ParticleSystem> system = dynamic_cast<ParticleSystem*>(child);
  Node::removeChild(child, cleanup);
  if (system && !system->getParent()) system->setBatch(nullptr);
}

}  // namespace eng
