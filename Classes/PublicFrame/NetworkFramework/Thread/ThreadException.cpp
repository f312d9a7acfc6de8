#include "PublicFrame/NetworkFramework/Thread/ThreadException.h"

static const char* text(ThreadException::ErrorCodes code) {
  switch (code) {
    case ThreadException::kMutex:
      return "Unknown Mutual Exclusion Error\n";
    case ThreadException::kAlreadyLocked:
      return "Error Checking MutEx - Calling Thread has already locked this MutEx\n";
    case ThreadException::kNotOwner:
      return "Error Checking MutEx - Calling Thread does not own this MutEx to Unlock it\n";
    case ThreadException::kSemaphore:
      return "Unknown Semaphore Error\n";
    case ThreadException::kSemaphoreFull:
      return "Operation would increase the Semaphore Count above the maximum value\n";
    case ThreadException::kNoThread:
      return "Unable to create a process to support the new thread\n";
    case ThreadException::kUnknown:
      break;
  }
  return "An unknown error occured\n";
}

ThreadException::ThreadException(ErrorCodes code) : std::runtime_error(text(code)), code_(code) {}
