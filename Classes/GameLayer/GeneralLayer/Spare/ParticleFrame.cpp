#include "GameLayer/GeneralLayer/Spare/ParticleFrame.h"

#include "engine/scene/Director.h"

using namespace eng;

ParticleFrame* ParticleFrame::create(Texture* texture, const Rect& points) {
  const float scale = Director::shared()->getContentScaleFactor();
  return create(texture, Rect(points.origin() * scale, points.size() * scale), false, {}, {});
}

ParticleFrame* ParticleFrame::create(Texture* texture, const Rect& pixels, bool rotated, Vec2 trimmed,
                                     Size original) {
  const Rect inner(pixels.x + 0.5f, pixels.y + 0.5f, pixels.width - 1, pixels.height - 1);
  return texture ? eng::create<ParticleFrame>(texture, inner, rotated, trimmed, original) : nullptr;
}
