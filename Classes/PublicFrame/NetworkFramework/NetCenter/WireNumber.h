#pragma once

#include <bit>
#include <cstring>

static_assert(std::endian::native == std::endian::little, "numbers are copied as the wire has them");

template <class T>
T loadNumber(const char* from) {
  T value;
  std::memcpy(&value, from, sizeof(value));
  return value;
}
