#pragma once

#include "engine/scene/Node.h"

/// A number on a button; none for 0.
void ShowBadge(eng::Node* button, eng::Vec2 place, int count);
