#pragma once

#include "engine/graphics/SpriteFrame.h"

/// A picture of animated particles. It ends half a pixel inside its rectangle, so that its neighbours in the
/// texture never show at its edges.
class ParticleFrame : public eng::SpriteFrame {
 public:
  /// `points` from the texture's top left.
  static ParticleFrame* create(eng::Texture* texture, const eng::Rect& points);
  /// As the sprite frame's, in pixels.
  static ParticleFrame* create(eng::Texture* texture, const eng::Rect& pixels, bool rotated,
                               eng::Vec2 trimmed, eng::Size original);
};
