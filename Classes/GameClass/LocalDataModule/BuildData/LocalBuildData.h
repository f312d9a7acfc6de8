#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/LocalTable.h"

/// What each level of a building costs, needs and gives, by {building type, level}. Type 1000 is the city.
class LocalBuildData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::CityBuilding;
  LocalBuildData() : BaseManager(kModuleID) {}

  /// 0 when absent.
  int GetSingleProperty(const BuildKey& key, int property) const {
    return wholeValue(GetProperty(key), property);
  }
  /// Null when absent.
  const PropertyMap* GetProperty(const BuildKey& key) const { return find(properties_, key); }
  /// The prerequisites (5219): a building type and its level by turns.
  std::vector<std::string> GetLimitProperty(const BuildKey& key, int property) const {
    return limitOrLog(limits_, key, property);
  }
  /// Of a building type: its highest level (5301), how many may be built (5017).
  int GetBuildLimitProperty(int type, int property) const {
    return wholeValue(find(buildList_, {type, 0}), property);
  }
  /// What any building gives on reaching the level: glory (5011), lord experience (5303).
  int GetAwardValue(int level, int property) const { return wholeValue(find(awards_, level), property); }

  int GetBuildCategoryCount() const { return static_cast<int>(buildList_.size()); }
  /// The building types, by {type, 0}.
  const std::map<BuildKey, PropertyMap>& getAllBuildMaxLevelList() const { return buildList_; }

  // The first row with a key stays.
  void AddBuildLimitPropertyList(const BuildKey& key, PropertyMap values) {
    buildList_.try_emplace(key, std::move(values));
  }
  void AddProperty(const BuildKey& key, PropertyMap values) {
    properties_.try_emplace(key, std::move(values));
  }
  void AddLimitProperty(const BuildKey& key, LimitMap limits) { limits_.try_emplace(key, std::move(limits)); }
  void InitAwardlGloryExp(int level, PropertyMap values) { awards_.try_emplace(level, std::move(values)); }

 private:
  std::map<BuildKey, LimitMap> limits_;
  std::map<BuildKey, PropertyMap> buildList_;
  std::map<BuildKey, PropertyMap> properties_;
  std::map<int, PropertyMap> awards_;
};
