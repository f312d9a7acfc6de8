#pragma once

#include "engine/graphics/Sprite.h"

namespace eng {

/// Parent of many sprites of one texture.
class BatchNode : public Node {
 public:
  static BatchNode* create(Texture* texture);
  static BatchNode* createWithFile(const std::string& file);
  bool init(Texture* texture);
  Texture* getTexture() const { return texture_; }

 private:
  Ref<Texture> texture_;
};

}  // namespace eng
