#pragma once

#include <string>

#include "engine/graphics/NineSlice.h"

/// A frame of any size, made of a small picture that is cut into 3 × 3 equal cells.
class DecoratedBox : public eng::NineSlice {
 public:
  /// A frame of whole cells: its size is rounded down to them. It is drawn half a cell to the left of its
  /// place and half a cell below it; the screens' layouts count on that.
  static DecoratedBox* decoratedBoxWithFile(const std::string& file, float width, float height);
  /// A frame of exactly this size: its edges and its middle are stretched.
  static DecoratedBox* newDecoratedBoxWithFile(const std::string& file, float width, float height);

  void resizeToWidth(float width, float height);
  void newResizeToWidth(float width, float height);
  float getCellSizeX() const { return getOriginalSize().width / 3; }
  float getCellSizeY() const { return getOriginalSize().height / 3; }

  void draw(eng::Renderer& renderer, const eng::Transform& toWorld, float opacity) override;

 private:
  int columns_ = 0, rows_ = 0;  // of a frame of whole cells
  bool isTiled_ = false;
};
