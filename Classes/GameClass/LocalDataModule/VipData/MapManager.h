#pragma once

#include <map>

/// Records by key, with one cursor that look-ups move too. V is a pointer. Only `DelAll` deletes records: who
/// owns them calls it before the container goes.
template <class K, class V>
class MapManager {
 public:
  using Iterator = typename std::map<K, V>::iterator;

  MapManager() = default;
  MapManager(const MapManager&) = delete;
  MapManager& operator=(const MapManager&) = delete;

  bool IsExistInMap(K key) {
    cursor_ = records_.find(key);
    return !isEndItr();
  }
  /// A record whose key is taken stays the caller's.
  void AddToMap(K key, V value) {
    if (!IsExistInMap(key)) records_.emplace(key, value);
  }
  /// Null when absent.
  V GetFromMap(K key) { return IsExistInMap(key) ? CurItem() : nullptr; }

  void DelAll() {
    for (const auto& [key, value] : records_) delete value;
    ClearAll();
  }
  void ClearAll() {
    records_.clear();
    cursor_ = records_.end();
  }

  // for (records.ToFirst(); !records.isEndItr(); records.Next()) use(records.CurItem());
  Iterator ToFirst() { return cursor_ = records_.begin(); }
  bool isEndItr() const { return cursor_ == records_.end(); }
  Iterator CurItr() const { return cursor_; }
  /// Null at the end.
  V CurItem() const { return isEndItr() ? nullptr : cursor_->second; }
  /// Returns where the cursor was.
  Iterator Next() { return isEndItr() ? cursor_ : cursor_++; }

 private:
  std::map<K, V> records_;
  Iterator cursor_ = records_.end();
};
