#pragma once

/// An offer of the honour exchange.
struct HonorInfo {
  int exchangeID = 0;
  int honor = 0;
  int equipID = 0;
};
