#pragma once

#include "engine/scene/Node.h"

namespace eng {

/// Shows its children only where the stencil node draws; inverted, only where it doesn't (a hole).
class StencilNode : public Node {
 public:
  ENG_CREATE(StencilNode)
  bool init() override { return true; }
  bool init(Node* stencil);
  void setInverted(bool inverted) { inverted_ = inverted; }
  void visit(Renderer& renderer, const Transform& parent, float parentOpacity) override;

 private:
  Ref<Node> stencil_;
  bool inverted_ = false;
};

}  // namespace eng
