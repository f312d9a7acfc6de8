#pragma once

#include "engine/base/Files.h"

/// Lets the game's packed resources be found, as in the game itself, while it lives.
struct PackedResources {
  PackedResources() {
    eng::files::setSearchPaths({RESOURCE_FOLDER "/resources-iphonehd/", RESOURCE_FOLDER "/"});
  }
  ~PackedResources() { eng::files::setSearchPaths({}); }
};
