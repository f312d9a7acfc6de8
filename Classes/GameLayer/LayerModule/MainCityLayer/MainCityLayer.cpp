#include "GameLayer/LayerModule/MainCityLayer/MainCityLayer.h"

#include "CSoundSystem.h"
#include "FormatText.h"
#include "GameAds.h"
#include "GameClass/CGameManageModule.h"
#include "GameClass/DefineModule/BuildingType.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/CampaignModule/CampaignControl.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "GameFunction.h"
#include "GameLayer/GeneralLayer/CustomAlertLayer.h"
#include "GameLayer/GeneralLayer/DynamicLabel.h"
#include "GameLayer/GeneralLayer/DynamicProgress.h"
#include "GameLayer/GeneralLayer/FollowData.h"
#include "GameLayer/GeneralLayer/NumberBadge.h"
#include "GameLayer/GeneralLayer/PopupActiveAreaView.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/GeneralLayer/WindowParts.h"
#include "GameLayer/LayerModule/CampaignLayer/CampaignAndWelfareLayer.h"
#include "GameLayer/LayerModule/ChatLayer/TotalChatLayer.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/MainCityLayer/BufLayer.h"
#include "GameLayer/LayerModule/MainCityLayer/LevelUpPanel.h"
#include "GameLayer/LayerModule/MainCityLayer/MainCityWays.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "GameLayer/LayerModule/RoleLayer/DownIcon.h"
#include "LocalizedString.h"
#include "engine/action/Action.h"
#include "engine/base/NotificationCenter.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/scene/Director.h"

using namespace eng;

namespace {

// The buttons by their tags; `MainCityWays.cpp` has the others.
enum { kEvents = 0, kRanking = 2, kMail, kTasks, kExpedition = 9, kWorld, kConstruct, kBag = 13 };
enum { kBottomBar = 15, kUpgradeCity, kBuyMobility };
constexpr int kAvatar = 1, kGoldTip = 101, kMagickaTip = 102;  // other children
constexpr int kPulse = 1001, kSparkles = 1002;

constexpr int kButtonPriority = -2;

/// What the city has of glory, less what is damaged, and what its next level needs.
struct Glory {
  int all = cityValue(Property::Glory);
  int damaged = std::clamp(cityValue(Property::DamagedGlory), 0, std::max(all - 1, 0));
  int sound = all - damaged;
  BuildKey next{BuildingType::City, cityValue(Property::CityLevel) + 1};
  int needed = 0;

  Glory() {
    const auto* table = localData<LocalBuildData>();
    next.level =
        std::min(next.level, table->GetBuildLimitProperty(BuildingType::City, Property::HighestLevel));
    needed = table->GetSingleProperty(next, Property::Glory);
  }
  bool operator==(const Glory&) const = default;
};

CityRules::CityUpgrade cityUpgrade() {
  const auto* city = playerData<PlayerSceneData>();
  return CityRules::cityUpgrade(city->GetModuleDoubleProList(),
                                playerData<LordDataManage>()->GetModuleDoubleProList(),
                                city->GetBuildLevel(BuildingType::Headquarters));
}

bool hasAllBuildings() {
  int most = 0;
  for (const auto& [type, limits] : localData<LocalBuildData>()->getAllBuildMaxLevelList())
    if (const auto limit = limits.find(Property::BuildLimit); limit != limits.end())
      most += int(limit->second);
  return playerData<PlayerSceneData>()->getAllBuildsCount(0) >= most - 1;
}

int ownIcon() {
  const PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  return own ? own->iconId : 0;
}

void moveBar(NineSlice* bar, double value, double whole, Node* back) {
  const float fraction = std::min(GetFraction(value, whole), 1.f);
  if (fraction < 0.01f) {
    bar->stopAllActions();
    SetProgressBarLength(bar, fraction, back);
  } else {
    DynamicProgress::getInstance()->dynamicUpdate(bar, fraction, back, 25, 0.02f);
  }
}

void countTo(BitmapLabel* label, int value) {
  DynamicLabel::getInstance()->dynamicUpdate(label, value, 10, 0.05f);
}

}  // namespace

/// All that the screen follows.
struct MainCityLayer::Values {
  int lordLevel = lordValue(Property::LordLevel), icon = ownIcon();
  int mobility = lordValue(Property::ActionPoints), mobilityCap = lordValue(Property::ActionPointCap);
  int gold = cityValue(Property::Gold), magicka = cityValue(Property::Magicka);
  int storageCap = cityValue(Property::StorageCap), diamonds = cityValue(Property::Diamonds);
  int cityLevel = cityValue(Property::CityLevel);
  Glory glory;
  CityRules::CityUpgrade upgrade = cityUpgrade();
  bool hasAllBuildings = ::hasAllBuildings();
  int ads = GameAds::SharedInstance()->GetAdsType();
  int mails = playerData<PlayerMailData>()->GetNewMailSize();
  int quests = playerData<QuestManager>()->getHaveFinishQuestNo();
  int awards = playerData<AwardData>()->getAwardNum();
  bool operator==(const Values&) const = default;
};

