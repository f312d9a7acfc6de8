#include "engine/graphics/RenderTexture.h"

#include <cmath>

#include "engine/scene/Director.h"

namespace eng {

RenderTexture::RenderTexture() {
  setAnchorPoint(0.5f, 0.5f);
}

bool RenderTexture::init(Size size) {
  const float scale = Director::shared()->getContentScaleFactor();
  Texture* texture =
      eng::create<Texture>(int(std::ceil(size.width * scale)), int(std::ceil(size.height * scale)));
  if (!texture) return false;
  sprite_ = Sprite::createWithTexture(texture);
  sprite_->setAnchorPoint(0, 0);
  setContentSize(sprite_->getContentSize());
  addChild(sprite_);
  begin();
  end();
  return true;
}

void RenderTexture::begin() {
  Renderer::shared()->beginTexture(sprite_->getTexture(), getContentSize());
}

void RenderTexture::drawNode(Node* node) {
  if (node) node->visit(*Renderer::shared(), {}, 1);
}

void RenderTexture::end() {
  Renderer::shared()->endTexture();
}

Image RenderTexture::readImage() const {
  Renderer* renderer = Renderer::shared();
  renderer->beginTexture(sprite_->getTexture(), getContentSize(), false);
  Image image = renderer->read();
  renderer->endTexture();
  return image;
}

}  // namespace eng
