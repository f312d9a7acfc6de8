/*
 * Shows one alliance from the record that the caller hands over, with a button to apply to it.
 * init() builds it all in one go: labels, the scrolling introduction, then the button. The text
 * isn't refreshed later, so a president whose name isn't known yet stays a number.
 */
#include "GameLayer/LayerModule/AllianceLayer/AllianceInfoLayer.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "LocalizedString.h"

using namespace eng;

bool AllianceInfoLayer::init(const AllianceBasicInfo& alliance) {
  if (!WindowLayer::init(LocalizedString("联盟信息"), {310, 220})) return false;
  const std::pair<const char*, std::string> lines[] = {{"联盟:", alliance.name},
                                                       {"盟主:", MemberName(alliance.president)},
                                                       {"建设值:", std::to_string(alliance.construction)},
                                                       {"人数:", std::to_string(alliance.memberCount)},
                                                       {"等级:", std::to_string(alliance.level)},
                                                       {"排行:", std::to_string(alliance.rank)}};
  Vec2 place{35, 165};
  for (const auto& [title, value] : lines) {
    parts::text(this, LocalizedString(title), place, 12, parts::kLeft);
    parts::text(this, value, place + Vec2{44, 0}, 12, parts::kLeft);
    // Fills two columns from left to right: after x 35 comes 192 in the same row, after 192 comes
    // 35, 20 lower, so the six lines take the rows 165, 145 and 125.
    place = place.x < 100 ? Vec2{192, place.y} : Vec2{35, place.y - 20};
  }

  ScrollView* view = ScrollView::create(Size{240, 50});
  view->setDirection(ScrollDirection::Vertical);
  view->setPosition(35, 55);
  addChild(view);
  Label* introduction = Label::create(alliance.introduction, {.box = {240, 0}, .align = Align::Left});
  introduction->setColor(colors::black);
  SetListCells(view, {introduction});

  // Copies the id, as the reference to the record needn't outlive init() but the button does.
  const auto apply = [this, id = alliance.id] {
    playWAV("Sound/btn_click.wav");
    ApplyToAlliance(this, id, "您退出联盟未满一天,现在不能加入联盟!");
  };
  parts::button(getMenu(), "btn_small_null", {155, 34}, call(this, apply), LocalizedString("申请加入"));
  closeUnless(this, isWithoutAlliance);
  return true;
}