const SceneBinding<MainCityLayer>& MainCityLayer::sceneBinding() {
  static const SceneBinding<MainCityLayer> binding = {
      member("m_pButtonUserInfo", &MainCityLayer::userInfo_),
      member("m_pButtonUpdateGlory", &MainCityLayer::updateGlory_),
      member("m_pLabelUserLevel", &MainCityLayer::userLevel_),
      member("m_pLabelMobility", &MainCityLayer::mobility_),
      member("m_pLabelMainCityLevel", &MainCityLayer::cityLevel_),
      member("m_pLabelCurGlorySubDes", &MainCityLayer::glory_),
      member("m_pLabelSlash", &MainCityLayer::slash_),
      member("m_pLabelNextNeedGlory", &MainCityLayer::neededGlory_),
      member("m_pLabelEnergy", &MainCityLayer::magicka_),
      member("m_pLabelGold", &MainCityLayer::gold_),
      member("m_pLabelMoney", &MainCityLayer::diamonds_),
      member("m_pMobilityScale9Sprite", &MainCityLayer::mobilityBar_),
      member("m_pMobilityScale9SpriteBg", &MainCityLayer::mobilityBack_),
      member("m_pGloryScale9Sprite", &MainCityLayer::gloryBar_),
      member("m_pGloryDesScale9Sprite", &MainCityLayer::allGloryBar_),
      member("m_pGloryScale9SpriteBg", &MainCityLayer::gloryBack_),
      member("m_pGoldProgress", &MainCityLayer::goldBar_),
      member("m_pGoldProgressBg", &MainCityLayer::goldBack_),
      member("m_pMagickaProgress", &MainCityLayer::magickaBar_),
      member("m_pMagickaProgressBg", &MainCityLayer::magickaBack_),
      member("m_pMenuBarNode", &MainCityLayer::menuBar_),
      member("m_pBottomMenu", &MainCityLayer::bottomMenu_),
      member("m_pShowBarSprite", &MainCityLayer::shownSign_),
      member("m_pHideBarSprite", &MainCityLayer::hiddenSign_),
      handler("onClick", &MainCityLayer::onClick),
  };
  return binding;
}

MainCityLayer* MainCityLayer::current() {
  const Node* scene = Director::shared()->getRunningScene();
  return scene ? scene->getChildByTag<MainCityLayer>(kTag) : nullptr;
}

void MainCityLayer::onNodeLoaded(Node*, SceneReader*) {
  SetControlBtnSwallowAndPriority(getChildren(), true, kButtonPriority);
  SetControlBtnSwallowAndPriority(menuBar_->getChildren(), true, kButtonPriority);
  SetControlBtnSwallowAndPriority(updateGlory_->getParent()->getChildren(), true, kButtonPriority);
  bottomMenu_->setTouchPriority(kButtonPriority);
  hiddenSign_->setVisible(false);
  expeditionPlace_ = bottomMenu_->getChildByTag(kExpedition)->getPosition();
  worldPlace_ = bottomMenu_->getChildByTag(kWorld)->getPosition();

  addStorageTips();
  addBuffs();
  addOfferWall();
  addChild(TotalChatLayer::create(), 10);
  if (CGameManageModule::SharedIntance()->isFirstCity()) {
    controlModule<CampaignControl>()->RequestCampaignList(
        call(this, [] { CampaignAndWelfareLayer::openByItself(); }));
  }
  CSoundSystem::SharedIntance()->PlayBgMusic("Sound/Tribute_to_Lunor.mp3", true);
  addGuideNodes();
}

void MainCityLayer::addStorageTips() {
  for (const auto& [tag, back] : {std::pair{kGoldTip, goldBack_}, {kMagickaTip, magickaBack_}})
    addChild(PopupActiveAreaView::areaWithFrame(back->getBoundingBox()), 0, tag);
}

void MainCityLayer::addBuffs() {
  Node* gloryPanel = updateGlory_->getParent()->getParent();
  gloryPanel->setZOrder(-1);
  BufLayer* buffs = BufLayer::create();
  buffs->setpoint(gloryPanel->getPosition());
  addChild(buffs, -1);
}

