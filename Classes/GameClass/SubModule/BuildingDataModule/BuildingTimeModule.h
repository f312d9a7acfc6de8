#pragma once

struct BuildStruct;
struct TimeStruct;

/// Counts the running work of the city down and finishes it.
class BuildingTimeModule {
 public:
  /// A second has passed.
  void Update();
  /// It is done now.
  static void finish(const TimeStruct& work);

 private:
  static void finishBuilding(const TimeStruct& work);
  static void finishTechnic(const TimeStruct& work);
  static void finishWallDefence(const TimeStruct& work);
};
