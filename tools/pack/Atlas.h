#pragma once

#include <string>
#include <vector>

#include "tools/pack/Image.h"

namespace pack {

struct Frame {
  std::string name;
  Image image;
};

/// Writes `base`.png and `base`.plist.
void writeAtlas(const std::string& base, const std::vector<Frame>& frames);

}  // namespace pack
