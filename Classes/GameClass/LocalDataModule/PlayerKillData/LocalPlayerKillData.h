#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/LocalTable.h"
#include "GameClass/LocalDataModule/PlayerKillData/HonorInfo.h"

struct PKDataStruct {
  int values[3] = {};
};

/// The arena's table, and the honour exchange as the server last told it.
class LocalPlayerKillData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::PlayerKill;
  LocalPlayerKillData() : BaseManager(kModuleID) {}

  /// The first record of an id stays.
  void InitPKDataList(int pkID, const PKDataStruct& record) { records_.try_emplace(pkID, record); }
  /// Null when absent.
  const PKDataStruct* GetPKDataByPKID(int pkID) const { return find(records_, pkID); }
  void ClearPKData() { records_.clear(); }

  void InitHonorList(const HonorInfo& offer) { offers_.push_back(offer); }
  void ClearHonorList() { offers_.clear(); }
  int GetHonorSize() const { return static_cast<int>(offers_.size()); }
  /// Null outside the list.
  const HonorInfo* GetHonorInfoBy(int index) const;
  /// The first offer with that id, or null.
  const HonorInfo* GetHonorInfoByID(int exchangeID) const;

 private:
  std::map<int, PKDataStruct> records_;
  std::vector<HonorInfo> offers_;
};
