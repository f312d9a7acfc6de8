#pragma once

#include <type_traits>

#include "engine/base/Object.h"

/// The one instance of a class in the process: made on first use, kept until `destroy`. Each class offers it
/// under its own accessor names. What its destructor looks up through `get` is still itself.
template <class T>
class SingleInstance {
 public:
  static T* get() {
    if (!instance_) {
      instance_ = new T();
      if constexpr (std::is_base_of_v<eng::Object, T>) instance_->retain();
    }
    return instance_;
  }

  static void destroy() {
    if (!instance_) return;
    if constexpr (std::is_base_of_v<eng::Object, T>) {
      instance_->release();
    } else {
      delete instance_;
    }
    instance_ = nullptr;
  }

 private:
  inline static T* instance_ = nullptr;
};
