#pragma once

#include "server/Commands.h"

namespace server {

void createRole(const Call& call, std::string name, u8 camp, u8 icon);
void changeIcon(const Call& call, u8 icon);
void listRecords(const Call& call, List<i32, i32> players);

}  // namespace server
