#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <type_traits>
#include <typeinfo>

#include "engine/base/Object.h"

namespace eng {

/// What `call` returns: a target and one of its methods, or a function that runs only while the target lives.
template <class T, class F>
struct Call {
  T* target;
  F function;
};

/// A stored callback. It watches its target, does nothing when the target is gone, and keeps the target alive
/// while it runs. Methods may leave out trailing arguments. Two callbacks of the same target and method are
/// equal; functions are equal only to copies of themselves.
template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <class T, class F>
  Callback(Call<T, F> call) : target_(static_cast<Object*>(call.target)), set_(call.target != nullptr) {
    if constexpr (std::is_member_function_pointer_v<F>) {
      static_assert(sizeof(F) <= sizeof(method_));
      std::memcpy(method_.data(), &call.function, sizeof(F));
      type_ = &typeid(F);
      run_ = [target = call.target, method = call.function](Args... args) {
        if constexpr (std::is_invocable_v<F, T*, Args...>) {
          (target->*method)(args...);
        } else {
          (target->*method)();
        }
      };
    } else {
      static int last = 0;
      const int id = ++last;
      std::memcpy(method_.data(), &id, sizeof(id));
      type_ = &typeid(F);
      run_ = [function = std::move(call.function)](Args... args) mutable {
        if constexpr (std::is_invocable_v<F&, Args...>) {
          function(args...);
        } else {
          function();
        }
      };
    }
  }

  void operator()(Args... args) const {
    const Ref<Object> alive(target_.get());
    if (!alive) return;
    const auto run = run_;  // the callback itself may be replaced while it runs
    run(args...);
  }

  Object* target() const { return target_; }
  /// Something was bound, even if its target is gone by now.
  explicit operator bool() const { return set_; }

  friend bool operator==(const Callback& a, const Callback& b) {
    return a.set_ == b.set_ && a.target_.get() == b.target_.get() && a.method_ == b.method_ &&
           (a.type_ == b.type_ || (a.type_ && b.type_ && *a.type_ == *b.type_));
  }

 private:
  Weak<Object> target_;
  bool set_ = false;
  std::array<char, 2 * sizeof(void*)> method_{};
  const std::type_info* type_ = nullptr;
  std::function<void(Args...)> run_;
};

/// `button->onClick(call(this, &ShopLayer::buy))`, or `call(this, [this](...) { ... })`.
template <class T, class F>
Call<T, F> call(T* target, F function) {
  return {target, std::move(function)};
}
template <class T, class Base, class R, class... Args>
Call<T, R (Base::*)(Args...)> call(T* target, R (Base::*method)(Args...)) {
  return {target, method};
}

}  // namespace eng
