#include "GameLayer/LayerModule/AllianceLayer/DiplomacyLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/Rules/NameRules.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceListLayer.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceParts.h"
#include "LocalizedString.h"

using namespace eng;

bool DiplomacyLayer::init() {
  if (!WindowLayer::init(LocalizedString("联盟"))) return false;
  alliances()->onNotice(call(this, &DiplomacyLayer::hearNotice));
  alliances()->UpdateOffers();  // nothing tells of a withdrawn invitation

  const auto addText = [this](const std::string& text, Rect box, float size = 12) {
    auto* label =
        LabelTTFAutoResize::create(text, "HYb1gj", size, box.size(), Align::Left, VerticalAlign::Top);
    label->setColor(colors::black);
    label->setAnchorPoint(0, 1);
    label->setPosition(box.x, box.y);
    addChild(label, 2);
  };
  parts::panel(this, {215, 120}, {405, 200});
  addText(
      LocalizedString(
          "联盟是最重要的社交中心，创建或加入一个联盟能让自己实力得到更快的提高，进入联盟后，会得到更多"
          "的发展空间、资源及战斗帮助等，联盟成员之间的互相帮助及协作战斗，会给联盟带来更多的荣誉，使得联盟"
          "日益壮大。"),
      {20, 274, 396, 0});
  state_ = parts::text(this, "", {23, 200}, 12, parts::kLeft);
  const auto add = [this](const char* title, Vec2 place, void (DiplomacyLayer::*press)()) {
    const auto click = [this, press] {
      playWAV("Sound/btn_click.wav");
      (this->*press)();
    };
    return parts::button(getMenu(), "btn_small_null", place, call(this, click), title);
  };
  list_ = add(LocalizedString("联盟列表"), {215, 165}, &DiplomacyLayer::pressList);
  refuse_ = add(LocalizedString("拒绝"), {305, 165}, &DiplomacyLayer::refuse);
  parts::sprite(this, "dividing_line.png", {218, 130}, 0.9f);

  const AInitDataStr& terms = localData<LocalAllianceData>()->getAInitData();
  parts::text(this, LocalizedString("创建联盟"), {23, 108}, 12, parts::kLeft);
  parts::text(this, LocalizedString("联盟名称"), {23, 65}, 12, parts::kLeft);
  name_ = EditBox::create(Size{110, 20}, NineSlice::createWithFrameName("shurukuang.png", {3, 3, 1, 1}));
  name_->setPosition(135, 65);
  name_->setFont("HYb1gj", 12);
  name_->setFontColor(colors::black);
  name_->setPlaceholder(LocalizedString("请输入..."));
  addChild(name_, 3);
  add(LocalizedString("创建联盟"), {235, 65}, &DiplomacyLayer::found)->setName("found");
  addText(LocalizedFormat("创建联盟将消耗%s金币君主最少%d级才可以创建联盟", "",
                          {SeperateIntWithChar(terms.gold), terms.lordLevel}),
          {285, 77, 130, 0}, 10);
  followAlliances(this, &DiplomacyLayer::showAlliances);
  closeUnless(this, isWithoutAlliance);
  return true;
}

bool DiplomacyLayer::showAlliances() {
  AllianceInfo own;
  if (alliances()->GetAInfo(own) != 0) return false;
  if (own.id != 0) return true;
  if (alliances()->GetAIDApped(appliedTo_) != 0 || alliances()->GetAIDInvited(invitedBy_) != 0) return false;
  const bool applied = appliedTo_.id != 0, invited = !applied && invitedBy_.id != 0;
  state_->setString(applied   ? LocalizedFormat("您已申请加入 %s.", "", {appliedTo_.name})
                    : invited ? LocalizedFormat("%s 联盟邀请你加入.", "", {invitedBy_.name})
                              : LocalizedString("点击联盟列表,申请联盟."));
  list_->setTitleString(LocalizedString(applied ? "取消申请" : invited ? "同意" : "联盟列表"));
  refuse_->setVisible(invited);
  return true;
}

void DiplomacyLayer::pressList() {
  if (appliedTo_.id != 0) return whenDone(alliances()->CancelAppAlliance(), {});
  if (invitedBy_.id != 0)
    return whenDone(alliances()->ApproveInvite(), {}, kOperationFailed,
                    {{AllianceRules::IsFull, "联盟成员已满"}});
  AllianceListLayer::create()->open();
}

void DiplomacyLayer::refuse() {
  whenDone(alliances()->RejectInvite(), {});
}

std::string DiplomacyLayer::refusal() const {
  const AInitDataStr& terms = localData<LocalAllianceData>()->getAInitData();
  const size_t length = name_->getText().size();
  if (playerData<LordDataManage>()->GetModuleProperty(Property::LordLevel) < terms.lordLevel)
    return LocalizedFormat("君主等级最少达到%d级才能创建联盟!", "", {terms.lordLevel});
  if (playerData<PlayerSceneData>()->GetModuleProperty(Property::Gold) < terms.gold)
    return LocalizedFormat("当前金币数量不足%s不能创建联盟!", "", {SeperateIntWithChar(terms.gold)});
  if (appliedTo_.id != 0) return LocalizedString("有联盟申请时不能创建联盟!");
  if (invitedBy_.id != 0) return LocalizedString("有联盟邀请时不能创建联盟!");
  if (length < AllianceRules::kShortestName) return LocalizedString("联盟名必须大于6个英文或2个汉字!");
  if (length > AllianceRules::kLongestName) return LocalizedString("联盟名必须小于24个英文或8个汉字!");
  if (!NameRules::isReadable(name_->getText())) return LocalizedString("输入名字包含非法字符");
  return "";
}

void DiplomacyLayer::found() {
  if (const std::string text = refusal(); !text.empty()) return AlertTell(text);
  const std::string name = name_->getText();
  const auto create = [this, name] {
    whenDone(alliances()->CreateAlliance(name),
             call(this, [] { AlertTell(LocalizedString("创建联盟成功!")); }), nullptr,
             {{AllianceRules::NameTaken, "该联盟名称已存在!"},
              {AllianceRules::CantFound, "创建联盟失败!"},
              {AllianceRules::LeftToday, "您退出联盟未满一天,无法创建联盟!"}});
  };
  CustomAlertLayer::GetsharedInstance()->AlertShow(
      LocalizedFormat("你确定创建 %s 联盟?这将花费%s金币.", "",
                      {name, SeperateIntWithChar(localData<LocalAllianceData>()->getAInitData().gold)}),
      kAlertAsks, call(this, create));
}

void DiplomacyLayer::hearNotice(AllianceNotice notice) {
  if (notice == AllianceJoined)
    AlertTell(LocalizedString("恭喜您！您的加入盟申请已经通过了审合，您现在已经是联盟中的普通成员了。"));
}
