#pragma once

#include <map>

#include "GameClass/DefineModule/Property.h"

namespace server {

/// What belongs to ids; in the world's file an object.
template <class Value>
struct ById : std::map<int, Value> {
  using std::map<int, Value>::map;
  /// 0, or an empty value, when absent.
  Value get(int id) const {
    const auto found = this->find(id);
    return found == this->end() ? Value() : found->second;
  }
};
using Values = ById<double>;

}  // namespace server
