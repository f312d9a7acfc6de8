#pragma once

/// A screen that refreshes itself twice a second while it is shown; see `CGeneralLayerManage`.
class ViewUpdateDelegate {
 public:
  virtual void Update(float dt) = 0;
};
