#include "PublicFrame/AsyncSpriteDownload/NetworkOperationQueue.h"

#include <cstdio>

#include "engine/base/Scheduler.h"

static constexpr size_t kMaxRunning = 10;

NetworkOperationQueue* NetworkOperationQueue::sharedInstance() {
  // Never destroyed: delegates may end after everything else.
  static NetworkOperationQueue* const instance = [] {
    auto* queue = new NetworkOperationQueue();
    queue->retain();
    return queue;
  }();
  return instance;
}

void NetworkOperationQueue::startUpdate() {
  eng::Scheduler::shared()->scheduleUpdate(this);
}

void NetworkOperationQueue::addOperation(std::unique_ptr<NetworkOperation> operation) {
  std::printf("adding operation %p\n", static_cast<void*>(operation.get()));
  waiting_.push_back(std::move(operation));
}

void NetworkOperationQueue::cancelOperationsForDelegate(NetworkOperationDelegate* delegate) {
  for (const auto& operation : running_) {
    if (operation->getDelegate() == delegate) operation->stop();
  }
  waiting_.remove_if([&](const auto& operation) { return operation->getDelegate() == delegate; });
}

static void report(NetworkOperation* operation, int status) {
  NetworkOperationDelegate* delegate = operation->getDelegate();
  const char* outcome = "canceled";
  if (status == NetworkOperationStatusFinished) {
    outcome = "finished";
    if (delegate) delegate->operationDidFinish(operation);
  } else if (status == NetworkOperationStatusFailed) {
    outcome = "failed";
    if (delegate) delegate->operationDidFail(operation);
  }
  std::printf("operation %s: %p\n", outcome, static_cast<void*>(operation));
}

void NetworkOperationQueue::update(float) {
  for (auto next = running_.begin(); next != running_.end();) {
    const int status = (*next)->getStatus();
    if (status == NetworkOperationStatusRunning) {
      ++next;
      continue;
    }
    // Out of the list first: the delegate may cancel it, or end, meanwhile.
    const std::unique_ptr<NetworkOperation> ended = std::move(*next);
    next = running_.erase(next);
    report(ended.get(), status);
  }
  while (running_.size() < kMaxRunning && !waiting_.empty()) {
    running_.splice(running_.end(), waiting_, waiting_.begin());
    running_.back()->start();
  }
}
