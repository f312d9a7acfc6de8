#include "GameClass/DefineModule/BaseDataProperty.h"

#include <algorithm>
#include <utility>

double BaseDataProperty::GetModuleProperty(int id) const {
  const auto found = numbers_.find(id);
  return found == numbers_.end() ? 0 : found->second;
}

void BaseDataProperty::SetModuleProperty(OperateType operation, int id, double value) {
  const auto [entry, inserted] = numbers_.try_emplace(id, value);
  if (inserted) return;
  if (operation == OperateAdd) entry->second = std::max(entry->second + value, 0.0);
  if (operation == OperateSet) entry->second = std::max(value, 0.0);
}

std::string BaseDataProperty::GetModuleStringProperty(int id) const {
  const auto found = texts_.find(id);
  return found == texts_.end() ? std::string() : found->second;
}

void BaseDataProperty::SetModuleStringProperty(int id, std::string value) {
  texts_[id] = std::move(value);
}

void BaseDataProperty::clearBaseData() {
  numbers_.clear();
  texts_.clear();
}
