#pragma once

#include "PublicFrame/NetworkFramework/Thread/Condition.h"

/// A thread whose body is `Initialise`, then `Execute` if that returned 0, then always `CleanUp`. It is
/// launched at most once. `CleanUp` may delete the object. Otherwise a derived class whose members the body
/// uses calls `WaitThread` in its own destructor.
class ThreadBase {
 public:
  ThreadBase() = default;
  ThreadBase(const ThreadBase&) = delete;
  ThreadBase& operator=(const ThreadBase&) = delete;
  virtual ~ThreadBase();

  /// Throws `ThreadException` when the system has no thread left.
  void LaunchThread();
  /// Returns once the whole body, `CleanUp` included, has ended; at once when nothing runs.
  void WaitThread();

 protected:
  virtual int Initialise() { return 0; }
  virtual int Execute() { return 0; }
  virtual void CleanUp() {}

 private:
  static void* ThreadMain(void* self);
  void SignalThreadDead();

  Condition state_;
  bool running_ = false;
};
