#include "GameLayer/LayerModule/AllianceLayer/AllianceContributeLayer.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "LocalizedString.h"

using namespace eng;

bool AllianceContributeLayer::init() {
  constexpr Vec2 kTrack{167, 140};
  const Rect insets{1, 10, 0.5f, 1};
  step_ = std::max(localData<LocalAllianceData>()->getAInitData().goldPerContribution, 1);
  parts::panel(this, {217, 112}, {403, 186});
  parts::text(this, LocalizedString("每天贡献足够的资源给联盟,可以领取联盟福利一次."), {20, 238}, 12,
              parts::kLeft);
  parts::text(this, LocalizedString("当前贡献/领取联盟福利所需贡献:"), {20, 219}, 12, parts::kLeft);
  points_ = parts::text(this, "", {218, 219}, 12, parts::kLeft);

  parts::sprite(this, "resource_gold.png", {45, kTrack.y});
  NineSlice* track = NineSlice::createWithFile("progress_bar_bg.png", insets);
  track->setPreferredSize({180, 21});
  track->setPosition(kTrack);
  addChild(track);
  slider_ = Slider::createFromFrame("sword.png", "progress_bar_yellow.png", insets,
                                    call(this, &AllianceContributeLayer::show), {180, 20});
  slider_->setPosition(kTrack);
  addChild(slider_, 1);
  cost_ = parts::text(this, "", {300, kTrack.y});

  Menu* menu = Menu::create();
  button_ =
      parts::button(menu, "btn_small_null", {370, kTrack.y}, call(this, &AllianceContributeLayer::contribute),
                    LocalizedString("贡献", "联盟贡献－贡献资源按钮"));
  addChild(menu);
  follow(this, &AllianceContributeLayer::show);
  return true;
}

void AllianceContributeLayer::show() {
  const int gold = int(playerData<PlayerSceneData>()->GetModuleProperty(Property::Gold));
  if (slider_->getMaximum() != gold) {
    slider_->setMaximum(gold);
    slider_->setValue(slider_->getValue());
  }
  button_->setEnabled(getPoints() > 0);
  cost_->setString(SeperateIntWithChar(getPoints() * step_));

  AllianceInfo own;
  AMemberState state;
  if (alliances()->GetAInfo(own) != 0 || alliances()->GetAMState(state) != 0) return;
  const std::string more = getPoints() ? "+" + std::to_string(getPoints()) : "";
  points_->setString(
      std::to_string(state.points) + more + "/" +
      std::to_string(localData<LocalAllianceData>()->getALevelDataOne(own.level).welfareContribution));
}

void AllianceContributeLayer::contribute() {
  playWAV("Sound/btn_click.wav");
  const int gold = getPoints() * step_;  // whole points only
  slider_->setValue(gold);
  const auto given = [this] {
    slider_->setValue(0);
    show();
  };
  whenDone(alliances()->Contribute(gold), call(this, given));
}
