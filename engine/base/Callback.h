#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/base/Object.h"

namespace eng {

/// What `call` returns: a target and one of its methods, or a function that runs only while the target lives.
template <class T, class F>
struct Call {
  T* target;
  F function;
};

namespace detail {
/// Calls with as many of the leading arguments as the function takes.
template <size_t count, class F, class Arguments>
void callWithSome(F& function, Arguments& arguments) {
  [&]<size_t... i>(std::index_sequence<i...>) {
    if constexpr (std::is_invocable_v<F&, std::tuple_element_t<i, Arguments>...>) {
      function(std::get<i>(arguments)...);
    } else {
      static_assert(count > 0, "the function takes other arguments");
      if constexpr (count > 0) callWithSome<count - 1>(function, arguments);
    }
  }
  (std::make_index_sequence<count>());
}
}  // namespace detail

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
      setRunner([target = call.target, method = call.function](Args... args) {
        auto bound =
            [&]<class... A>(A&&... a) -> decltype((void)std::invoke(method, target, std::forward<A>(a)...)) {
          std::invoke(method, target, std::forward<A>(a)...);
        };
        std::tuple<Args...> arguments(args...);
        detail::callWithSome<sizeof...(Args)>(bound, arguments);
      });
    } else {
      static int last = 0;
      const int id = ++last;
      std::memcpy(method_.data(), &id, sizeof(id));
      type_ = &typeid(F);
      setRunner([function = std::move(call.function)](Args... args) mutable {
        std::tuple<Args...> arguments(args...);
        detail::callWithSome<sizeof...(Args)>(function, arguments);
      });
    }
  }

  void operator()(Args... args) const {
    const Ref<Object> alive(target_.get());
    if (!alive) return;
    const Ref<Runner> runner = runner_;  // the callback itself may be replaced while it runs
    runner->run(args...);
  }

  Object* target() const { return target_; }
  /// Something was bound, even if its target is gone by now.
  explicit operator bool() const { return set_; }

  friend bool operator==(const Callback& a, const Callback& b) {
    return a.set_ == b.set_ && a.target_.get() == b.target_.get() && a.method_ == b.method_ &&
           (a.type_ == b.type_ || (a.type_ && b.type_ && *a.type_ == *b.type_));
  }

 private:
  /// Shared by all copies, so that copying a callback, as every call does, allocates nothing.
  struct Runner : Object {
    virtual void run(Args... args) = 0;
  };
  template <class F>
  void setRunner(F function) {
    struct Holder : Runner {
      explicit Holder(F f) : function(std::move(f)) {}
      void run(Args... args) override { function(args...); }
      F function;
    };
    runner_ = new Holder(std::move(function));
  }

  Weak<Object> target_;
  bool set_ = false;
  std::array<char, 2 * sizeof(void*)> method_{};
  const std::type_info* type_ = nullptr;
  Ref<Runner> runner_;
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

/// Watches an object through one of the interfaces it implements: reads as null once the object is gone.
template <class Interface>
class Listener {
 public:
  Listener() = default;
  Listener(std::nullptr_t) {}
  template <class T, class = std::enable_if_t<std::is_convertible_v<T*, Interface*>>>
  Listener(T* object) : object_(static_cast<Object*>(object)), interface_(object) {}

  Interface* get() const { return object_ ? interface_ : nullptr; }
  /// The object lives until the called method returns.
  auto operator->() const {
    struct Held {
      Ref<Object> alive;
      Interface* interface;
      Interface* operator->() const { return interface; }
    };
    return Held{object_.get(), get()};
  }
  explicit operator bool() const { return get() != nullptr; }
  Object* object() const { return object_; }

 private:
  Weak<Object> object_;
  Interface* interface_ = nullptr;
};

}  // namespace eng
