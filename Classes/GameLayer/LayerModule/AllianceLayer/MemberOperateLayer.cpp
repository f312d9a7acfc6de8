#include "GameLayer/LayerModule/AllianceLayer/MemberOperateLayer.h"

#include "FormatText.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "LocalizedString.h"

using namespace eng;

bool MemberOperateLayer::init(unsigned player) {
  if (!WindowLayer::init(MemberName(player), {340, 220})) return false;
  player_ = player;
  alliances()->UpdateAInfo();
  AllianceInfo own;
  alliances()->GetAInfo(own);
  const AllianceRules::Position position = own.positionOf(player);
  const bool isManager = position == AllianceRules::Manager;
  if (alliances()->GetAPos() == AllianceRules::President) {
    addChoice("禅让", &MemberOperateLayer::handOver);
    if (isManager) addChoice("撤职", &MemberOperateLayer::demote);
    if (!isManager) addChoice("元老", &MemberOperateLayer::appoint);
  }
  if (!isManager) addChoice("移除", &MemberOperateLayer::expel);
  choose(0);

  parts::button(getMenu(), "btn_null", {110, 45}, call(this, &MemberOperateLayer::confirm),
                LocalizedString("确定"));
  const auto cancel = [this] {
    playWAV("Sound/btn_click.wav");
    removeFromParent();
  };
  parts::button(getMenu(), "btn_null", {230, 45}, call(this, cancel), LocalizedString("取消"));
  // He may leave, or resign, meanwhile.
  closeUnless(this, [player, position](const AllianceInfo& now) {
    return mayRecruit(now) && now.positionOf(player) == position;
  });
  return true;
}

void MemberOperateLayer::addChoice(const char* title, Act act) {
  const size_t index = choices_.size();
  const auto press = [this, index] {
    playWAV("Sound/btn_click.wav");
    choose(index);
  };
  auto* button = SelectedButton::buttonWithTitle({100, 34}, LocalizedString(title), 12, call(this, press),
                                                 colors::black, "HYb1gj");
  button->setPosition(80 + 100 * float(index), 120);
  addChild(button);
  choices_.push_back({button, act});
}

void MemberOperateLayer::choose(size_t choice) {
  choices_[chosen_].button->unselected();
  chosen_ = choice;
  choices_[chosen_].button->selected();
}

void MemberOperateLayer::confirm() {
  playWAV("Sound/btn_click.wav");
  (this->*choices_[chosen_].act)();
}

Callback<> MemberOperateLayer::succeed(const char* text) {
  return call(this, [this, text] {
    AlertTell(LocalizedString(text));
    removeFromParent();
  });
}

void MemberOperateLayer::handOver() {
  const auto send = [this] {
    whenDone(alliances()->PresidentTransfer(player_), succeed("禅让成功!"), "禅让失败!");
  };
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      LocalizedFormat("你确定要把盟主的职位让给 %s 吗?", "", {MemberName(player_)}), kAlertAsks,
      call(this, send));
}

void MemberOperateLayer::appoint() {
  AllianceInfo own;
  alliances()->GetAInfo(own);
  if (own.managers.size() >= AllianceRules::kMostManagers)
    return AlertTell(LocalizedString("元老数量已达上限"));
  whenDone(alliances()->ApointManager(player_), succeed("任命元老成功!"), "任命元老失败!");
}

void MemberOperateLayer::demote() {
  whenDone(alliances()->RemoveManager(player_), succeed("撤职成功!"), "操作失败!");
}

void MemberOperateLayer::expel() {
  whenDone(alliances()->RemoveMember(player_), succeed("移除成功!"), "操作失败!");
}
