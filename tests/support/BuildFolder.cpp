#include "tests/support/BuildFolder.h"

std::string buildFolder() {
  return BUILD_FOLDER "/";
}
