#pragma once

#include "engine/scene/Node.h"

class CommandMessage;
struct MainCityData;

/// Loads the player's data after a login, and again whenever the city is entered; one object for each load.
/// Until the answer has come whole, everything stays as it is.
class CGeneralDataInit_Control : public eng::Object {
 public:
  /// Asks the server for what the scene needs.
  void BeginRequestData(int scene);
  void STC_MainCityBack(CommandMessage* message);

 private:
  void fill(const MainCityData& data);
  void InitBuildSceneData(const MainCityData& data);
  void InitLordPropertyData(const MainCityData& data);
  void InitMilitaryData(const MainCityData& data);

  bool waiting_ = false;
  bool login_ = false;  // else the player comes back from the world map
  eng::Weak<eng::Node> loading_;
};
