#pragma once

#include "engine/base/Object.h"

/// The feature ids. A feature's table module, data module, control and net module share one.
namespace ModuleID {
enum : int {
  CityScene = 900,
  CityBuilding = 901,
  Lord = 902,
  WorldMap = 903,
  PlayerInfo = 904,
  MilitaryAffairs = 905,
  Friend = 906,
  Mail = 907,
  Technology = 908,
  MilitaryRelation = 909,
  Alliance = 910,
  Battle = 911,
  PlayerKill = 912,
  PropertyTimer = 913,
  Quest = 914,
  Challenge = 915,
  Barrack = 916,
  Business = 917,
  Chat = 918,
  Equipment = 919,
  Storage = 920,
  Campaign = 922,
  Award = 923,
  Rank = 924,
  AccountBind = 925,
  MoreMoney = 930,
  Guide = 939,
  VIP = 940,
  GeneralPush = 941,
  Login = 1000,
  TaskDataProvide = 1001,
  PlistDictionary = 1002,
};
}

/// Base of every feature module. The registries own the modules, start, tick and clear them.
class BaseManager : public eng::Object {
 public:
  explicit BaseManager(int moduleID = 0) : moduleID_(moduleID) {}

  virtual int getModuleID() { return moduleID_; }
  virtual void initModule() {}
  virtual void updateModule(float dt) {}
  virtual void clearData() {}

 protected:
  int moduleID_;
};
