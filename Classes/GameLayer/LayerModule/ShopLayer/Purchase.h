#pragma once

#include "engine/ui/EditBox.h"

// Buying as many pieces of something as the player types.

/// How many one shop sells at once, and what it says to whom it sells nothing.
struct PurchaseTerms {
  int most;
  const char *none, *tooMany, *bagFull, *tooPoor;
};

/// A box for up to four digits, with a 1 in it.
eng::EditBox* MakeQuantityBox(eng::Size size);
/// The number in front of anything else.
int GetQuantity(const eng::EditBox* box);
/// Buys as many as the box says, for diamonds, or tells why not.
void BuyTyped(int goods, eng::EditBox* box, const PurchaseTerms& terms);
