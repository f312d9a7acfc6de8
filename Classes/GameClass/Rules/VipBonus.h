#pragma once

/// What a VIP level brings: the columns of its table.
enum VIP_Bonus {
  VIP_BuildQueue = 100,     ///< more buildings worked on at once
  VIP_March = 105,          ///< minutes off a long march
  VIP_Recruits = 106,       ///< percent
  VIP_BuildingSpeed = 107,  ///< percent
};