/// One place below the ranking, in the column of mail and ranking.
void MainCityLayer::addOfferWall() {
  offerWall_ = Menu::create();
  offerWall_->setTouchPriority(kButtonPriority);
  const Vec2 ranking = getChildByTag(kRanking)->getPosition();
  const Vec2 place{ranking.x, 2 * ranking.y - getButtonMail()->getPositionY()};
  parts::button(offerWall_, "btn_freeDiamond", place,
                call(this, [] { GameAds::SharedInstance()->showFreeGoldView(); }));
  addChild(offerWall_, -1);
}

void MainCityLayer::addGuideNodes() {
  if (isHidden_) toggleBottomBar();
  GuideRegister* guide = GuideRegister::sharedInstance();
  const auto add = [guide](Node* button, std::initializer_list<int> steps) {
    for (const int step : steps) guide->addNode(step, button);
  };
  add(bottomMenu_->getChildByTag(kConstruct),
      {GuideStep::BuildWarehouse, GuideStep::BuildGoldMine, GuideStep::BuildMagickaValve,
       GuideStep::BuildAcademy, GuideStep::BuildBarracks});
  add(getButtonTask(), {GuideStep::OpenQuests});
  add(bottomMenu_->getChildByTag(kBag), {GuideStep::OpenBag});
  add(bottomMenu_->getChildByTag(kExpedition), {GuideStep::OpenExpedition});
  add(getChildByTag(kEvents), {GuideStep::OpenEvents});
}

void MainCityLayer::onEnter() {
  Layer::onEnter();
  follow(
      this, [] { return Values(); }, &MainCityLayer::show);
  follow(this, [] { GuideRegister::sharedInstance()->leadOn(); });
  NotificationCenter::shared()->observe("USER_LEVELUP_ANIMATE", call(this, &MainCityLayer::showLevelUp));
}

void MainCityLayer::makeRoomForPlacing(bool placing) {
  isPlacing_ = placing;
  for (Node* child : getChildren())
    if (dynamic_cast<ControlButton*>(child) && child->getPositionY() > getContentSize().height / 2)
      child->setVisible(!placing);
  updateGlory_->setVisible(!placing);
  showOfferWall();
}

void MainCityLayer::showOfferWall() {
  offerWall_->setVisible(!isPlacing_ && GameAds::SharedInstance()->GetAdsType() == GameAds::kOfferWall);
}

// What the screen shows

void MainCityLayer::show(const Values& now) {
  userLevel_->setString(std::to_string(now.lordLevel));
  showAvatar(now.icon);
  SetProgressBarLength(mobilityBar_, std::min(GetFraction(now.mobility, now.mobilityCap), 1.f),
                       mobilityBack_);
  mobility_->setString(std::to_string(now.mobility) + "/" + std::to_string(now.mobilityCap));
  showStores(now);
  showGlory(now);
  showBuildingsComplete(now.hasAllBuildings);
  showOfferWall();
  ShowBadge(getButtonMail(), {2, 30}, now.mails);
  ShowBadge(getButtonTask(), {2, 30}, now.quests);
  ShowBadge(getChildByTag(kEvents), {30, 30}, now.awards);
}

void MainCityLayer::showAvatar(int icon) {
  const int player = GeneralDataManage::sharedInstance()->GetPlayID();
  if (auto* avatar = userInfo_->getChildByTag<DownIcon>(kAvatar))
    return avatar->setUserID_iconID(player, icon);
  DownIcon* avatar = DownIcon::create(player, icon);
  const Size size = userInfo_->getPreferredSize();
  avatar->setPosition(size.width / 2, size.height / 2);
  avatar->setScale(0.76f);
  userInfo_->addChild(avatar, 0, kAvatar);
}

void MainCityLayer::showStores(const Values& now) {
  const struct {
    int amount, tip;
    BitmapLabel* label;
    NineSlice *bar, *back;
  } stores[] = {{now.gold, kGoldTip, gold_, goldBar_, goldBack_},
                {now.magicka, kMagickaTip, magicka_, magickaBar_, magickaBack_}};
  for (const auto& store : stores) {
    countTo(store.label, store.amount);
    const float fraction = std::min(GetFraction(store.amount, now.storageCap), 1.f);
    DynamicProgress::getInstance()->dynamicUpdate(store.bar, 0.93f * fraction, store.back, 25, 0.02f);
    getChildByTag<PopupActiveAreaView>(store.tip)->setMessage("Max:" + std::to_string(now.storageCap), this);
  }
  countTo(diamonds_, now.diamonds);
}

void MainCityLayer::showGlory(const Values& now) {
  cityLevel_->setString(std::to_string(now.cityLevel));
  moveBar(gloryBar_, now.glory.sound, now.glory.needed, gloryBack_);
  moveBar(allGloryBar_, now.glory.all, now.glory.needed, gloryBack_);
  countTo(glory_, now.glory.sound);
  countTo(neededGlory_, now.glory.needed);
  showUpgradePossible(now.upgrade != CityRules::CityNeedsGlory && now.upgrade != CityRules::CityIsHighest);
}

