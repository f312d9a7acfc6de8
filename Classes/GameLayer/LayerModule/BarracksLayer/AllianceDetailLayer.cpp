/*
 * Draws an army as a table with a column for each entry of counts: picture, level and number below
 * one another. Everything is placed from the window's top, so a greater height leaves free room at
 * the bottom.
 */
#include "GameLayer/LayerModule/BarracksLayer/AllianceDetailLayer.h"

#include "GameLayer/GeneralLayer/WindowParts.h"
#include "LocalizedString.h"

using namespace eng;

bool AllianceDetailLayer::init(const PlayerArmyInfo& army, float height) {
  if (!WindowLayer::init(LocalizedString("盟军详情", "标题"), {330, height})) return false;
  float y = height - 68;
  for (const char* head : {"军队", "等级", "数量"}) {
    parts::text(this, LocalizedString(head, head), {22, y}, 12, parts::kLeft);
    y -= 40;
  }
  for (size_t i = 0; i < army.counts.size(); ++i) {
    // One index picks picture, level and count, so levels needs at least as many entries as
    // counts.
    const float x = 75 + 42 * float(i);
    parts::sprite(this, "army_img_" + std::to_string(i) + ".png", {x, height - 68}, 0.4f);
    parts::text(this, std::to_string(army.levels[i]), {x, height - 108});
    parts::text(this, std::to_string(army.counts[i]), {x, height - 148});
  }
  return true;
}
