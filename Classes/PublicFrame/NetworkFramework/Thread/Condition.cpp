#include "PublicFrame/NetworkFramework/Thread/Condition.h"

#include <cerrno>

#include "PublicFrame/NetworkFramework/Thread/ThreadException.h"

static void check(int error) {
  if (error) throw ThreadException(ThreadException::kMutex);
}

Condition::Condition() {
  check(pthread_cond_init(&condition_, nullptr));
}

Condition::~Condition() {
  // Some systems answer EBUSY while somebody waits, others wait for him; both need him woken.
  do {
    pthread_cond_broadcast(&condition_);
  } while (pthread_cond_destroy(&condition_) == EBUSY);
}

void Condition::Wait() {
  check(pthread_cond_wait(&condition_, &mutex_.mutex_));
}
void Condition::Signal() {
  check(pthread_cond_signal(&condition_));
}
void Condition::Broadcast() {
  check(pthread_cond_broadcast(&condition_));
}
