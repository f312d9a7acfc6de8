#pragma once

#include <malloc.h>

#include <cstddef>

extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();

/// What the program holds at this moment.
inline size_t allocatedBytes() {
  return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes()
                                                 : mallinfo2().uordblks;
}
