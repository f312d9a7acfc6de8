#include "GameLayer/LayerModule/RoleLayer/RolePropertyLayer.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/LordData/LocalLordData.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/Rules/LordRules.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/LordModule/LordDataNetModule.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/SceneFile.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/RoleLayer/DownIcon.h"
#include "GameLayer/LayerModule/RoleLayer/IconChooseLayer.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "LocalizedString.h"
#include "engine/base/NotificationCenter.h"
#include "engine/scene/ColorLayer.h"
#include "engine/touch/TouchDispatcher.h"

using namespace eng;

/// From an attribute to the points given to it.
static constexpr int kPointsOffset = Property::AttackPoints - Property::Attack;

/// What the points of an attribute give.
static std::string tipOf(int attribute) {
  const int value = lordValue(attribute);
  const auto gives = [value](int property) { return LordRules::perPoint(property) * float(value); };
  switch (attribute) {
    case Property::Attack:
      return LocalizedFormat("军队攻击力+%d点 兵力上限+%d", "", {value, int(gives(Property::TroopCap))});
    case Property::Defence:
      return LocalizedFormat("军队防御力+%d点 城墙耐久度+%.2f%%", "",
                             {value, gives(Property::WallEnduranceBonus)});
    case Property::Intelligence:
      return LocalizedFormat("资源产量+%.2f%% 城建速度+%.f%% 城防建筑速度+%.f%%", "",
                             {CityRules::kProductionPerPoint * float(value), gives(Property::BuildSpeed),
                              gives(Property::WallDefenceSpeed)});
    case Property::Stamina:
      return LocalizedFormat("行军速度+%.2f%%", "", {gives(Property::MarchSpeed)});
    default:
      return LocalizedFormat("统御兵数+%d", "", {value});
  }
}

RolePropertyLayer* RolePropertyLayer::createFromSceneFile() {
  return readScene<RolePropertyLayer>("RolePropertyLayer");
}

const SceneBinding<RolePropertyLayer>& RolePropertyLayer::sceneBinding() {
  static const SceneBinding<RolePropertyLayer> binding = {
      member("m_btnAvatar", &RolePropertyLayer::m_btnAvatar),
      member("m_labIDValue", &RolePropertyLayer::m_labIDValue),
      member("m_labNameValue", &RolePropertyLayer::m_labNameValue),
      member("m_labPositionValue", &RolePropertyLayer::m_labPositionValue),
      member("m_labAllianceValue", &RolePropertyLayer::m_labAllianceValue),
      member("m_labTotalArmyValue", &RolePropertyLayer::m_labTotalArmyValue),
      member("m_labCityLevelValue", &RolePropertyLayer::m_labCityLevelValue),
      member("m_labLevelValue", &RolePropertyLayer::m_labLevelValue),
      member("m_labPointLast", &RolePropertyLayer::m_labPointLast),
      member("m_labExp", &RolePropertyLayer::m_labExp),
      member("m_labAttack_p", &RolePropertyLayer::m_labAttack_p),
      member("m_labDefense_p", &RolePropertyLayer::m_labDefense_p),
      member("m_labIntel_p", &RolePropertyLayer::m_labIntel_p),
      member("m_labSpeed_p", &RolePropertyLayer::m_labSpeed_p),
      member("m_labArmyLimit_p", &RolePropertyLayer::m_labArmyLimit_p),
      member("m_btnAddAtk", &RolePropertyLayer::m_btnAddAtk),
      member("m_btnAddDef", &RolePropertyLayer::m_btnAddDef),
      member("m_btnAddInt", &RolePropertyLayer::m_btnAddInt),
      handler("avatarButtonCallBack", &RolePropertyLayer::openIcons),
      handler("addPointButtonCallBack", &RolePropertyLayer::addPoint),
      handler("repointButtonCallBack", &RolePropertyLayer::openPointReset),
  };
  return binding;
}

void RolePropertyLayer::onNodeLoaded(Node*, SceneReader*) {
  addPlayer();
  addAttributes();
  const auto read = [] {
    return std::tuple(playerData<LordDataManage>()->GetModuleDoubleProList(),
                      playerData<MilitaryAffairsManager>()->GetArmsCountByType(ArmsAtHome),
                      cityValue(Property::CityLevel));
  };
  follow(this, read, [this] {
    showPlayer();
    addPointRefresh();
  });

  Menu* menu = Menu::create();
  parts::button(menu, "btn_small_null", {358, 230}, call(this, &RolePropertyLayer::openPointReset),
                LocalizedString("洗点", "洗点"));
  addChild(menu);

  NotificationCenter::shared()->observe("MODIFY_ICON_BACK", call(this, &RolePropertyLayer::refreshIcon));
}

void RolePropertyLayer::addPlayer() {
  constexpr Size kExperienceBar{160, 21};
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  const int player = GeneralDataManage::sharedInstance()->GetPlayID();
  icon_ = DownIcon::create(player, own ? own->iconId : 0);
  icon_->setPosition(m_btnAvatar->getPosition());
  icon_->setScale(0.85f);
  addChild(icon_, 3);
  addEditStrip();
  experience_ = ProgressBarLayer::create(kExperienceBar, 0, 1, 0);
  experience_->setPosition(30, 173);
  addChild(experience_);
  m_labExp->setZOrder(2);
  m_labIDValue->setString(std::to_string(player));
  m_labNameValue->setString(playerData<LordDataManage>()->GetModuleStringProperty(Property::Name));
  follow(this, &RolePropertyLayer::showAlliance);
}

