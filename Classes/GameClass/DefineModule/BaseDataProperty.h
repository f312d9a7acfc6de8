#pragma once

#include <map>
#include <string>

#include "GameClass/DefineModule/BaseManager.h"

enum OperateType { OperateAdd = 0, OperateSet = 1 };

/// Base of the data modules that keep numbers and texts by property id.
class BaseDataProperty : public BaseManager {
 public:
  using BaseManager::BaseManager;

  /// 0 when absent.
  double GetModuleProperty(int id) const;
  /// Adds to a value or replaces it; neither goes below 0. An absent one is inserted just as given.
  void SetModuleProperty(OperateType operation, int id, double value);

  /// Empty when absent.
  std::string GetModuleStringProperty(int id) const;
  void SetModuleStringProperty(int id, std::string value);

  void clearBaseData();

  std::map<int, double>& GetModuleDoubleProList() { return numbers_; }
  const std::map<int, double>& GetModuleDoubleProList() const { return numbers_; }
  std::map<int, std::string>& GetModuleStringProList() { return texts_; }

 private:
  std::map<int, double> numbers_;
  std::map<int, std::string> texts_;
};
