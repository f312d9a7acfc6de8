#include "engine/graphics/BatchNode.h"

namespace eng {

BatchNode* BatchNode::create(Texture* texture) {
  return eng::create<BatchNode>(texture);
}

BatchNode* BatchNode::createWithFile(const std::string& file) {
  return create(TextureCache::shared()->add(file));
}

bool BatchNode::init(Texture* texture) {
  texture_ = texture;
  return texture != nullptr;
}

}  // namespace eng
