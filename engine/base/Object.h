#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

namespace eng {

/// Base of everything the engine shares: counted, so that `Ref` can own it and `Weak` can watch it.
/// Objects live on the main thread. Game code holds them by `Ref` or `Weak` and never counts by hand.
class Object {
 public:
  Object() = default;
  Object(const Object&) : Object() {}
  Object& operator=(const Object&) { return *this; }
  virtual ~Object();

  /// The per-frame tick of an object scheduled with `Scheduler::scheduleUpdate`.
  virtual void update(float) {}

  void retain() { ++uses_; }
  void release();
  int uses() const { return uses_; }

 private:
  template <class T>
  friend class Weak;

  /// Outlives its object as long as somebody watches; `object` is null from the start of the destruction on.
  struct Watch {
    Object* object;
    int watchers;
  };
  Watch* watch();

  int uses_ = 0;
  Watch* watch_ = nullptr;
};

/// Owns an object.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object) {
    if (object_) object_->retain();
  }
  Ref(const Ref& other) : Ref(other.object_) {}
  Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
  Ref(const Ref<U>& other) : Ref(other.get()) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }
  ~Ref() {
    if (object_) object_->release();
  }

  T* get() const { return object_; }
  T* operator->() const { return object_; }
  T& operator*() const { return *object_; }
  operator T*() const { return object_; }

 private:
  T* object_ = nullptr;
};

/// Watches an object: reads as null once the object is gone.
template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  Weak(T* object) : pointer_(object) {
    if (object) hold(static_cast<const Object*>(object));
  }
  Weak(const Weak& other) : pointer_(other.pointer_), watch_(other.watch_) {
    if (watch_) ++watch_->watchers;
  }
  Weak(Weak&& other) noexcept
      : pointer_(std::exchange(other.pointer_, nullptr)), watch_(std::exchange(other.watch_, nullptr)) {}
  Weak& operator=(Weak other) noexcept {
    std::swap(pointer_, other.pointer_);
    std::swap(watch_, other.watch_);
    return *this;
  }
  ~Weak() {
    if (watch_ && --watch_->watchers == 0 && !watch_->object) delete watch_;
  }

  T* get() const { return watch_ && watch_->object ? pointer_ : nullptr; }
  T* operator->() const { return get(); }
  operator T*() const { return get(); }

 private:
  void hold(const Object* object) {
    watch_ = const_cast<Object*>(object)->watch();
    ++watch_->watchers;
  }

  T* pointer_ = nullptr;
  Object::Watch* watch_ = nullptr;
};

/// Keeps the object until the end of the current frame and gives it back as a plain pointer.
void releaseLater(Object* object);
/// Ends the frame for everything that `releaseLater` keeps.
void drainReleasePool();

/// Makes an object: constructs it, calls its most derived `init(args...)` and keeps it until the end of the
/// frame. When `init` fails, the object is destroyed and null is returned.
template <class T, class... Args>
T* create(Args&&... args) {
  Ref<T> object(new T());
  if (!object->init(std::forward<Args>(args)...)) return nullptr;
  releaseLater(object);
  return object;
}

}  // namespace eng
