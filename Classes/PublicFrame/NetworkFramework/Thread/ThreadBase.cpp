#include "PublicFrame/NetworkFramework/Thread/ThreadBase.h"

#include <cstdint>

#include "PublicFrame/NetworkFramework/Thread/ThreadException.h"

/// The object whose body runs on this thread; null once that has deleted it.
static thread_local ThreadBase* current = nullptr;

ThreadBase::~ThreadBase() {
  if (current == this) {
    current = nullptr;
  } else {
    WaitThread();
  }
}

void ThreadBase::LaunchThread() {
  state_.LockMutEx();
  running_ = true;
  state_.UnlockMutEx();

  // Nobody joins it: its end is told by `running_`.
  pthread_attr_t attributes;
  pthread_attr_init(&attributes);
  pthread_attr_setdetachstate(&attributes, PTHREAD_CREATE_DETACHED);
  pthread_t thread;
  const int error = pthread_create(&thread, &attributes, &ThreadBase::ThreadMain, this);
  pthread_attr_destroy(&attributes);
  if (error) {
    SignalThreadDead();
    throw ThreadException(ThreadException::kNoThread);
  }
}

void* ThreadBase::ThreadMain(void* object) {
  auto* self = static_cast<ThreadBase*>(object);
  current = self;
  intptr_t result = self->Initialise();
  if (result == 0) result = self->Execute();
  self->CleanUp();
  if (current) self->SignalThreadDead();
  return reinterpret_cast<void*>(result);
}

void ThreadBase::SignalThreadDead() {
  state_.LockMutEx();
  running_ = false;
  state_.Broadcast();
  state_.UnlockMutEx();
}

void ThreadBase::WaitThread() {
  state_.LockMutEx();
  while (running_) state_.Wait();
  state_.UnlockMutEx();
}
