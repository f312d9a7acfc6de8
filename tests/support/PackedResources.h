#pragma once

#include "engine/base/Files.h"
#include "tests/support/BuildFolder.h"

/// Lets the game's packed resources be found, as in the game itself, while it lives.
struct PackedResources {
  PackedResources() {
    eng::files::setSearchPaths({resourceFolder() + "resources-iphonehd/", resourceFolder()});
  }
  ~PackedResources() { eng::files::setSearchPaths({}); }
};
