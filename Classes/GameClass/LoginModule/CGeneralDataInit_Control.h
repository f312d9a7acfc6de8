#pragma once

#include "engine/base/Object.h"

class CommandMessage;

/// Loads the player's data after a login, and again whenever the city is entered; one object for each load.
class CGeneralDataInit_Control : public eng::Object {
 public:
  /// Empties all data modules and asks the server for what the scene needs.
  void BeginRequestData(int scene);
  void STC_MainCityBack(CommandMessage* message);
};
