#include "GameLayer/LayerModule/AllianceLayer/AllianceBaseInfoLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceInviteLayer.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"
#include "LocalizedString.h"
#include "engine/touch/Touch.h"

using namespace eng;

static constexpr Vec2 kTopLeft{0, 1};

bool AllianceBaseInfoLayer::init() {
  if (!Layer::init()) return false;
  takeTouches(kDefaultPriority, false);
  parts::panel(this, {117.5f, 152.5f}, {207, 215});
  const char* const titles[] = {"联盟", "等级",     "排名",      "盟主",  "联盟ID",
                                "人数", "军事积分", "攻击/防御", "建设值"};
  float y = 243;
  for (size_t i = 0; i < values_.size(); ++i, y -= 21) {
    parts::text(this, LocalizedString(titles[i]), {25, y}, 12, kTopLeft);
    values_[i] = parts::text(this, "", {100, y}, 12, kTopLeft);
  }

  menu_ = Menu::create();
  addChild(menu_, 6);
  const auto add = [this](const char* title, float x, void (AllianceBaseInfoLayer::*press)()) {
    const auto click = [this, press] {
      playWAV("Sound/btn_click.wav");
      (this->*press)();
    };
    return parts::button(menu_, "btn_green", {x, 32}, call(this, click), title, 10);
  };
  upgrade_ = add(LocalizedString("升级"), 45, &AllianceBaseInfoLayer::upgrade);
  review_ = add(LocalizedString("审核"), 115, &AllianceBaseInfoLayer::review);
  leave_ = add(LocalizedString("退出"), 186, &AllianceBaseInfoLayer::leave);

  addText(notice_, LocalizedString("公告:"), "", 230, 96, &AllianceInfoDataManage::ModifyNotice);
  addText(introduction_, LocalizedString("简介:"), "+", 114, 86, &AllianceInfoDataManage::ModifyIntorduce);
  follow(this, &AllianceBaseInfoLayer::show);
  scheduleUpdate();
  return true;
}

// --- the texts

void AllianceBaseInfoLayer::addText(Text& text, const char* title, const char* placeholder, float top,
                                    float height, Change change) {
  constexpr float kLeft = 225, kWidth = 188;
  parts::text(this, title, {kLeft - 2, top + 10}, 12, parts::kLeft);
  NineSlice* box = NineSlice::createWithFile("shurukuang.png", {3, 3, 1, 1});
  box->setPreferredSize({kWidth + 3, height + 2});
  box->setAnchorPoint(kTopLeft);
  box->setPosition(kLeft - 2, top + 2);
  addChild(box, 2);

  text.field = TextField::create(placeholder, {.box = {kWidth, 0}, .align = Align::Left});
  text.field->setColor(colors::black);
  text.field->setAnchorPoint(0, 0);
  text.view = ScrollView::create(Size{kWidth, height}, text.field);
  text.view->setDirection(ScrollDirection::Vertical);
  text.view->setPosition(kLeft, top - height);
  addChild(text.view, 2);
  const auto press = [this, &text, change] { save(text, change); };
  text.save =
      parts::button(menu_, "btn_green", {393, top + 11}, call(this, press), LocalizedString("保存"), 10);
  text.save->setScale(0.7f);
  text.save->setVisible(false);
}

/// A short text begins at the top of its box; of a longer one the player sees the end while he writes it.
void AllianceBaseInfoLayer::update(float) {
  for (Text* text : {&notice_, &introduction_}) {
    const float room = text->view->getViewSize().height - text->field->getContentSize().height;
    const float place = text->field->isAttached() ? std::max(room, 0.f) : room;
    if (std::exchange(text->place, place) != place) text->view->setContentOffset({0, place});
  }
}

void AllianceBaseInfoLayer::showText(Text& text, const std::string& saved) {
  if (text.shown == saved) return;
  if (text.field->getText() == text.shown) text.field->setText(saved);  // else the player is changing it
  text.shown = saved;
}

bool AllianceBaseInfoLayer::mayEdit() const {
  return AllianceRules::mayRecruit(alliances()->GetAPos());
}

bool AllianceBaseInfoLayer::onTouchBegan(Touch*, TouchEvent*) {
  return mayEdit();
}

