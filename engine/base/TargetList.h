#pragma once

#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Object.h"

namespace eng {

/// What a `TargetList` knows of its items.
struct TargetItem {
  explicit TargetItem(Object* target) : key(target), target(target) {}

  Object* const key;  // the target's address, also after its end
  const Weak<Object> target;
  bool paused = false, ended = false;
  /// Set after the frame had begun: the time of the coming tick lies before it.
  bool fresh = false;
  TargetItem* next = nullptr;  // of the same target
};

/// Things that run for their targets, in the order of adding, and may come and go while they run. Targets are
/// watched: what belonged to a destroyed one is dropped.
template <class Item>
class TargetList {
 public:
  Item& add(Object* target) {
    Item& item = *items_.emplace_back(new Item(target));
    item.fresh = inFrame_;
    item.next = std::exchange(first_[target], &item);
    return item;
  }

  /// All items of this target that haven't ended.
  template <class F>
  void forEach(const Object* target, F function) const {
    const auto it = first_.find(const_cast<Object*>(target));
    // The address may be that of a former object whose items are still listed.
    for (TargetItem* item = it == first_.end() ? nullptr : it->second; item; item = item->next)
      if (!item->ended && item->target) function(static_cast<Item&>(*item));
  }

  void beginFrame() { inFrame_ = true; }

  /// `function(item, target)` for each that isn't paused; the target lives until it returns.
  template <class F>
  void tick(F function) {
    inFrame_ = false;
    ++ticking_;
    bool anyEnded = false;
    const size_t count = items_.size();  // those added meanwhile wait for the next tick
    for (size_t i = 0; i < count; ++i) {
      Item& item = *items_[i];
      const Ref<Object> target(item.target.get());
      if (target && !item.ended && !std::exchange(item.fresh, false) && !item.paused)
        function(item, target.get());
      anyEnded = anyEnded || item.ended || !target;
    }
    if (--ticking_ == 0 && anyEnded) removeEnded();
  }

  void resume(Item& item) {
    if (std::exchange(item.paused, false)) item.fresh = inFrame_;
  }

 private:
  void removeEnded() {
    std::vector<std::unique_ptr<Item>> ended;  // their ends may call back
    size_t kept = 0;
    for (auto& item : items_) {
      if (!item->ended && item->target) {
        if (&items_[kept] != &item) items_[kept] = std::move(item);
        ++kept;
        continue;
      }
      const auto it = first_.find(item->key);
      TargetItem** link = &it->second;
      while (*link != item.get()) link = &(*link)->next;
      *link = item->next;
      if (!it->second) first_.erase(it);
      ended.push_back(std::move(item));
    }
    items_.resize(kept);
  }

  std::vector<std::unique_ptr<Item>> items_;
  std::unordered_map<Object*, TargetItem*> first_;
  int ticking_ = 0;
  bool inFrame_ = false;  // begun, but not yet ticked
};

}  // namespace eng
