#pragma once

/// One piece of equipment. It lies in the bag while its owner and slot are 0, else that lord wears it there.
struct EquipInfo {
  int id = 0;
  int level = 0;
  int owner = 0;
  int slot = 0;
};
