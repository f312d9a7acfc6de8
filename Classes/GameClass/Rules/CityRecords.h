#pragma once

#include <compare>
#include <string>

// The records of the player's city.

/// One building.
struct BuildStruct {
  int serial = 0;  ///< names it within its city
  int x = 0, y = 0;
  int type = 0;   ///< a `BuildingType`
  int level = 0;  ///< 0 until its first construction is done
  int state = 0;  ///< 1 while it is worked on
};

enum TimeType { TimeBuilding = 0, TimeTechnic = 1, TimeWallDefence = 2 };

/// Work that takes time. Its level is the one before the work.
struct TimeStruct {
  TimeType type = TimeBuilding;
  int id = 0;      ///< the building's type, the research's class or the property id of the wall defence
  int subID = 0;   ///< the building's city, or the research's id
  int serial = 0;  ///< of the building
  int level = 0;
  int count = 0;          ///< of wall defences
  std::string time = {};  ///< when the seconds were counted: "2013-05-01 12:00:00"
  int seconds = 0;        ///< left
};

/// What a mine or valve has produced since it was emptied.
struct GrowStruct {
  int serial = 0;
  int perHour = 0;
  float stored = 0;
  int capacity = 0;
};

/// Names a research. The soldier classes are researched at the academy; those of class 11100 have their rows
/// in the building tables.
struct TechnicClass {
  int type = 0;
  int id = 0;
  auto operator<=>(const TechnicClass&) const = default;
};

struct TechnicInfo {
  int level = 0;
};
