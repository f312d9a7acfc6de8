#include "engine/graphics/Sprite.h"

#include "engine/scene/Director.h"

namespace eng {

Sprite::Sprite() {
  setAnchorPoint(0.5f, 0.5f);
}

Sprite* Sprite::create() {
  return eng::create<Sprite>();
}

Sprite* Sprite::createWithFrame(SpriteFrame* frame) {
  Sprite* sprite = create();
  sprite->setDisplayFrame(frame);
  return sprite;
}

Sprite* Sprite::createWithFrameName(const std::string& name) {
  return createWithFrame(SpriteFrameCache::shared()->find(name));
}

Sprite* Sprite::createWithFile(const std::string& file) {
  return createWithTexture(TextureCache::shared()->add(file));
}

Sprite* Sprite::createWithFile(const std::string& file, const Rect& points) {
  return createWithTexture(TextureCache::shared()->add(file), points);
}

Sprite* Sprite::createWithTexture(Texture* texture) {
  return createWithFrame(SpriteFrame::create(texture));
}

Sprite* Sprite::createWithTexture(Texture* texture, const Rect& points) {
  Sprite* sprite = createWithTexture(texture);
  if (texture) sprite->setTextureRect(points);
  return sprite;
}

void Sprite::setDisplayFrame(SpriteFrame* frame) {
  if (!frame) return;
  frame_ = frame;
  setContentSize(frame->getOriginalSize());
}

void Sprite::setDisplayFrame(const std::string& name) {
  setDisplayFrame(SpriteFrameCache::shared()->find(name));
}

void Sprite::setTexture(Texture* texture) {
  setDisplayFrame(SpriteFrame::create(texture));
}

void Sprite::setTextureRect(const Rect& points) {
  const float scale = Director::shared()->getContentScaleFactor();
  setDisplayFrame(SpriteFrame::create(getTexture(), {points.origin() * scale, points.size() * scale}));
}

void Sprite::draw(Renderer& renderer, const Transform& toWorld, float opacity) {
  if (!frame_ || opacity <= 0 || !renderer.isVisible(toWorld, Rect({}, frame_->getOriginalSize()))) return;
  setQuad(renderer.add(frame_->getTexture(), blend_, 1), toWorld, frame_->getBox(), Tint(getColor(), opacity),
          frame_->getToTexture(), frame_->getBox());
}

}  // namespace eng
