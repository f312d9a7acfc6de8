#pragma once

struct BuildStruct;
struct TimeStruct;

/// Counts the running work of the city down and finishes it.
class BuildingTimeModule {
 public:
  /// A second has passed.
  void Update();

 private:
  void finish(const TimeStruct& work);
  void finishBuilding(const TimeStruct& work);
  void finishTechnic(const TimeStruct& work);
  void finishWallDefence(const TimeStruct& work);
};