void AllianceBaseInfoLayer::onTouchEnded(Touch* touch, TouchEvent*) {
  if (touch->hasMoved()) return;
  for (Text* text : {&notice_, &introduction_}) {
    if (text->view->isTouchableAt(touch->getLocation())) {
      text->field->attach();
      text->save->setVisible(true);
    } else {
      text->field->detach();
    }
  }
}

void AllianceBaseInfoLayer::save(Text& text, Change change) {
  playWAV("Sound/btn_click.wav");
  const std::string typed = text.field->getText();
  if (typed.size() > AllianceRules::kLongestText)
    return AlertTell(LocalizedFormat("内容超过%d个字符.", "", {typed.size() - AllianceRules::kLongestText}));
  text.field->detach();
  whenDone((alliances()->*change)(typed), call(this, [&text] { text.save->setVisible(false); }),
           kOperationFailed);
}

// --- the alliance

void AllianceBaseInfoLayer::show() {
  if (alliances()->GetAInfo(own_) != 0 || own_.id == 0) return;
  const ALevelDataStr level = localData<LocalAllianceData>()->getALevelDataOne(own_.level);
  const auto outOf = [](int value, int most) { return std::to_string(value) + "/" + std::to_string(most); };
  const std::string texts[] = {own_.name,
                               std::to_string(own_.level),
                               own_.rank < 1 ? "--" : std::to_string(own_.rank),
                               MemberName(own_.president),
                               std::to_string(own_.id),
                               outOf(own_.memberCount, level.members)};
  for (size_t i = 0; i < std::size(texts); ++i) values_[i]->setString(texts[i]);
  values_[8]->setString(outOf(own_.construction, level.pointsToNext));
  if (AWarInfo war; alliances()->GetAWarPointInof(war) == 0) {
    values_[6]->setString(std::to_string(war.points));
    values_[7]->setString(outOf(int(war.attack), int(war.defence)));
  }
  showText(notice_, own_.notice);
  showText(introduction_, own_.introduction);

  const AllianceRules::Position position = alliances()->GetAPos();
  upgrade_->setEnabled(position == AllianceRules::President);
  review_->setEnabled(AllianceRules::mayRecruit(position));
  leave_->setTitleString(LocalizedString(position == AllianceRules::President ? "解散联盟"
                                         : position == AllianceRules::Manager ? "辞职"
                                                                              : "退出"));
  FetchPlayers({int(own_.president)}, asked_);
}

void AllianceBaseInfoLayer::upgrade() {
  const ALevelDataStr level = localData<LocalAllianceData>()->getALevelDataOne(own_.level);
  if (own_.level >= localData<LocalAllianceData>()->getAInitData().highestLevel)
    return AlertTell(LocalizedString("联盟已达最高级."));
  if (playerData<LordDataManage>()->GetModuleProperty(Property::LordLevel) < level.lordLevel)
    return AlertTell(LocalizedFormat("盟主达到%d级才可以升级联盟.", "", {level.lordLevel}));
  // The members may have given enough since: the server knows.
  whenDone(alliances()->UpgradeAlliance(), {},
           own_.construction < level.pointsToNext ? "当前联盟建设值不足,需要更多成员贡献更多资源."
                                                  : "联盟升级失败,请重试!");
}

void AllianceBaseInfoLayer::review() {
  AllianceInviteLayer::create()->open();
}

void AllianceBaseInfoLayer::leave() {
  const auto ask = [this](const char* question, auto operation) {
    const auto send = [operation] {
      whenDone((alliances()->*operation)(), {}, kOperationFailed,
               {{AllianceRules::ArmiesAway, "您已支援盟友或您被友军驻扎,请先撤离驻军"}});
    };
    CustomAlertLayer::GetsharedInstance()->AlertShow(LocalizedString(question), kAlertAsks, call(this, send));
  };
  switch (alliances()->GetAPos()) {
    case AllianceRules::President:
      // The last member may have left since.
      alliances()->UpdateMemberList(call(this, [this, ask](bool) {
        show();
        if (own_.memberCount != 1) return AlertTell(LocalizedString("联盟内只剩盟主一人,才可解散联盟."));
        ask("你要解散联盟吗?", &AllianceInfoDataManage::DismissAlliance);
      }));
      return;
    case AllianceRules::Manager:
      return ask("你要辞去元老的职位吗?", &AllianceInfoDataManage::ManagerResign);
    default:
      return ask("你要退出联盟吗?", &AllianceInfoDataManage::WithdrawFromAlliance);
  }
}
