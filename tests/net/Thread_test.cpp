/*
 * Tests the thread class, the mutex and the semaphore with real threads. A thread runs
 * `Initialise`, `Execute` and `CleanUp` in this order, and a nonzero result of the first skips the
 * second. Short sleeps widen the moments in which a wait that ends too early would be seen.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <functional>
#include <thread>

#include "PublicFrame/NetworkFramework/Thread/Semaphore.h"
#include "PublicFrame/NetworkFramework/Thread/ThreadBase.h"
#include "PublicFrame/NetworkFramework/Thread/ThreadException.h"

using namespace std::chrono_literals;

namespace {

struct Steps : ThreadBase {
  // Waits here and not in the base class, because `steps` is destroyed before the base's
  // destructor runs.
  ~Steps() override { WaitThread(); }
  int Initialise() override {
    steps += 'i';
    return initialised;
  }
  int Execute() override {
    steps += 'e';
    return 0;
  }
  void CleanUp() override {
    // Without this delay, a `WaitThread` that returns before the end of `CleanUp` could pass
    // unnoticed.
    std::this_thread::sleep_for(10ms);
    steps += 'c';
  }
  int initialised = 0;
  std::string steps;
};

struct Deleting : ThreadBase {
  explicit Deleting(Semaphore& gone) : gone(gone) {}
  ~Deleting() override { gone.Post(); }
  // The thread object is gone after this, so the base class must not touch it once `CleanUp`
  // returns.
  void CleanUp() override { delete this; }
  Semaphore& gone;
};

int codeOf(const std::function<void()>& run) {
  try {
    run();
  } catch (const ThreadException& error) {
    return error.code();
  }
  return -1;
}

}  // namespace

TEST(ThreadBase, WaitingEndsAfterTheWholeBody) {
  Steps never;
  // Waiting for a thread that was never launched returns at once, as does waiting a second time
  // below.
  never.WaitThread();

  for (int initialised : {0, 1}) {
    Steps thread;
    thread.initialised = initialised;
    thread.LaunchThread();
    thread.WaitThread();
    EXPECT_EQ(thread.steps, initialised ? "ic" : "iec");
    thread.WaitThread();
  }
}

TEST(ThreadBase, MayDeleteItselfInItsCleanUp) {
  Semaphore gone(0);
  for (int i = 0; i < 100; ++i) (new Deleting(gone))->LaunchThread();
  // Takes one post per destructor, so `gone` outlives every thread that uses it.
  for (int i = 0; i < 100; ++i) gone.Wait();
}

TEST(MutualExclusion, TellsMisuse) {
  MutualExclusion checking(MutualExclusion::kErrorChecking);
  EXPECT_EQ(codeOf([&] { checking.Unlock(); }), ThreadException::kNotOwner);
  checking.Lock();
  EXPECT_EQ(codeOf([&] { checking.Lock(); }), ThreadException::kAlreadyLocked);
  // Tried from another thread, as the owner's own attempt is misuse.
  std::thread([&] { EXPECT_FALSE(checking.TryLock()); }).join();
  checking.Unlock();

  MutualExclusion recursive(MutualExclusion::kRecursive);
  recursive.Lock();
  EXPECT_TRUE(recursive.TryLock());
  // One for each of the two locks taken.
  recursive.Unlock();
  recursive.Unlock();
}

TEST(MutualExclusion, DestroyingWaitsForTheHolder) {
  auto mutex = std::make_unique<MutualExclusion>();
  Semaphore locked(0);
  std::atomic<bool> released = false;
  std::thread holder([&, held = mutex.get()] {
    held->Lock();
    locked.Post();
    std::this_thread::sleep_for(20ms);
    released = true;
    held->Unlock();
  });
  // Makes sure that the mutex is held before it is destroyed. `released` is set before the unlock,
  // so it is still false if destroying doesn't wait.
  locked.Wait();
  mutex.reset();
  EXPECT_TRUE(released);
  holder.join();
}

TEST(Semaphore, Counts) {
  Semaphore semaphore(1);
  EXPECT_TRUE(semaphore.TryWait());
  EXPECT_FALSE(semaphore.TryWait());
  std::thread poster([&] { semaphore.Post(); });
  semaphore.Wait();
  poster.join();
  EXPECT_EQ(semaphore.GetValue(), 0);
  // More than the semaphore can count, so constructing it throws.
  EXPECT_EQ(codeOf([] { Semaphore(0xFFFFFFFF); }), ThreadException::kSemaphoreFull);
}
