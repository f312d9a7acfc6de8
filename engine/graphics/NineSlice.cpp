#include "engine/graphics/NineSlice.h"

namespace eng {

namespace {

/// The picture along one axis: where it is cut, and where the cuts lie on the node.
struct Cuts {
  float from[4], to[4];

  /// Between its borders `low` and `high` the picture stretches to `length`; too long borders shrink in
  /// proportion. Outside `first` to `last` the picture was trimmed.
  Cuts(float picture, float low, float high, float length, float first, float last) {
    const float shrink = low + high > length ? length / (low + high) : 1;
    const float edges[] = {0, low, picture - high, picture};
    const float places[] = {0, low * shrink, length - high * shrink, length};
    for (int i = 0; i < 4; ++i) {
      from[i] = std::clamp(edges[i], first, last);
      to[i] = places[i];
      if (from[i] == edges[i]) continue;
      for (int part = 0; part < 3; ++part) {
        if (from[i] < edges[part] || from[i] > edges[part + 1] || edges[part] == edges[part + 1]) continue;
        to[i] = places[part] +
                (places[part + 1] - places[part]) * (from[i] - edges[part]) / (edges[part + 1] - edges[part]);
      }
    }
  }
};

}  // namespace

NineSlice::NineSlice() {
  setAnchorPoint(0.5f, 0.5f);
}

NineSlice* NineSlice::create() {
  return eng::create<NineSlice>();
}

NineSlice* NineSlice::createWithFrame(SpriteFrame* frame, const Rect& centre) {
  NineSlice* slice = create();
  slice->setSpriteFrame(frame, centre);
  return slice;
}

NineSlice* NineSlice::createWithFrameName(const std::string& name, const Rect& centre) {
  return createWithFrame(SpriteFrameCache::shared()->find(name), centre);
}

NineSlice* NineSlice::createWithFile(const std::string& file, const Rect& centre) {
  return createWithFrame(SpriteFrame::create(TextureCache::shared()->add(file)), centre);
}

void NineSlice::setSpriteFrame(SpriteFrame* frame, const Rect& centre) {
  if (!frame) return;
  const Size size = frame->getOriginalSize();
  if (!frame_ && getContentSize() == Size{}) setContentSize(size);
  frame_ = frame;
  if (centre == Rect{}) {
    centre_ = {size.width / 3, size.height / 3, size.width / 3, size.height / 3};
    return;
  }
  const float left = std::clamp(centre.x, 0.f, size.width), top = std::clamp(centre.y, 0.f, size.height);
  centre_ = {left, top, std::clamp(centre.maxX(), left, size.width) - left,
             std::clamp(centre.maxY(), top, size.height) - top};
}

Size NineSlice::getOriginalSize() const {
  return frame_ ? frame_->getOriginalSize() : Size{};
}

void NineSlice::draw(Renderer& renderer, const Transform& toWorld, float opacity) {
  if (!frame_ || opacity <= 0 || !renderer.isVisible(toWorld, Rect({}, getContentSize()))) return;
  const Size picture = frame_->getOriginalSize(), size = getContentSize();
  const Rect& box = frame_->getBox();
  const Cuts x(picture.width, centre_.x, picture.width - centre_.maxX(), size.width, box.x, box.maxX());
  const Cuts y(picture.height, picture.height - centre_.maxY(), centre_.y, size.height, box.y, box.maxY());
  const Tint tint(getColor(), opacity);
  Vertex* corners = renderer.add(frame_->getTexture(), Blend::Normal, 9);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column, corners += 4) {
      const auto part = [&](const float(&xs)[4], const float(&ys)[4]) {
        return Rect{xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
      };
      setQuad(corners, toWorld, part(x.to, y.to), tint, frame_->getToTexture(), part(x.from, y.from));
    }
  }
}

}  // namespace eng
