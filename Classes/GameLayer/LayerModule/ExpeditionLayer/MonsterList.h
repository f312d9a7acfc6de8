#pragma once

#include "engine/scene/Node.h"

/// The monsters to march against: 0 ordinary ones, 1 elites.
eng::Node* CreateMonsterList(int type);
