#pragma once

#include "GameLayer/GeneralLayer/WindowLayer.h"

/// A small window with an announcement's text.
class CampaignDetailLayer : public WindowLayer {
 public:
  static CampaignDetailLayer* createWithContent(const std::string& text) {
    return eng::create<CampaignDetailLayer>(text);
  }
  bool init(const std::string& text);
};

/// A text that the player can scroll where it is longer than its place.
void addScrolledText(eng::Node* parent, const std::string& text, const eng::Rect& place, float fontSize);
