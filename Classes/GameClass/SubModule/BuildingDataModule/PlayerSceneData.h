#pragma once

#include <list>
#include <map>
#include <string>
#include <vector>

#include "GameClass/DefineModule/BaseDataProperty.h"
#include "GameClass/Rules/CityRules.h"
#include "GameDate.h"

enum MaxType { MaxLevel = 0, MaxCount = 1 };

/// The player's city: buildings, research, running work, production, the blacksmith's offer, and the city's
/// values (`Property`). Records are valid until the next change of their kind.
class PlayerSceneData : public BaseDataProperty {
 public:
  static constexpr int kModuleID = ModuleID::CityScene;
  using Buildings = std::map<int, BuildStruct>;  // by serial

  PlayerSceneData() : BaseDataProperty(kModuleID) {}
  void clearData() override;

  // Buildings. The player's city has the index 0.

  void InitPlayerCityInfo(int city, Buildings buildings);
  /// Empty when absent.
  const Buildings& GetCityBuildsInfo(int city) const;
  void AddCityBuild(int city, const BuildStruct& building);
  /// Null when absent.
  BuildStruct* GetCityBuildInfo(int city, int serial);
  void RemoveCityBuildInfo(int city, int serial);
  /// Of the first building of the type; 0 without one.
  int GetBuildLevel(int buildType) const;
  /// The highest level of the type, or how many buildings it has; 0 without any.
  int GetBuildMaxLevelOrCount(int buildType, MaxType what) const;
  /// How many buildings of the type have reached the level.
  int GetAppointBCount(int buildType, int level) const;
  int getAllBuildsCount(int city) const { return int(GetCityBuildsInfo(city).size()); }

  // Research

  void SetTechnicInfoList(const TechnicClass& technic, const TechnicInfo& info) { technics_[technic] = info; }
  /// Null when absent.
  TechnicInfo* GetTechnicInfo(const TechnicClass& technic);
  /// 0 when absent.
  int GetTechnicInfoLevel(const TechnicClass& technic) const;
  const std::map<TechnicClass, TechnicInfo>& GetAllTechnic() const { return technics_; }

  // Running work, the oldest first

  /// What has passed since its seconds were counted is taken off.
  void AddBuildTimeList(TimeStruct work);
  int GetCurTimeCount() const { return int(times_.size()); }
  /// Null past the end.
  TimeStruct* GetBuildTime(int index);
  std::list<TimeStruct>& getMapTimeList() { return times_; }
  /// The work at a building, or the first of another type; null when there is none.
  TimeStruct* GetBuildTimeByTag(TimeType type, int city = 0, int serial = 0);
  /// Whether work of the type runs for the id; a research has a second one.
  bool CheckBuildTime(TimeType type, int id, int id2 = 0) const;
  void RemoveBuildTime(const TimeStruct* work);
  /// How many places of the build queue are taken.
  int GetCurBuildingCount() const;
  /// Whether another building may be worked on.
  bool HasQueueRoom() const;

  // Resources and the values that hang on buildings

  /// Takes what the level costs.
  void ConsumePlayerRes(const BuildKey& building);
  void ConsumePlayerRes(const PrimaryKey& research);
  void ModifyPlayerMoney(OperateType operation, int property, double value) {
    SetModuleProperty(operation, property, value);
  }
  /// Brings the city's values up to date with a building's or research's level.
  void RelatePropertyModify(int id, int level, CityRules::RelationType relation) {
    CityRules::changeLevel(GetModuleDoubleProList(), id, level, relation);
  }
  /// The endurance of the undamaged wall.
  int GetWallEndure() const;

  // Production, by the building's serial

  std::map<int, GrowStruct>& getAllBuildGrow() { return grows_; }
  void addBuildToGrow(const BuildStruct& building) { updateBuildGrowInfo(building); }
  /// After a new level; what is stored stays.
  void updateBuildGrowInfo(const BuildStruct& building);
  /// Empties a mine or valve. What the warehouse can't take is lost.
  void pickupResource(const BuildStruct& building);

  // The blacksmith's offer, and when it was made

  void InitSmithTime(const std::string& text) { smithTime_.str_to_datetime(text.c_str()); }
  const GameDate& GetSmithTime() const { return smithTime_; }
  /// Equipment ids such as "81101,71102"; an empty text changes nothing.
  void setSmithEquipList(const std::string& text);
  const std::vector<int>& getSmithEuipList() const { return smithEquipment_; }

  // Whether the player may build or research a level. What is missing is told: a building type and its level,
  // a resource and its price.

  using Unmet = std::vector<BuildKey>;
  using Missing = std::map<int, int>;
  /// `single` tells that the player has as many buildings of the type as are allowed.
  bool EnableBuild(const BuildKey& building, bool& single, Unmet& levels, Missing& resources) const;
  bool BuildLevelEnable(const BuildKey& building, Unmet& unmet) const;
  bool BuildResEnable(const BuildKey& building, Missing& missing) const;
  bool TechnicEnable(const PrimaryKey& research, Unmet& levels, Missing& resources) const;
  bool technicLevelEnable(const PrimaryKey& research, Unmet& unmet) const;
  bool technicResEnable(const PrimaryKey& research, Missing& missing) const;

 private:
  std::map<int, Buildings> cities_;
  std::map<TechnicClass, TechnicInfo> technics_;
  std::list<TimeStruct> times_;
  std::map<int, GrowStruct> grows_;
  GameDate smithTime_;
  std::vector<int> smithEquipment_;
};

/// A value of the player's city, without its fraction.
int cityValue(int property);
