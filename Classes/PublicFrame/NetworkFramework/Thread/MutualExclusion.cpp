#include "PublicFrame/NetworkFramework/Thread/MutualExclusion.h"

#include <cerrno>

#include "PublicFrame/NetworkFramework/Thread/ThreadException.h"

MutualExclusion::MutualExclusion(MutExType type) {
  pthread_mutexattr_t attributes;
  pthread_mutexattr_init(&attributes);
  switch (type) {
    case kNormal:
      pthread_mutexattr_settype(&attributes, PTHREAD_MUTEX_NORMAL);
      break;
    case kRecursive:
      pthread_mutexattr_settype(&attributes, PTHREAD_MUTEX_RECURSIVE);
      break;
    case kErrorChecking:
      pthread_mutexattr_settype(&attributes, PTHREAD_MUTEX_ERRORCHECK);
      break;
  }
  const int error = pthread_mutex_init(&mutex_, &attributes);
  pthread_mutexattr_destroy(&attributes);
  if (error) throw ThreadException(ThreadException::kMutex);
}

MutualExclusion::~MutualExclusion() {
  while (pthread_mutex_destroy(&mutex_) == EBUSY) {
    if (pthread_mutex_lock(&mutex_) == 0) pthread_mutex_unlock(&mutex_);
  }
}

void MutualExclusion::Lock() {
  const int error = pthread_mutex_lock(&mutex_);
  if (error)
    throw ThreadException(error == EDEADLK ? ThreadException::kAlreadyLocked : ThreadException::kMutex);
}

void MutualExclusion::Unlock() {
  const int error = pthread_mutex_unlock(&mutex_);
  if (error) throw ThreadException(error == EPERM ? ThreadException::kNotOwner : ThreadException::kMutex);
}

bool MutualExclusion::TryLock() {
  const int error = pthread_mutex_trylock(&mutex_);
  if (error && error != EBUSY) throw ThreadException(ThreadException::kMutex);
  return error == 0;
}
