#pragma once

#include "engine/text/BitmapLabel.h"

/// Writes what the player has of magicka, gold and diamonds.
void ShowStocks(eng::BitmapLabel* magicka, eng::BitmapLabel* gold, eng::BitmapLabel* diamonds);
