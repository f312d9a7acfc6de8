#include "GameLayer/LayerModule/TechnicLayer/TechnicSpeedUp.h"

#include "FormatText.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "LocalizedString.h"

TechnicSpeedUp* TechnicSpeedUp::createForResearch(bool queueIsFull) {
  auto* window = readScene<TechnicSpeedUp>("CommonSpeedUpLayer");
  window->queueIsFull_ = queueIsFull;
  return window;
}

const TimeStruct* TechnicSpeedUp::getWork() const {
  return playerData<PlayerSceneData>()->GetBuildTimeByTag(TimeTechnic);
}

std::string TechnicSpeedUp::getTitle() const {
  return queueIsFull_ ? LocalizedString("研究队列已满", "加速界面-研究队列已满标题")
                      : CommonSpeedUpLayer::getTitle();
}

std::string TechnicSpeedUp::getQuestion(const std::string& timeLeft) const {
  return queueIsFull_
             ? LocalizedFormat("研究队列已满，请加速！时间：%s", "加速界面-研究队列已满提示", {timeLeft})
             : CommonSpeedUpLayer::getQuestion(timeLeft);
}

void TechnicSpeedUp::requestSpeedUp() {
  netModule<CityBuildingNetModule>()->SpeedUpStudy();
}
