#pragma once

#include "GameClass/DefineModule/BaseManager.h"
#include "GameClass/LocalDataModule/LocalTable.h"

struct PeerageStr {
  int index = 0;
  int points = 1;
};

/// The lord's growth: what a talent gives for each level, by {talent, 0}; the level's own values, by
/// {5300, level}; and the peerage.
class LocalLordData : public BaseManager {
 public:
  static constexpr int kModuleID = ModuleID::Lord;
  LocalLordData() : BaseManager(kModuleID) {}

  /// 0 when absent.
  int GetSingleProperty(const BuildKey& key, int property) const {
    return valueOrLog(values_, key, property);
  }
  /// Null when absent.
  const PropertyMap* GetProperty(const BuildKey& key) const { return rowOrLog(values_, key, key.id); }

  const std::map<int, PeerageStr>& GetPeerageDataList() const { return peerage_; }
  /// False, and `peerage` unchanged, when absent.
  bool GetPeerageDataWithIndex(int index, PeerageStr& peerage) const {
    const PeerageStr* found = find(peerage_, index);
    if (found) peerage = *found;
    return found;
  }

  // The first row with a key stays.
  void AddProperty(const BuildKey& key, PropertyMap values) { values_.try_emplace(key, std::move(values)); }
  void AddPeerageDataNode(const PeerageStr& peerage) { peerage_.try_emplace(peerage.index, peerage); }

 private:
  std::map<BuildKey, PropertyMap> values_;
  std::map<int, PeerageStr> peerage_;
};
