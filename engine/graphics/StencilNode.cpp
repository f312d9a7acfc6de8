#include "engine/graphics/StencilNode.h"

#include "engine/graphics/Renderer.h"

namespace eng {

bool StencilNode::init(Node* stencil) {
  stencil_ = stencil;
  return true;
}

void StencilNode::visit(Renderer& renderer, const Transform& parent, float parentOpacity) {
  if (!isVisible()) return;
  renderer.beginMask();
  if (stencil_) stencil_->visit(renderer, parent * getNodeToParentTransform(), 1);
  renderer.useMask(inverted_);
  Node::visit(renderer, parent, parentOpacity);
  renderer.endMask();
}

}  // namespace eng
