#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/LocalTable.h"

/// What research costs and needs: of the soldier classes by {class, 11101, level}, of the interior by
/// {research, level}.
class LocalTechnicData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Technology;
  LocalTechnicData() : BaseManager(kModuleID) {}

  /// Null when absent.
  const PropertyMap* GetGraduateProperty(const PrimaryKey& key) const {
    const PropertyMap* row = find(graduateValues_, key);
    if (!row) logMissingValue(key.first);
    return row;
  }
  /// 0 when absent.
  int GetGraduateSingleProperty(const PrimaryKey& key, int property) const {
    return wholeValue(find(graduateValues_, key), property);
  }
  /// The prerequisites: a building type and its level by turns.
  std::vector<std::string> GetGraduateLimitProperty(const PrimaryKey& key) const {
    return limitItems(find(graduateLimits_, key), Property::Requirement);
  }
  /// The prerequisite texts (5219) of all soldier research.
  const std::map<PrimaryKey, LimitMap>& getMapGraduateLimit() const { return graduateLimits_; }

  const PropertyMap* GetProperty(const BuildKey& key) const { return rowOrLog(interiorValues_, key, key.id); }
  int GetSingleProperty(const BuildKey& key, int property) const {
    return valueOrLog(interiorValues_, key, property);
  }
  std::vector<std::string> GetLimitProperty(const BuildKey& key, int property) const {
    return limitOrLog(interiorLimits_, key, property);
  }

  // The first row with a key stays.
  void AddGraduateProperty(const PrimaryKey& key, PropertyMap values) {
    graduateValues_.try_emplace(key, std::move(values));
  }
  void AddGraduateLimitProperty(const PrimaryKey& key, LimitMap limits) {
    graduateLimits_.try_emplace(key, std::move(limits));
  }
  void AddProperty(const BuildKey& key, PropertyMap values) {
    interiorValues_.try_emplace(key, std::move(values));
  }
  void AddLimitProperty(const BuildKey& key, LimitMap limits) {
    interiorLimits_.try_emplace(key, std::move(limits));
  }

 private:
  std::map<PrimaryKey, PropertyMap> graduateValues_;
  std::map<PrimaryKey, LimitMap> graduateLimits_;
  std::map<BuildKey, LimitMap> interiorLimits_;
  std::map<BuildKey, PropertyMap> interiorValues_;
};
