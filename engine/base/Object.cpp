#include "engine/base/Object.h"

#include <vector>

namespace eng {

namespace {
std::vector<Object*>& pool() {
  static auto* objects = new std::vector<Object*>();  // still needed while static objects are destroyed
  return *objects;
}
}  // namespace

Object::~Object() {
  if (!watch_) return;
  watch_->object = nullptr;
  if (watch_->watchers == 0) delete watch_;
}

void Object::release() {
  if (--uses_ > 0) return;
  // From here on watchers read null, also those asked by the destructors of derived classes. An object may
  // watch itself: the watch must outlive its members.
  const Weak<Object> last(watch_ ? this : nullptr);
  if (watch_) watch_->object = nullptr;
  uses_ = 1 << 20;  // a short-lived `Ref` taken during the destruction must not destroy it again
  delete this;
}

Object::Watch* Object::watch() {
  if (!watch_) watch_ = new Watch{this, 0};
  return watch_;
}

void releaseLater(Object* object) {
  object->retain();
  pool().push_back(object);
}

void drainReleasePool() {
  // Destructors may put further objects in.
  while (!pool().empty()) {
    std::vector<Object*> objects;
    objects.swap(pool());
    for (Object* object : objects) object->release();
  }
}

}  // namespace eng
