#include "GameLayer/LayerModule/CityWallLayer/CityWallLayer.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/BuildData/LocalBuildData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/MilitaryData/LocalMilitaryData.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameLayer/GeneralLayer/UIHelper.h"
#include "GameLayer/LayerModule/CityWallLayer/CityWallCell.h"
#include "GameLayer/LayerModule/CityWallLayer/CityWallSpeedUp.h"
#include "GameLayer/LayerModule/MainMapLayer/PopMenuManager.h"
#include "LocalizedString.h"
#include "engine/base/NotificationCenter.h"

using namespace eng;

static constexpr float kCardPitch = 126;

/// The defences that are being made, or null.
static const TimeStruct* currentWork() {
  const TimeStruct* work = playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeWallDefence);
  return work && work->seconds > 0 ? work : nullptr;
}

CityWallLayer* CityWallLayer::createWithBuilding(int serial) {
  auto* window = readScene<CityWallLayer>("CityWallLayer");
  window->serial_ = serial;
  window->chosen_ = Property::Traps;
  window->refresh();
  return window;
}

const SceneBinding<CityWallLayer>& CityWallLayer::sceneBinding() {
  using This = CityWallLayer;
  static const SceneBinding<This> binding = {
      member("m_pBuildingTitle", &This::m_pBuildingTitle),
      member("m_pWallDefQuantity", &This::m_pWallDefQuantity),
      member("m_labCityWallEndur", &This::m_labCityWallEndur),
      member("m_pCells", &This::m_pCells),
      member("m_pWork", &This::m_pWork),
      member("m_pCoolingTime", &This::m_pCoolingTime),
      member("m_pChoice", &This::m_pChoice),
      member("m_pWallDefSelectedQuantity", &This::m_pWallDefSelectedQuantity),
      member("m_pLabelCostMagicka", &This::m_pLabelCostMagicka),
      member("m_pLabelCostTime", &This::m_pLabelCostTime),
      member("m_pButtonBuild", &This::m_pButtonBuild),
      clicks({{2, &This::build}}),
  };
  return binding;
}

void CityWallLayer::onNodeLoaded(Node* node, SceneReader* reader) {
  WindowLayer::onNodeLoaded(node, reader);
  m_pBuildingTitle->setString(LocalizedString("城防", "CityWallLayer-标题"));
  for (int defence = Property::Traps; defence <= Property::Cannons; ++defence) {
    auto* card = CityWallCell::createWithDefence(defence, call(this, [this, defence] { choose(defence); }));
    card->setPosition(kCardPitch * float(defence - Property::Traps), 0);
    m_pCells->addChild(card, 0, defence);
  }
  picker_ = CountPicker::create(192, 1, call(this, &CityWallLayer::refresh));
  m_pChoice->addChild(picker_);
  schedule(call(this, &CityWallLayer::refresh), 0.5f);
  NotificationCenter::shared()->observe("CITYWALL_LAYER_REFRESH", call(this, [this] {
                                          picker_->setValue(0);
                                          refresh();
                                        }));
}

void CityWallLayer::choose(int defence) {
  if (defence == chosen_ || currentWork()) return;
  picker_->setValue(0);
  chosen_ = defence;
  refresh();
}

void CityWallLayer::refresh() {
  auto* city = playerData<PlayerSceneData>();
  const BuildStruct* wall = city->GetCityBuildInfo(0, serial_);
  const int cap = wall ? localData<LocalBuildData>()->GetSingleProperty({wall->type, wall->level},
                                                                        Property::WallDefenceCap)
                       : 0;
  const int owned = cityValue(Property::WallDefences);
  const int room = std::max(0, cap - owned);
  m_pWallDefQuantity->setString(LocalizedString("当前城防:", "CityWallLayer-当前城防") +
                                std::to_string(owned) + "/" + std::to_string(cap));
  m_labCityWallEndur->setString(LocalizedFormat("城墙耐久度:%d/%d", "城墙耐久度",
                                                {cityValue(Property::WallEndurance), city->GetWallEndure()}));

  const TimeStruct* work = currentWork();
  m_pChoice->setVisible(!work);
  m_pWork->setVisible(work);
  if (work) {
    m_pWork->setPositionX(m_pCells->getPositionX() + kCardPitch * float(work->id - Property::Traps));
    m_pCoolingTime->setString(LocalizedString("剩余时间:", "CityWallLayer-剩余时间") +
                              GetTimeStringBySeconds(work->seconds));
  }
  for (Node* card : m_pCells->getChildren())
    static_cast<CityWallCell*>(card)->refreshLayer(card->getTag() == (work ? work->id : chosen_));

  const int price = localData<LocalMilitaryData>()->GetSingleProperty({chosen_, 0}, Property::Magicka);
  const int affordable = price > 0 ? cityValue(Property::Magicka) / price : room;
  picker_->setMaximum(room);
  picker_->setValue(std::min(picker_->getValue(), affordable));
  const int count = picker_->getValue();
  m_pWallDefSelectedQuantity->setString(LocalizedString("建造数量:", "CityWallLayer-建造数量") +
                                        std::to_string(count) + "/" + std::to_string(room));
  m_pWallDefSelectedQuantity->setColor(count == room ? colors::red : colors::white);
  m_pLabelCostMagicka->setString(std::to_string(count * price));
  m_pLabelCostMagicka->setColor(count == affordable ? colors::red : colors::white);
  m_pLabelCostTime->setString(
      GetTimeStringBySeconds(CityRules::defenceSeconds(city->GetModuleDoubleProList(), chosen_, count)));
  SetControlButtonTitle(m_pButtonBuild, work ? LocalizedString("加速", "CityWallLayer-加速按钮")
                                             : LocalizedString("建造", "CityWallLayer-建造按钮"));
  m_pButtonBuild->setEnabled(work || count > 0);
}

void CityWallLayer::build() {
  if (currentWork()) {
    readScene<CityWallSpeedUp>("CommonSpeedUpLayer")->open();
  } else {
    netModule<CityBuildingNetModule>()->BuildWallDefence(chosen_, picker_->getValue());
  }
}

void CityWallLayer::close() {
  ReopenBuildingMenu(serial_);
  WindowLayer::close();
}
