#pragma once

#include <string>
#include <utility>
#include <vector>

#include "GameClass/Rules/CityRecords.h"
#include "GameClass/Rules/Equipment.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "GameClass/SubModule/BusinessModule/BusinessInfo.h"

class CommandMessage;

/// All that the main-city reply tells of the player, in its order.
struct MainCityData {
  using Numbers = std::vector<std::pair<int, float>>;  // by property id

  struct Technic {
    TechnicClass technic;
    TechnicInfo info;
  };
  struct Goods {
    int id = 0, count = 0;
  };
  struct Troops {
    int home = 0, garrisoned = 0;
  };

  std::string gameTime, remoteTime;
  std::vector<std::vector<BuildStruct>> cities;
  std::vector<Technic> technics;
  std::vector<TimeStruct> times;
  Numbers cityNumbers;
  Numbers lordNumbers;
  std::vector<std::pair<int, std::string>> lordTexts;
  std::vector<Goods> goods;
  std::vector<Equipment> equipment;
  std::vector<PropertyTimeStruct> effects;
  std::vector<Troops> troops;  ///< by soldier class
  Numbers armyNumbers;
  BusinessInfo caravan;  ///< without targets when it is at home
  std::string smithTime;
  std::vector<GrowStruct> grows;
  int guideStep = 0;

  /// False when the server refused, or when the reply isn't whole.
  bool read(CommandMessage& reply);
};
