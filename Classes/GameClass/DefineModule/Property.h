#pragma once

/// The ids under which the player's values, the static tables and the protocol name a number. The game and
/// the server share them. Where a table gives an id a meaning of its own, the name tells that of the player's
/// value and the table's class says the other.
namespace Property {
enum : int {
  // Resources and the city
  Magicka = 5001,
  Gold = 5002,
  Diamonds = 5006,
  CityLevel = 5010,
  Glory = 5011,
  DamagedGlory = 5013,
  BuildQueue = 5014,  ///< how many buildings may be worked on at once
  CityState = 5020,   ///< 0 normal, 1 newcomer, 2 truce, 3 exiled
  CastleLook = 5025,
  CastleDecoration = 5026,
  Recruits = 5115,
  RecruitCap = 5202,
  StorageCap = 5204,
  GarrisonLimit = 5210,
  RecruitsPerHour = 5251,
  BuildSpeed = 5252,  ///< percent
  GloryRecovery = 5261,
  SpedUp = 12050,        ///< 1 once the player has paid for speed
  ResearchSpeed = 5262,  ///< percent
  OutputPerHour = 5454,

  // The wall
  WallDefences = 5107,  ///< of all types
  Traps = 5108,
  Stones = 5109,
  Cannons = 5110,
  WallDefenceCap = 5206,
  WallEnduranceBonus = 5207,  ///< percent
  WallDefenceSpeed = 5257,    ///< percent
  WallEndurance = 5265,       ///< now

  // Soldier classes and their values
  FirstSoldier = 5101,
  LastSoldier = 5106,
  ArmyAttack = 5263,   ///< percent
  ArmyDefence = 5264,  ///< percent
  Life = 5324,
  RecruitsPerSoldier = 5326,

  // The lord
  TroopCap = 5203,
  Command = 5212,
  Marches = 5213,  ///< at once
  ActionPointCap = 5215,
  IntelligenceBonus = 5258,
  MarchSpeed = 5260,  ///< percent
  LordLevel = 5301,
  Camp = 5302,
  Experience = 5303,
  Attack = 5304,
  Defence = 5305,
  Intelligence = 5306,
  Stamina = 5307,
  FreePoints = 5308,
  ActionPoints = 5309,
  MapX = 5310,
  MapY = 5311,
  Name = 5314,  ///< a text
  NextLevelExperience = 5315,
  AttackPoints = 5316,  ///< given by the player; the other three follow
  DefencePoints = 5317,
  IntelligencePoints = 5318,
  StaminaPoints = 5319,
  Honour = 5320,
  Peerage = 5321,
  PeeragePoints = 5322,

  // Columns of the static tables
  Attribute = 5015,  ///< that a gem raises; what goods refer to
  Amount = 5018,
  CappedBy = 5019,
  InShop = 5020,
  ChangedStore = 5021,  ///< by an item: 1 city, 2 army, 3 lord
  BuildLimit = 5017,    ///< of a building type
  Usable = 5017,        ///< whether an item can be
  HighestLevel = 5301,  ///< of a building type
  SmithOffers = 5208,
  ShopPage = 5023,  ///< 0 war, 1 home, 3 resources, 4 equipment, 5 decoration
  Listed = 5024,
  Requirement = 5219,
  Strengthening = 5221,  ///< percent that a strengthening level adds to the attributes
  SuccessChance = 5222,  ///< percent
  Materials = 5224,
  LordTable = 5300,  ///< the type of a lord level's key
  Seconds = 5453,
};
}
