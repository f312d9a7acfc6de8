#pragma once

#include <vector>

// What the city's screens offer a player who can't go on.

/// The build queue is full: finishing the work that ends first, when the queue is already extended, else the
/// item that extends it.
void OfferBuildPlace();
/// Too little gold or magicka.
void OfferResource(int property);
/// Too few diamonds: the shop's page where they are sold.
void OfferDiamonds();
/// Opens the quick shop with these goods.
void OpenQuickShop(const std::vector<int>& goods);
