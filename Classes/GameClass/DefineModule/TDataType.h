#pragma once

#include "engine/base/Object.h"

/// One value as the object of a notification: `post("CREATE_BTN_LIST", TDataType<int>::create(serial))`. Each
/// notification always carries the same kind.
template <class T>
class TDataType : public eng::Object {
 public:
  explicit TDataType(T value) : value_(value) {}
  static TDataType* create(T value) {
    auto* box = new TDataType(value);
    eng::releaseLater(box);
    return box;
  }
  T GetValue() const { return value_; }

 private:
  const T value_;
};