/// The construct button goes, and its neighbours move up.
void MainCityLayer::showBuildingsComplete(bool complete) {
  const Size size = bottomMenu_->getContentSize();
  bottomMenu_->getChildByTag(kConstruct)->setVisible(!complete);
  bottomMenu_->getChildByTag(kExpedition)
      ->setPosition(complete ? Vec2{size.width * 0.44f, size.height / 2} : expeditionPlace_);
  bottomMenu_->getChildByTag(kWorld)->setPosition(complete ? Vec2{size.width * 0.55f, size.height / 2}
                                                           : worldPlace_);
}

/// The button pulses and sparkles.
void MainCityLayer::showUpgradePossible(bool possible) {
  if (possible == (updateGlory_->getActionByTag(kPulse) != nullptr)) return;
  Node* bars = gloryBack_->getParent();
  if (!possible) {
    updateGlory_->stopActionByTag(kPulse);
    updateGlory_->setScale(1);
    bars->removeChildByTag(kSparkles);
    return;
  }
  updateGlory_->runAction(repeatForever(sequence(scaleTo(1, 1.2f), scaleTo(1, 1))))->setTag(kPulse);
  ParticleSystem* sparkles = ParticleSystem::load("CityLevelUpAnimate.plist");
  if (!sparkles) return;
  sparkles->setPosition(30, 10);
  bars->addChild(sparkles, 0, kSparkles);
}

void MainCityLayer::showLevelUp() {
  LevelUpPanel::show(lordValue(Property::LordLevel));
}

// Buttons

void MainCityLayer::upgradeCity() {
  const Glory glory;
  const int level = cityValue(Property::CityLevel);
  const auto* table = localData<LocalBuildData>();
  switch (cityUpgrade()) {
    case CityRules::CityMayRise:
      netModule<CityBuildingNetModule>()->MainCityUpgrade();
      break;
    case CityRules::CityIsHighest:
      AlertTell(LocalizedString("主城等级已升至最高。", "MainCityLayer - 主城等级已升至最高提示信息"));
      break;
    case CityRules::CityNeedsGlory:
      AlertTell(LocalizedFormat(
          "您当前城池文明度为%d，受损文明度为%d，升级城池还需要%d文明度，建造或升级建筑可以提高城池"
          "文明度。受损文明度可以通过使用精气球恢复。",
          "MainCityLayer - 文明度不足提示信息", {glory.all, glory.damaged, glory.needed - glory.sound}));
      break;
    case CityRules::CityNeedsLord:
      AlertTell(LocalizedFormat("升级%d级城池需要君主%d级。", "MainCityLayer - 君主等级不足提示消息",
                                {level, table->GetSingleProperty(glory.next, Property::LordLevel)}));
      break;
    case CityRules::CityNeedsHeadquarters:
      AlertTell(LocalizedFormat("升级%d级城池需要大本营%d级。", "MainCityLayer - 大本营等级不足提示消息",
                                {level, table->GetSingleProperty(glory.next, Property::Requirement)}));
      break;
  }
}

void MainCityLayer::buyMobility() {
  const int mobility = lordValue(Property::ActionPoints), cap = lordValue(Property::ActionPointCap);
  if (mobility == cap) AlertTell(LocalizedString("行动力已满", "MainCityLayer - 行动力已满提示"));
  if (mobility < cap) OpenQuickShop({std::rbegin(Item::kActionPotions), std::rend(Item::kActionPotions)});
}

void MainCityLayer::onClick(Node* button) {
  playWAV("Sound/main_click.wav");
  switch (button->getTag()) {
    case kBottomBar:
      return toggleBottomBar();
    case kUpgradeCity:
      return upgradeCity();
    case kBuyMobility:
      return buyMobility();
    default:
      if (const Way open = wayOf(button->getTag())) open();
  }
}

void MainCityLayer::toggleBottomBar() {
  isHidden_ = !isHidden_;
  shownSign_->setVisible(!isHidden_);
  hiddenSign_->setVisible(isHidden_);
  const float x = isHidden_ ? Director::shared()->getWinSize().width : 0;
  bottomMenu_->stopAllActions();
  bottomMenu_->runAction(easeExponentialOut(moveTo(0.4f, {x, bottomMenu_->getPositionY()})));
  if (PopMenuManager* popMenu = PopMenuManager::getInstance()) popMenu->moveToRest();
}

Node* MainCityLayer::getButtonMail() const {
  return getChildByTag(kMail);
}
Node* MainCityLayer::getButtonTask() const {
  return getChildByTag(kTasks);
}
