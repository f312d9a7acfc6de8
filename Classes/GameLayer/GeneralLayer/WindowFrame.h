#pragma once

#include <string>

#include "engine/scene/Node.h"

/// What all windows are drawn on: a wooden frame, a light panel in it and a leaf in each corner. A scene file
/// writes `<node class="WindowFrame" size="436.8 324"/>`.
class WindowFrame : public eng::Node {
 public:
  ENG_CREATE(WindowFrame)
  bool init() override { return true; }
  bool init(eng::Size size, const std::string& title);

  /// A lower panel leaves room for a row of tabs over it.
  void leaveRoomForTabs();
  void setContentSize(eng::Size size) override;

 private:
  void build();

  std::string title_;
  bool hasTabs_ = false;
};
