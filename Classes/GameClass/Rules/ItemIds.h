#pragma once

#include <cstdint>
#include <initializer_list>

/// The goods that game or server treat by their id. All others do what their row in `L_PropertyInfo.csv`
/// says.
namespace Item {
enum : int {
  GloryBall = 20201,   ///< restores damaged glory
  FirstTruce = 22000,  ///< the newcomer's, which no shop sells
  LastTruce = 22003,
  QueueExtension = 22101,  ///< another building may be worked on
  FirstVipCard = 22107,
  LastVipCard = 22108,
  PointReset = 23105,
  Conch = 24101,  ///< a line to the whole world
  RandomMove = 24102,
  Move = 24103,
  FirstScout = 24105,
  LastScout = 24108,
  SmithCard = 24109,  ///< a new offer of the smith
  FirstCampItem = 24112,
  LastCampItem = 24115,
  TruceEnd = 24119,
  ArenaTicket = 26005,
  Stone = 26010,  ///< for strengthening equipment
};

// What does the same in several sizes, in the order in which the quick shop offers it.
inline constexpr std::initializer_list<int> kRecruits = {20001, 20002, 20003};
inline constexpr std::initializer_list<int> kActionPotions = {20102, 20103};
inline constexpr std::initializer_list<int> kGold = {20107, 20106, 20105, 20104};
inline constexpr std::initializer_list<int> kMagicka = {20111, 20110, 20109, 20108};
/// They take gems out of equipment: up to level 2, up to level 5, and above.
inline constexpr std::initializer_list<int> kGemTools = {24104, 24110, 24111};
}  // namespace Item

/// What the answer tells the game to do with an item that was used.
enum class UseKind : uint8_t {
  Adds = 0,
  Lasts = 2,
  FreesPoints = 3,
  HasSpecialPurpose = 4,
  IsGiftPack = 5,
  ChangesCastle = 8,
  IsVipCard = 20,
};

/// What chests, battles and gifts hold, where an answer says so; a resource goes by its own id.
namespace PrizeKind {
enum : int { Equipment = 4, Goods = 5 };
}
