#pragma once

#include "GameClass/Rules/Equipment.h"

namespace server {

extern const struct Feature kBag;

}  // namespace server
