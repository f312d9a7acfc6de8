#pragma once

#include "PublicFrame/NetworkFramework/Thread/MutualExclusion.h"

/// A condition variable with its own mutex, which a waiter must hold.
class Condition {
 public:
  Condition();
  Condition(const Condition&) = delete;
  Condition& operator=(const Condition&) = delete;
  ~Condition();

  void LockMutEx() { mutex_.Lock(); }
  void UnlockMutEx() { mutex_.Unlock(); }
  void Wait();
  void Signal();
  void Broadcast();

 private:
  MutualExclusion mutex_;
  pthread_cond_t condition_;
};
