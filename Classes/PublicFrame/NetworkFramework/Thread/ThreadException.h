#pragma once

#include <stdexcept>

/// A system call of the thread and lock classes that failed.
class ThreadException : public std::runtime_error {
 public:
  enum ErrorCodes {
    kMutex = 0,
    kAlreadyLocked = 1,
    kNotOwner = 2,
    kSemaphore = 3,
    kSemaphoreFull = 4,
    kNoThread = 5,
    kUnknown = 6,
  };

  explicit ThreadException(ErrorCodes code);
  ErrorCodes code() const { return code_; }
  void SetString(const char* text) { static_cast<std::runtime_error&>(*this) = std::runtime_error(text); }

 private:
  ErrorCodes code_;
};
