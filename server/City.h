#pragma once

#include "server/Commands.h"

namespace server {

/// The one large answer that opens the city.
void enterCity(const Call& call);

}  // namespace server
