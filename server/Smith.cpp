#include "server/Smith.h"

#include <sodium.h>

#include "GameClass/DefineModule/Property.h"
#include "GameClass/LocalDataModule/EquipData/LocalEquipData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/GoodsRules.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

namespace {

void addSome(std::vector<int>& offer, const std::vector<int>& from, int count) {
  for (; count > 0 && !from.empty(); --count)
    offer.push_back(from[randombytes_uniform(uint32_t(from.size()))]);
}

/// Pieces for about the lord's level. A card brings better ones.
std::vector<int> makeOffer(int lordLevel, bool better) {
  constexpr int kPieces = 10;
  std::vector<int> green, greenAbove, blue, purple, offer;
  localData<LocalEquipData>()->GetAllEquipByType(lordLevel, green, greenAbove, blue, purple);
  if (better) addSome(offer, purple, 3);
  addSome(offer, blue, better ? 5 : 2);
  addSome(offer, greenAbove, 2);
  addSome(offer, green, kPieces - int(offer.size()));
  return offer;
}

void refresh(const Call& call, i32 item) {
  constexpr int kEarly = 5;  // a client that is ahead has seen the hour end
  Player& player = call.player();
  Smith& smith = player.smith;
  const time_t now = call.world.now();
  const bool due = smith.offer.empty() || now >= smith.since + GoodsRules::kSmithOfferLasts - kEarly;
  if (item != 0 && (item != Item::SmithCard || !pay(player, Item::SmithCard))) return call.refuse();
  if (item != 0 || due) smith = {now, makeOffer(int(player.lord.get(Property::LordLevel)), item != 0)};
  std::string ids;
  for (const int id : smith.offer) ids += (ids.empty() ? "" : ",") + std::to_string(id);
  call.answer(u8(1), item, timeText(smith.since), ids);
}

}  // namespace

const Feature kSmith = {
    .commands = {{0x1008, 34, with(refresh)}},
};

}  // namespace server
