#pragma once

#include <semaphore.h>

/// A counting semaphore of this process.
class Semaphore {
 public:
  explicit Semaphore(unsigned value);
  Semaphore(const Semaphore&) = delete;
  Semaphore& operator=(const Semaphore&) = delete;
  ~Semaphore();

  void Wait();
  bool TryWait();
  void Post();
  int GetValue();

 private:
  sem_t semaphore_;
};
