#pragma once

#include <string>
#include <vector>

#include "GameClass/DefineModule/BaseManager.h"

/// What founding an alliance and giving to it takes.
struct AInitDataStr {
  std::string firstText;
  std::string secondText;
  int gold = 0;
  int highestLevel = 0;
  int goldPerContribution = 0;
  int lordLevel = 0;
};

/// An alliance level.
struct ALevelDataStr {
  int level = 0;
  /// Construction points to the next level.
  int pointsToNext = 0;
  int welfareGold = 0;
  int column3 = 0;
  int welfareGoods = 0;
  /// Percent.
  int productionBonus = 0;
  int members = 0;
  /// What claiming the welfare costs.
  int welfareContribution = 0;
  int column8 = 0;
  int helpLimit = 0;
  /// What the lord needs to raise the alliance to the next level.
  int lordLevel = 0;
};

class LocalAllianceData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Alliance;
  LocalAllianceData() : BaseManager(kModuleID) {}

  void configAInitData(const AInitDataStr& data) { initData_ = data; }
  const AInitDataStr& getAInitData() const { return initData_; }

  /// The levels in order, from 1.
  void configALevelData(const std::vector<ALevelDataStr>& levels) { levels_ = levels; }
  const std::vector<ALevelDataStr>& getALevelData() const { return levels_; }
  /// All 0 when there is no such level.
  ALevelDataStr getALevelDataOne(int level) const {
    return level >= 1 && size_t(level) <= levels_.size() ? levels_[size_t(level) - 1] : ALevelDataStr();
  }

 private:
  AInitDataStr initData_;
  std::vector<ALevelDataStr> levels_;
};
