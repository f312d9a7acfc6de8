#include "GameLayer/GeneralLayer/DecoratedBox.h"

using namespace eng;

static DecoratedBox* boxOf(const std::string& file) {
  auto* box = create<DecoratedBox>();
  box->setSpriteFrame(SpriteFrame::create(TextureCache::shared()->add(file)));
  return box;
}

DecoratedBox* DecoratedBox::decoratedBoxWithFile(const std::string& file, float width, float height) {
  DecoratedBox* box = boxOf(file);
  box->resizeToWidth(width, height);
  return box;
}

DecoratedBox* DecoratedBox::newDecoratedBoxWithFile(const std::string& file, float width, float height) {
  DecoratedBox* box = boxOf(file);
  box->newResizeToWidth(width, height);
  return box;
}

void DecoratedBox::resizeToWidth(float width, float height) {
  const Size cell{getCellSizeX(), getCellSizeY()};
  isTiled_ = true;
  columns_ = cell.width > 0 ? std::max(0, int(width / cell.width)) : 0;
  rows_ = cell.height > 0 ? std::max(0, int(height / cell.height)) : 0;
  setPreferredSize({float(columns_) * cell.width, float(rows_) * cell.height});
}

void DecoratedBox::newResizeToWidth(float width, float height) {
  isTiled_ = false;
  setPreferredSize({width, height});
}

void DecoratedBox::draw(Renderer& renderer, const Transform& toWorld, float opacity) {
  if (!isTiled_) return NineSlice::draw(renderer, toWorld, opacity);
  const SpriteFrame* frame = getSpriteFrame();
  const Size cell{getCellSizeX(), getCellSizeY()};
  const Vec2 corner{-cell.width / 2, -cell.height / 2};
  if (!frame || opacity <= 0 || !renderer.isVisible(toWorld, Rect(corner, getContentSize()))) return;
  const auto part = [](int i, int first, int last) { return i == first ? 0.f : i == last ? 2.f : 1.f; };
  const Tint tint(getColor(), opacity);
  for (int row = 0; row < rows_; ++row) {
    for (int column = 0; column < columns_; ++column) {
      const Vec2 place{float(column) * cell.width, float(row) * cell.height};
      // A single column shows the left cells, a single row the upper ones.
      const Vec2 source{part(column, 0, columns_ - 1) * cell.width,
                        (2 - part(row, rows_ - 1, 0)) * cell.height};
      setQuad(renderer.add(frame->getTexture(), Blend::Normal, 1), toWorld, {corner + place, cell}, tint,
              frame->getToTexture(), {source, cell});
    }
  }
}
