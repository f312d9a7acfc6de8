#include "GameLayer/LayerModule/DetailsLayer/CommonSpeedUpLayer.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/DetailsLayer/CityOffers.h"
#include "GameLayer/LayerModule/GuideLayer/GuideRegister.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "LocalizedString.h"

using namespace eng;

CommonSpeedUpLayer* CommonSpeedUpLayer::createWithBuilding(int serial, bool queueIsFull) {
  auto* window = readScene<CommonSpeedUpLayer>("CommonSpeedUpLayer");
  window->serial_ = serial;
  window->queueIsFull_ = queueIsFull;
  return window;
}

const SceneBinding<CommonSpeedUpLayer>& CommonSpeedUpLayer::sceneBinding() {
  using This = CommonSpeedUpLayer;
  static const SceneBinding<This> binding = {
      member("m_pLabelTitle", &This::m_pLabelTitle),
      member("m_pLabel", &This::m_pLabel),
      member("m_pButtonSpeedUp", &This::m_pButtonSpeedUp),
      clicks({{2, &This::press}}),
  };
  return binding;
}

void CommonSpeedUpLayer::onNodeLoaded(Node* node, SceneReader* reader) {
  WindowLayer::onNodeLoaded(node, reader);
  Sprite* diamond = Sprite::createWithFrameName("resource_diamond.png");
  diamond->setPosition(80, 27);
  diamond->setScale(0.78f);
  m_pButtonSpeedUp->addChild(diamond);
}

void CommonSpeedUpLayer::onEnter() {
  WindowLayer::onEnter();
  refreshLayer();
  schedule(call(this, &CommonSpeedUpLayer::refreshLayer), 0.5f);
  scheduleOnce(call(this, &CommonSpeedUpLayer::offerForTutorial), 0.3f);
}

void CommonSpeedUpLayer::refreshLayer() {
  const TimeStruct* work = getWork();
  const int seconds = work ? std::max(work->seconds, 0) : 0;
  if (seconds == 0) return close();
  price_ = GetSpeedUpTimeToMoney(0, seconds);
  m_pLabelTitle->setString(getTitle());
  m_pLabel->setString(getQuestion(converSecondsToString(seconds)));
  SetControlButtonTitle(m_pButtonSpeedUp, std::to_string(price_));
  const bool enough = playerData<PlayerSceneData>()->GetModuleProperty(Property::Diamonds) >= price_;
  SetControlButtonTitleColor(m_pButtonSpeedUp, enough ? colors::white : colors::red);
}

void CommonSpeedUpLayer::press() {
  if (playerData<PlayerSceneData>()->GetModuleProperty(Property::Diamonds) < price_) return OfferDiamonds();
  requestSpeedUp();
  close();
}

void CommonSpeedUpLayer::offerForTutorial() {
  if (playerData<PlayerSceneData>()->GetModuleProperty(Property::Diamonds) < price_) return;
  for (const int step : {GuideStep::FinishWarehouse, GuideStep::FinishGoldMine, GuideStep::FinishMagickaValve,
                         GuideStep::FinishAcademy, GuideStep::FinishResearch, GuideStep::FinishBarracks})
    GuideRegister::sharedInstance()->offer(step, m_pButtonSpeedUp);
}

const TimeStruct* CommonSpeedUpLayer::getWork() const {
  return playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeBuilding, 0, serial_);
}

std::string CommonSpeedUpLayer::getTitle() const {
  return queueIsFull_ ? LocalizedString("建筑队列已满") : LocalizedString("加速", "状态栏标题");
}

std::string CommonSpeedUpLayer::getQuestion(const std::string& timeLeft) const {
  if (!queueIsFull_) return LocalizedFormat("确定加速吗？时间：%s", "加速界面-确认提示", {timeLeft});
  const std::string name = LocalDataManage::SharedIntance()->GetPropertyName(getWork()->id, "GameIDName");
  return LocalizedFormat("是否加速%s升级?时间: %s", "", {name, timeLeft});
}

void CommonSpeedUpLayer::requestSpeedUp() {
  if (const BuildStruct* building = playerData<PlayerSceneData>()->GetCityBuildInfo(0, serial_))
    netModule<CityBuildingNetModule>()->SpeedUpBuilding(*building);
}

void CommonSpeedUpLayer::close() {
  unscheduleAll();
  if (serial_ && !queueIsFull_) ReopenBuildingMenu(serial_);
  WindowLayer::close();
}
