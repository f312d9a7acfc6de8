#include "server/Lord.h"

#include <algorithm>

#include "GameClass/Rules/LordRules.h"
#include "GameFunction.h"
#include "server/Feature.h"

namespace server {

namespace {

Equipment* wornAt(Player& player, int slot) {
  const auto found = std::ranges::find_if(
      player.equipment, [&](const Equipment& piece) { return piece.owner != 0 && piece.slot == slot; });
  return found == player.equipment.end() ? nullptr : &*found;
}

void takeOff(const Call& call, u8 slot) {
  constexpr u8 kNotWorn = 2;
  Player& player = call.player();
  Equipment* piece = wornAt(player, slot);
  if (!piece) return call.refuse(kNotWorn);
  LordRules::changeEquipment(player.lord, player.city, nullptr, piece);
  piece->owner = piece->slot = 0;
  call.answer(u8(1), slot);
}

void wear(const Call& call, u8 slot, i32 id, u8 level, Own, Gems gems) {
  enum : u8 { Missing, LevelTooLow };
  Player& player = call.player();
  int quality, itsSlot;
  Equipment* piece = findPiece(player, {id, level, 0, 0, gemsOf(gems)});
  if (!piece || !SplitEquitmentID(id, quality, itsSlot) || itsSlot != slot) return call.refuse(u8(Missing));
  if (!LordRules::canWear(player.lord, id)) return call.refuse(u8(LevelTooLow));
  Equipment* replaced = wornAt(player, slot);
  LordRules::changeEquipment(player.lord, player.city, piece, replaced);
  if (replaced) replaced->owner = replaced->slot = 0;
  piece->owner = player.id;
  piece->slot = slot;
  call.answer(u8(1), slot, id, level, player.id, gems);
}

void givePoints(const Call& call, i16 property, i16 count) {
  Player& player = call.player();
  if (!LordRules::givePoints(player.lord, player.city, property, count)) return call.refuse();
  call.answer(u8(1), property, count);
}

}  // namespace

const Feature kLord = {
    .commands = {{0x1013, 1, with(takeOff)}, {0x1013, 3, with(wear)}, {0x1013, 5, with(givePoints)}},
};

}  // namespace server
