#include "server/Bag.h"

#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/Rules/LordRules.h"
#include "server/Feature.h"
#include "server/Ledger.h"

namespace server {

namespace {

using enum UseKind;

double column(int goods, int property) {
  return localData<LocalGoodsData>()->GetSingleValue(goods, property);
}

// Buying, selling and throwing away

void buy(const Call& call, i32 id, i32 count, u8, i32 money) {
  constexpr int kMostAtOnce = 9999;
  Player& player = call.player();
  const bool isMoney = money == Property::Gold || money == Property::Diamonds;
  const bool sold =
      isMoney && (GoodsRules::isEquipment(id)
                      ? std::ranges::count(player.smith.offer, id) > 0 && count == 1 && hasRoom(player, id)
                      : column(id, Property::InShop) != 0);
  const int price = sold ? GoodsRules::price(id, money) : 0;
  if (price <= 0 || count < 1 || count > kMostAtOnce || !pay(player, money, int64_t(price) * count))
    return call.refuse();
  give(player, id, count);
  call.answer(u8(1), id, count, i32(price * count), money);
}

void sell(const Call& call, i32 id, u8 level, Gems gems) {
  Player& player = call.player();
  const Equipment* piece = findPiece(player, {id, level, 0, 0, gemsOf(gems)});
  if (!piece) return call.refuse();
  const int gold = piece->SalePrice();
  player.equipment.erase(player.equipment.begin() + (piece - player.equipment.data()));
  give(player, Property::Gold, gold);
  call.answer(u8(1), id, level, gems, i32(gold));
}

void discard(const Call& call, i16 goods, i32 count) {
  if (count < 1 || !pay(call.player(), goods, count)) return call.refuse();
  call.answer(u8(1), goods, count);
}

// Gems

void combine(const Call& call, i16 gem) {
  const int next = GoodsRules::nextGem(gem);
  if (next == 0 || !pay(call.player(), gem, GoodsRules::kCombinedGems)) return call.refuse();
  give(call.player(), next);
  call.answer(u8(1), gem);
}

/// Whoever wears the piece feels the gem.
void feelGem(Player& player, const Equipment& piece, int gem, int sign) {
  if (piece.owner == 0) return;
  LordRules::addAttribute(player.lord, player.city, int(column(gem, Property::Attribute)),
                          sign * column(gem, Property::Amount));
}

void insertGem(const Call& call, i32 id, u8 level, i32 owner, u8 slot, u8 operation, u8 socket, i16 gem,
               Gems gems) {
  Player& player = call.player();
  Equipment* piece = findPiece(player, {id, level, owner, slot, gemsOf(gems)});
  const bool fits = piece && socket < piece->SocketCount() && GoodsRules::isGem(gem);
  if (!fits || player.goods.get(gem) < 1 || !piece->AddGem(socket, gem)) return call.refuse();
  pay(player, gem);
  feelGem(player, *piece, gem, 1);
  call.answer(u8(1), id, level, owner, slot, operation, socket, gem, gems);
}

void removeGem(const Call& call, i32 id, u8 level, i32 owner, u8 slot, u8 operation, u8 socket, i16 gem,
               Gems gems, i16 tool) {
  Player& player = call.player();
  Equipment* piece = findPiece(player, {id, level, owner, slot, gemsOf(gems)});
  const bool fits = piece && gem != 0 && piece->GetGemID(socket) == gem && tool == GoodsRules::gemTool(gem);
  if (!fits || !pay(player, tool)) return call.refuse();
  piece->RemoveGem(socket);
  give(player, gem);
  feelGem(player, *piece, gem, -1);
  call.answer(u8(1), id, level, owner, slot, operation, socket, gem, gems, tool);
}

// Chests

struct Content {
  int id, count;
};

void write(CommandMessage& message, const Content& content) {
  if (content.id < 10000) return ::write(message, std::tuple(i32(content.id), i32(content.count)));
  const i32 kind = GoodsRules::isEquipment(content.id) ? PrizeKind::Equipment : PrizeKind::Goods;
  ::write(message, std::tuple(kind, u8(1), i32(content.id), u8(content.count)));
}

void openChest(const Call& call, i16 chest) {
  Player& player = call.player();
  const int key = localData<LocalGoodsData>()->GetChestKey(chest);
  const bool opens = GoodsRules::isChest(chest) && GoodsRules::chestFits(chest, player.equipment.size());
  if (!opens || player.goods.get(key) < 1 || !pay(player, chest)) return call.refuse();
  pay(player, key);
  List<i32, Content> contents;
  for (const auto& [id, count] : GoodsRules::chest(chest)) {
    give(player, id, count);
    contents.push_back({id, count});
  }
  call.answer(u8(1), contents);
}

// Using. Each of these returns false when the item would have no effect.

bool addAmount(Player& player, int item) {
  enum { City = 1, Army = 2, Lord = 3 };
  const int store = int(column(item, Property::ChangedStore));
  Values& values = store == City ? player.city : store == Army ? player.army : player.lord;
  const Values before = values;
  GoodsRules::addAmount(values, item);
  return values != before;
}

bool freePoints(Player& player, int item) {
  int freed = 0;
  for (const int property : GoodsRules::properties(item))
    freed += LordRules::takePointsBack(player.lord, player.city, property);
  return freed > 0;
}

bool serveSpecialPurpose(Player& player, int item) {
  if (item == Item::Conch) return true;
  if (item == Item::TruceEnd) {
    const auto isTruce = [](const Effect& effect) {
      return effect.goods >= Item::FirstTruce && effect.goods <= Item::LastTruce;
    };
    const auto truce = std::ranges::find_if(player.effects, isTruce);
    if (truce == player.effects.end()) return false;
    endEffect(player, truce->goods);
    return true;
  }
  const int camp = GoodsRules::camp(item);
  if (camp == 0 || camp == player.lord.get(Property::Camp)) return false;
  LordRules::changeCamp(player.lord, player.city, camp);
  return true;
}

/// The effect that the item starts. It takes the place of one on the same values and ends with what they were
/// before that.
Effect effectOf(const Player& player, int item) {
  Effect effect;
  effect.goods = item;
  effect.target = int(column(item, Property::ChangedStore));
  effect.properties = GoodsRules::properties(item);
  effect.during = int(column(item, Property::Amount));
  effect.seconds = int(column(item, Property::Seconds));
  const int property = effect.properties.front();
  effect.afterwards = int((effect.target == 1 ? player.city : player.army).get(property));
  for (const Effect& running : player.effects)
    if (std::ranges::count(running.properties, property)) effect.afterwards = running.afterwards;
  return effect;
}

void use(const Call& call, i16 item) {
  Player& player = call.player();
  const auto answer = [&](UseKind kind, const auto&... fields) {
    pay(player, item);
    call.answer(u8(1), item, u8(kind), fields...);
  };
  const bool scouts = GoodsRules::isScout(item);  // the request to scout takes it
  const bool usable = column(item, Property::Usable) != 0 || item == Item::Conch || scouts;
  if (player.goods.get(item) < 1 || !usable) return call.refuse(i32(0));

  if (scouts) return call.answer(u8(1), item, u8(HasSpecialPurpose));

  switch (item / 1000) {
    case 20:
      return addAmount(player, item) ? answer(Adds) : call.refuse();
    case 22: {
      if (item >= Item::FirstVipCard && item <= Item::LastVipCard) {
        extendVip(player, call.world.now(), int(column(item, Property::Seconds)));
        return answer(IsVipCard);
      }
      const Effect effect = effectOf(player, item);
      if (effect.properties.front() == Property::CityState) {
        const int atWar = warSecondsLeft(call.world, player);
        if (atWar > 0 || int(player.city.get(Property::CityState)) == CityRules::Exiled)
          return call.refuse(i32(atWar));
        callOffWars(call.game, player);
      }
      startEffect(player, effect, call.world.now());
      List<u8, i16> properties;
      properties.assign(effect.properties.begin(), effect.properties.end());
      const bool castle = std::ranges::count(effect.properties, int(Property::CastleLook)) > 0;
      return answer(castle ? ChangesCastle : Lasts, u8(effect.target), properties, i32(effect.during),
                    i32(effect.afterwards), timeText(call.world.now()), i32(effect.seconds));
    }
    case 23:
      return freePoints(player, item) ? answer(FreesPoints) : call.refuse();
    case 24:
      return serveSpecialPurpose(player, item) ? answer(HasSpecialPurpose) : call.refuse();
    case 25:
      for (const auto& [goods, count] : GoodsRules::giftPack(item)) give(player, goods, count);
      return answer(IsGiftPack);
    default:
      call.refuse();
  }
}

}  // namespace

std::map<int, int> gemsOf(const Gems& gems) {
  std::map<int, int> bySocket;
  for (const auto& [socket, gem] : gems) bySocket[socket] = gem;
  return bySocket;
}

Equipment* findPiece(Player& player, const Equipment& piece) {
  const auto found = std::ranges::find(player.equipment, piece);
  return found == player.equipment.end() ? nullptr : &*found;
}

const Feature kBag = {
    .commands =
        {
            {0x1010, 1, with(combine)},
            {0x1010, 3, with(insertGem)},
            {0x1010, 5, with(buy)},
            {0x1010, 7, with(sell)},
            {0x1010, 9, with(use)},
            {0x1010, 12, with(openChest)},
            {0x1010, 16, with(discard)},
            {0x1010, 18, with(removeGem)},
        },
};

}  // namespace server
