// The helper functions that ask the game's modules; apart, so that the others can be used without a game.

#include "CSoundSystem.h"
#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/Rules/MarchRules.h"
#include "GameFunction.h"
#include "MarketAPI.h"

std::string GetRechargeVersion() {
  switch (MarketAPI::GetSharedInstance()->getMarketType()) {
    case 100:
      return "_CH.csv";
    case 103:
      return "_EN.csv";
    case 107:
      return "_TW.csv";
    default:
      return ".csv";
  }
}

int getTimeReduceByPhsical(int& seconds) {
  const auto* lord = GeneralDataManage::sharedInstance()->getManager<BaseDataProperty>(ModuleID::Lord);
  return seconds = lord ? MarchRules::withStamina(lord->GetModuleDoubleProList(), seconds) : seconds;
}

int playWAV(const char* file) {
  return CSoundSystem::SharedIntance()->PlayWav(file, false);
}

void stopWAV(int effectID) {
  CSoundSystem::SharedIntance()->StopWav(effectID);
}
