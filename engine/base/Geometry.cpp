#include "engine/base/Geometry.h"

#include <cmath>

namespace eng {

bool Transform::invert(Transform& result) const {
  const float det = a * d - b * c;
  if (!std::isfinite(det) || det == 0 || !std::isfinite(tx) || !std::isfinite(ty)) return false;
  result = {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
  return true;
}

Rect Transform::bounds(const Rect& r) const {
  const Vec2 p[] = {(*this)({r.x, r.y}), (*this)({r.maxX(), r.y}), (*this)({r.x, r.maxY()}),
                    (*this)({r.maxX(), r.maxY()})};
  const auto [x0, x1] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
  const auto [y0, y1] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
  return {x0, y0, x1 - x0, y1 - y0};
}

}  // namespace eng
