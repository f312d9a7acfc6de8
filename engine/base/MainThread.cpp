#include "engine/base/MainThread.h"

#include <mutex>
#include <utility>
#include <vector>

namespace eng {

namespace {
struct Queue {
  std::mutex lock;
  std::vector<std::function<void()>> functions;
};
Queue& queue() {
  static auto* it = new Queue();  // threads may still call while the process ends
  return *it;
}
}  // namespace

void runOnMainThread(std::function<void()> function) {
  const std::lock_guard guard(queue().lock);
  queue().functions.push_back(std::move(function));
}

void runMainThreadQueue() {
  std::vector<std::function<void()>> functions;
  {
    const std::lock_guard guard(queue().lock);
    functions.swap(queue().functions);
  }
  for (const auto& function : functions) function();
}

}  // namespace eng
