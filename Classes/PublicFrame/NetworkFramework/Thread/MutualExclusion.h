#pragma once

#include <pthread.h>

/// A mutex. Destroying it waits for the thread that holds it. Works with `std::lock_guard`.
class MutualExclusion {
 public:
  enum MutExType { kNormal = 0, kRecursive = 1, kErrorChecking = 2 };

  explicit MutualExclusion(MutExType type = kNormal);
  MutualExclusion(const MutualExclusion&) = delete;
  MutualExclusion& operator=(const MutualExclusion&) = delete;
  ~MutualExclusion();

  void Lock();
  void Unlock();
  bool TryLock();

  void lock() { Lock(); }
  void unlock() { Unlock(); }
  bool try_lock() { return TryLock(); }

 private:
  friend class Condition;
  pthread_mutex_t mutex_;
};
