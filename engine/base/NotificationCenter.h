#pragma once

#include <string>

#include "engine/base/Callback.h"

namespace eng {

/// Receives what was posted along, or null.
using NotificationHandler = Callback<Object*>;

/// Named messages inside the game: synchronous, in the order of registration. Observers are held weakly.
class NotificationCenter {
 public:
  static NotificationCenter* shared();

  /// The same handler counts once for a name.
  void observe(const std::string& name, NotificationHandler handler);
  void post(const std::string& name, Object* object = nullptr);
  void stopObserving(Object* target, const std::string& name);
  void stopObserving(Object* target);

 private:
  NotificationCenter();
  ~NotificationCenter();
  struct Observers;
  Observers* observers_;
};

}  // namespace eng
