#include "PublicFrame/NetworkFramework/Thread/Semaphore.h"

#include <cerrno>

#include "PublicFrame/NetworkFramework/Thread/ThreadException.h"

Semaphore::Semaphore(unsigned value) {
  if (sem_init(&semaphore_, 0, value) == 0) return;
  throw ThreadException(errno == EINVAL ? ThreadException::kSemaphoreFull : ThreadException::kSemaphore);
}

Semaphore::~Semaphore() {
  while (sem_destroy(&semaphore_) != 0 && errno == EBUSY) sem_post(&semaphore_);
}

void Semaphore::Wait() {
  while (sem_wait(&semaphore_) != 0 && errno == EINTR) {
  }
}

bool Semaphore::TryWait() {
  while (sem_trywait(&semaphore_) != 0) {
    if (errno == EAGAIN) return false;
    if (errno != EINTR) throw ThreadException(ThreadException::kSemaphore);
  }
  return true;
}

void Semaphore::Post() {
  if (sem_post(&semaphore_) == 0) return;
  const bool full = errno == ERANGE || errno == EOVERFLOW;
  throw ThreadException(full ? ThreadException::kSemaphoreFull : ThreadException::kSemaphore);
}

int Semaphore::GetValue() {
  int value = 0;
  sem_getvalue(&semaphore_, &value);
  return value;
}