void RolePropertyLayer::showPlayer() {
  const int level = lordValue(Property::LordLevel), experience = lordValue(Property::Experience);
  const int needed =
      localData<LocalLordData>()->GetSingleProperty({5300, level}, Property::NextLevelExperience);
  experience_->updateProgress(experience, needed, experience);
  m_labExp->setString(LocalizedFormat("经验:%d/%d", "", {experience, needed}));

  const auto* army = playerData<MilitaryAffairsManager>();
  m_labLevelValue->setString(std::to_string(level));
  m_labPositionValue->setString(std::to_string(lordValue(Property::MapX)) + "/" +
                                std::to_string(lordValue(Property::MapY)));
  m_labTotalArmyValue->setString(std::to_string(army->GetArmsCountByType(ArmsAtHome)) + "/" +
                                 std::to_string(lordValue(Property::TroopCap)));
  m_labCityLevelValue->setString(std::to_string(cityValue(Property::CityLevel)));
}

void RolePropertyLayer::showAlliance() {
  AllianceInfo own;
  if (AllianceInfoDataManage::GetIntance()->GetAInfo(own) != 0)
    return m_labAllianceValue->setString(LocalizedString("获取中...", "获取中"));
  m_labAllianceValue->setString(own.id == 0 ? LocalizedString("无", "无") : own.name);
}

void RolePropertyLayer::refreshIcon() {
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  if (!own || own->iconId == DownIcon::kUploaded) return;
  icon_->setUserID_iconID(own->playerId, own->iconId);
  addEditStrip();
}

void RolePropertyLayer::addEditStrip() {
  const float width = icon_->getContentSize().width;
  constexpr float kHeight = 16;
  auto* strip = ColorLayer::create(colors::black, 100, Size{width, kHeight});
  BitmapLabel* edit = BitmapLabel::create(LocalizedString("编辑", "编辑"), "font_chn_20.fnt");
  edit->setPosition(width / 2, kHeight / 2 + 1);
  strip->addChild(edit);
  icon_->addChild(strip);
}

static constexpr struct {
  int property;
  const char* title;
} kAttributes[] = {{Property::Attack, "攻击"},
                   {Property::Defence, "防御"},
                   {Property::Intelligence, "智力"},
                   {Property::Stamina, "体力"},
                   {Property::Command, "统御力"}};

void RolePropertyLayer::addAttributes() {
  constexpr Size kBar{130, 21}, kTip{160, 28};
  constexpr float kTop = 184, kPitch = 40;
  for (size_t i = 0; i < attributes_.size(); ++i) {
    const float y = kTop - kPitch * float(i);
    auto& [bar, tip] = attributes_[i];
    bar = ProgressBarLayer::create(kBar, 0, 1, 0, LocalizedString(kAttributes[i].title));
    bar->setPosition(222.8f, y);
    addChild(bar, 2);
    tip = PopupActiveAreaView::areaWithFrame({221.8f, y + 6}, kTip);
    // Above the bar; the longest text needs more room to the right.
    tip->setPopLocation({kAttributes[i].property == Property::Intelligence ? 160 : 221.8f, y + 26});
    addChild(tip, -1);  // a button that it reaches goes first
  }
}

void RolePropertyLayer::addPointRefresh() {
  const int free = lordValue(Property::FreePoints);
  for (ControlButton* button : {m_btnAddAtk.get(), m_btnAddDef.get(), m_btnAddInt.get()}) {
    button->setVisible(free != 0);
    button->setEnabled(free != 0);
  }
  m_labPointLast->setString(LocalizedFormat("剩余点数:%d", "", {free}));

  // All bars have one scale, which leaves some room over the longest.
  for (const auto& attribute : kAttributes)
    if (const int value = lordValue(attribute.property); value > scale_) scale_ = value * 6 / 5;
  BitmapLabel* const values[] = {m_labAttack_p, m_labDefense_p, m_labIntel_p, m_labSpeed_p, m_labArmyLimit_p};
  for (size_t i = 0; i < attributes_.size(); ++i) {
    const int property = kAttributes[i].property, value = lordValue(property);
    const bool takesPoints = property <= Property::Intelligence && property >= Property::Attack;
    const int given = takesPoints ? lordValue(property + kPointsOffset) : 0;
    attributes_[i].bar->updateProgress(given + playerData<LordDataManage>()->GetBaseValue(property), scale_,
                                       value);
    attributes_[i].tip->setMessage(tipOf(property), this);
    values[i]->setString(std::to_string(value));
  }
}

void RolePropertyLayer::addPoint(Node* button) {
  constexpr int kFirstTag = 20;  // attack, defence, intelligence
  playWAV("Sound/btn_click.wav");
  netModule<LordDataNetModule>()->CTS_AssignProCount(Property::AttackPoints + button->getTag() - kFirstTag,
                                                     1);
  TouchDispatcher::shared()->wake();  // quick taps give as many points
}

void RolePropertyLayer::openPointReset() {
  playWAV("Sound/btn_click.wav");
  FastShop::createWithGoodIDVec({Item::PointReset})->open();
}

void RolePropertyLayer::openIcons() {
  IconChooseLayer::create()->open();
}
