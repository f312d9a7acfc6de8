#include "engine/base/NotificationCenter.h"

#include <unordered_map>
#include <vector>

namespace eng {

namespace {
struct Observer {
  NotificationHandler handler;
  bool removed = false;
};
/// The observers of one name.
struct List {
  std::vector<Observer> observers;
  int posting = 0;

  void remove(Object* target) {
    for (Observer& o : observers)
      if (o.handler.target() == target) o.removed = true;
    clean();
  }
  void clean() {
    if (posting == 0) std::erase_if(observers, [](auto& o) { return o.removed || !o.handler.target(); });
  }
};
}  // namespace

struct NotificationCenter::Observers {
  std::unordered_map<std::string, List> byName;
};

NotificationCenter::NotificationCenter() : observers_(new Observers()) {}

NotificationCenter::~NotificationCenter() {
  delete observers_;
}

NotificationCenter* NotificationCenter::shared() {
  static auto* it = new NotificationCenter();  // observers leave until the very end
  return it;
}

void NotificationCenter::observe(const std::string& name, NotificationHandler handler) {
  if (!handler.target()) return;
  List& list = observers_->byName[name];
  list.clean();
  for (const Observer& o : list.observers)
    if (!o.removed && o.handler == handler) return;
  list.observers.push_back({std::move(handler)});
}

void NotificationCenter::post(const std::string& name, Object* object) {
  const auto it = observers_->byName.find(name);
  if (it == observers_->byName.end()) return;
  if (object) releaseLater(object);  // the sender may hand it over only afterwards
  List& list = it->second;
  ++list.posting;
  const size_t count = list.observers.size();  // those that the observers add wait for the next post
  for (size_t i = 0; i < count; ++i) {
    if (list.observers[i].removed) continue;
    const NotificationHandler handler = list.observers[i].handler;  // the list may grow meanwhile
    handler(object);
  }
  --list.posting;
}

void NotificationCenter::stopObserving(Object* target, const std::string& name) {
  const auto it = observers_->byName.find(name);
  if (it != observers_->byName.end()) it->second.remove(target);
}

void NotificationCenter::stopObserving(Object* target) {
  for (auto& [name, list] : observers_->byName) list.remove(target);
}

}  // namespace eng
