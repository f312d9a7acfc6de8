#include "GameLayer/LayerModule/CampaignLayer/GiftRow.h"

#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/BagLayer/PrizeCell.h"
#include "LocalizedString.h"

using namespace eng;

bool GiftRow::init(const std::string& text, const std::map<int, int>& prizes) {
  setContentSize(kSize);
  parts::panel(this, {kSize.width / 2, kSize.height / 2}, {400, 73});
  parts::text(this, text, {18, 60}, 10, parts::kLeft);
  Vec2 place{15, 3};
  for (const auto& [id, count] : prizes) {
    PrizeCell* prize = PrizeCell::create(id, count);
    prize->setPosition(place);
    addChild(prize);
    place.x += PrizeCell::kSize.width;
  }
  return true;
}

MenuItemButton* GiftRow::addClaimButton(State state, Callback<> claim) {
  const char* titles[] = {LocalizedString("未达成"), LocalizedString("可领取"), LocalizedString("已领取")};
  const auto click = [claim = std::move(claim)] {
    playWAV("Sound/btn_click.wav");
    claim();
  };
  Menu* menu = Menu::create();
  addChild(menu);
  MenuItemButton* button = parts::button(menu, "btn_small_null", {360, 24}, call(this, click), titles[state]);
  button->setScale(0.8f);
  button->setEnabled(state == Claimable);
  return button;
}
