#include "GameLayer/LayerModule/CampaignLayer/CampaignDetailLayer.h"

#include "GameLayer/GeneralLayer/UIHelper.h"
#include "LocalizedString.h"
#include "engine/text/Label.h"

using namespace eng;

bool CampaignDetailLayer::init(const std::string& text) {
  if (!WindowLayer::init(LocalizedString("活动详情", "标题"), {350, 220})) return false;
  addScrolledText(this, text, {25, 25, 300, 150}, 14);
  return true;
}

void addScrolledText(Node* parent, const std::string& text, const Rect& place, float fontSize) {
  Label* label = Label::create(text, {.size = fontSize, .box = {place.width, 0}, .align = Align::Left});
  label->setColor(colors::black);
  ScrollView* view = ScrollView::create(place.size());
  view->setPosition(place.origin());
  SetListCells(view, {label});
  parent->addChild(view);
}
