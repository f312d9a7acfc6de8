#pragma once

#include "engine/scene/Layer.h"

/// A tip with the name of goods and what they do. It goes when it is touched; other touches pass.
class ItemShowLayer : public eng::Layer {
 public:
  static constexpr int kTag = 200;

  ENG_CREATE(ItemShowLayer)
  bool init(int id);
  bool init(const std::string& name, const std::string& text, float roomBelow = 0);
  /// Beside the node, in the place of an earlier tip.
  void showOnScreen(const eng::Node* node);
  /// The same on a window, with which it goes: its middle stands so far above the node's.
  void showOnWindow(eng::Node* window, const eng::Node* node, float rise);

  bool onTouchBegan(eng::Touch* touch, eng::TouchEvent* event) override;
};
