#include "GameClass/SubModule/StorageModule/StorageNetModule.h"

#include <algorithm>

#include "FormatText.h"
#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/DefineModule/Screens.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/GoodsData/LocalGoodsData.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/Rules/CityRules.h"
#include "GameClass/Rules/GoodsRules.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/StorageModule/EquipMessage.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"
#include "engine/scene/Director.h"

namespace {

constexpr bool isBetween(int id, int first, int last) {
  return id >= first && id <= last;
}

/// A piece named by id, level and gems, as it lies in the bag.
auto fieldsOf(const Equipment& piece) {
  return std::tuple(i32(piece.id), u8(piece.level), gemsOf(piece));
}

Equipment readPiece(CommandMessage* message) {
  Equipment piece;
  piece.id = message->ReadInt();
  piece.level = message->ReadByte();
  ReadGems(*message, piece);
  return piece;
}

/// Adds what a used item gives.
void addAmount(int item) {
  enum { City = 1, Army = 2, Lord = 3 };
  BaseDataProperty* store = nullptr;
  switch (int(localData<LocalGoodsData>()->GetSingleValue(item, Property::ChangedStore))) {
    case City:
      store = playerData<PlayerSceneData>();
      break;
    case Army:
      store = playerData<MilitaryAffairsManager>();
      break;
    case Lord:
      store = playerData<LordDataManage>();
  }
  if (store) GoodsRules::addAmount(store->GetModuleDoubleProList(), item);
}

/// Why the item would do nothing now, or null.
const char* refusalToUse(int item) {
  const auto* lord = playerData<LordDataManage>();
  const auto points = [lord](int property) { return lord->GetModuleProperty(property); };
  if (std::ranges::count(Item::kActionPotions, item) &&
      points(Property::ActionPoints) >= points(Property::ActionPointCap))
    return "行动力已满";
  if (item == Item::PointReset && points(Property::AttackPoints) + points(Property::DefencePoints) +
                                          points(Property::IntelligencePoints) +
                                          points(Property::StaminaPoints) ==
                                      0)
    return "您还没有分配属性点，无需洗点";
  if (isBetween(item, Item::FirstTruce, Item::LastTruce) &&
      playerData<PlayerSceneData>()->GetModuleProperty(Property::CityState) == int(CityRules::Exiled))
    return "您已经被流放，不能免战";
  if (item == Item::GloryBall && cityValue(Property::DamagedGlory) <= 0)
    return "您的城池没有受损文明度，无需恢复";
  if (GoodsRules::camp(item) && GoodsRules::camp(item) == points(Property::Camp)) return "您已经拥有该天赋";
  if (int truce; item == Item::TruceEnd && !playerData<PropertyTimerData>()->isUnableBattle(truce))
    return "您当前没有免战";
  return nullptr;
}

void serveSpecialPurpose(int item) {
  if (const int camp = GoodsRules::camp(item)) {
    playerData<LordDataManage>()->CreateCamp(camp);
    if (PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo()) own->camp = camp;
    tell("天赋转换成功！");
  } else if (item == Item::TruceEnd) {
    int truce;
    if (playerData<PropertyTimerData>()->isUnableBattle(truce))
      playerData<PropertyTimerData>()->EndSoon(truce);
  }
}

void startEffect(PropertyTimeStruct effect, bool changesCastle) {
  auto* effects = playerData<PropertyTimerData>();
  int running;
  if (effects->PropertyInUse(effect.goodsID, running)) effects->RemoveTimerStruct(running);
  if (isBetween(effect.goodsID, Item::FirstTruce, Item::LastTruce)) {
    auto* relation = playerData<PlayMilitaryRelation>();
    relation->ClearAllPassivityBattle();
    relation->ClearBeginBattleList();
    relation->ClearBattleList();
  }
  effects->AddTimerList(std::move(effect));
  PlayerInfo* own = playerData<GamePlayerInfoManage>()->GetOwnInfo();
  if (!changesCastle || !own) return;
  own->castleType = cityValue(Property::CastleLook);
  own->castleValue = cityValue(Property::CastleDecoration);
}

}  // namespace

void StorageNetModule::cmdHandle(CommandMessage* message) {
  static constexpr Reply<StorageNetModule> kReplies[] = {
      {0x1010, 2, &StorageNetModule::STC_CombinationGemBack, kEndsWait},
      {0x1010, 4, &StorageNetModule::STC_EquipWithGemBack, kEndsWait},
      {0x1010, 6, &StorageNetModule::STC_OperateGoodsBack, kEndsWait},
      {0x1010, 8, &StorageNetModule::STC_SellEquipmentBack, kEndsWait},
      {0x1010, 10, &StorageNetModule::STC_UsePropertyBack, kEndsWait},
      {0x1010, 11, &StorageNetModule::STC_SpyBattleInfoBack, kEndsWait},
      {0x1010, 13, &StorageNetModule::STC_OpenChestBack, kEndsWait},
      {0x1010, 15, &StorageNetModule::STC_RechargePKTicketBack, kEndsWait},
      {0x1010, 17, &StorageNetModule::STC_DiscardProGoodBack, kEndsWait},
      {0x1010, 19, &StorageNetModule::STC_EquipWithGemBack, kEndsWait},
      {0x1010, 21, &StorageNetModule::STC_LevelEquipmentBack, kEndsWait},
      {0x1010, 23, &StorageNetModule::STC_EquipmentSplitBack, kEndsWait},
  };
  parseReply(this, kReplies, message);
}

// Gems

void StorageNetModule::CTS_CombinationGem(int gem) {
  ask(0x1010, 1, i16(gem));
}

void StorageNetModule::STC_CombinationGemBack(CommandMessage* message) {
  const int result = message->ReadByte(), gem = message->ReadShort();
  if (!agreed(message, result)) return tell("合成宝石失败");
  controlModule<StorageControl>()->CombinationGem(gem);
  playWAV("Sound/gem_combine.wav");
  post("CREATE_GEM_ANIMATE");
}

void StorageNetModule::CTS_EquipWithGem(EquipInfo* piece, GoodsOperateType operation, int gem, int socket) {
  sendGemRequest(3, piece, operation, gem, socket, 0);
}

void StorageNetModule::CTS_EquipWithGemNew(EquipInfo* piece, GoodsOperateType operation, int gem, int socket,
                                           int tool) {
  sendGemRequest(18, piece, operation, gem, socket, tool);
}

void StorageNetModule::sendGemRequest(int action, EquipInfo* piece, GoodsOperateType operation, int gem,
                                      int socket, int tool) {
  const std::tuple fields(i32(piece->id), u8(piece->level), i32(piece->owner), u8(piece->slot), u8(operation),
                          u8(socket), i16(gem), gemsOf(*piece));
  const bool asked =
      tool == 0 ? ask(0x1010, uint16_t(action), fields) : ask(0x1010, uint16_t(action), fields, i16(tool));
  if (asked) piece->SetEquipGem(true);
}

void StorageNetModule::STC_EquipWithGemBack(CommandMessage* message) {
  const bool takenOut = message->Action() == 19;
  const int result = message->ReadByte();
  Equipment sent;
  sent.id = message->ReadInt();
  sent.level = message->ReadByte();
  sent.owner = message->ReadInt();
  sent.slot = message->ReadByte();
  const auto operation = GoodsOperateType(message->ReadByte());
  const int socket = message->ReadByte(), gem = message->ReadShort();
  ReadGems(*message, sent);
  const int tool = takenOut ? message->ReadShort() : 0;
  if (!agreed(message, result)) return tell("嵌镶宝石失败");

  for (EquipInfo* piece : playerData<StorageDataManage>()->GetAllEquip()) {
    if (!piece->GetEquipGem() || *piece != sent) continue;
    piece->SetEquipGem(false);
    controlModule<StorageControl>()->EquipmentWithGem(piece, gem, socket, operation);
    if (piece->owner == GeneralDataManage::sharedInstance()->GetPlayID()) {
      const PropertyMap* row = localData<LocalGoodsData>()->GetAllSingleValue(gem);
      const int amount = wholeValue(row, Property::Amount);
      playerData<LordDataManage>()->AddToProperty(wholeValue(row, Property::Attribute),
                                                  takenOut ? -amount : amount);
    }
    break;
  }
  if (takenOut) playerData<StorageDataManage>()->UseGood(tool, 1);
  playWAV("Sound/insert_gem.wav");
}

// Buying, selling and throwing away

void StorageNetModule::CTS_OperateGoods(int id, int count, int money) {
  const double held = controlModule<TaskDataProvideModule>()->GetResourceCount(money);
  if (held < double(GoodsRules::price(id, money)) * count) {
    if (money == Property::Gold) tell("金币不足");
    if (money == Property::Diamonds) tell("钻石不足,请充值!");
    return;
  }
  int kind;
  SplitGoodID(id, kind);
  ask(0x1010, 5, i32(id), i32(count), u8(kind), i32(money));
}

void StorageNetModule::STC_OperateGoodsBack(CommandMessage* message) {
  const int result = message->ReadByte(), id = message->ReadInt(), count = message->ReadCount();
  const int cost = message->ReadCount(), money = message->ReadInt();
  if (!agreed(message, result)) return tell("购买失败");
  controlModule<TaskDataProvideModule>()->UseResource(money, cost);
  tellInPassing("购买成功");
  const bool piece = GoodsRules::isEquipment(id);
  controlModule<TaskDataProvideModule>()->Obtain(id, piece ? 1 : count);
  if (piece) post("OPERATE_EQUIP_BACK");
  playWAV("Sound/obtain_gold.wav");
}

void StorageNetModule::CTS_SellEquipment(const Equipment& piece) {
  const auto sell = [piece] { ask(0x1010, 7, fieldsOf(piece)); };
  if (piece.gems.empty()) return sell();
  AlertAsk(LocalizedString("装备上镶嵌的宝石会一起消失,确定出售吗?"), call(this, sell));
}

void StorageNetModule::STC_SellEquipmentBack(CommandMessage* message) {
  const int result = message->ReadByte();
  const Equipment piece = readPiece(message);
  const int gold = message->ReadCount();
  if (!agreed(message, result)) return tell("卖掉装备指令返回失败");
  playerData<StorageDataManage>()->RemoveEquip(piece);
  post("OPERATE_EQUIP_BACK");
  controlModule<TaskDataProvideModule>()->ObtainResource(Property::Gold, gold);
  playWAV("Sound/obtain_gold.wav");
}

void StorageNetModule::CTS_DiscardProGood(int id, int count) {
  ask(0x1010, 16, i16(id), i32(count));
}

void StorageNetModule::STC_DiscardProGoodBack(CommandMessage* message) {
  const int result = message->ReadByte(), id = message->ReadShort(), count = message->ReadCount();
  if (!agreed(message, result)) return tell("丢弃物品失败");
  playerData<StorageDataManage>()->UseGood(id, count);
}

void StorageNetModule::CTS_RechargePKTicket(int property, int count) {
  ask(0x1010, 14, i16(property), i32(count));
}

void StorageNetModule::STC_RechargePKTicketBack(CommandMessage* message) {
  const int result = message->ReadByte(), property = message->ReadShort();
  const int price = message->ReadCount(), count = message->ReadCount();
  if (!agreed(message, result)) return tell("兑换失败，资源不足");
  playerData<PlayerSceneData>()->SetModuleProperty(OperateAdd, property, -double(price) * count);
  playerData<StorageDataManage>()->AddGood(Item::ArenaTicket, count);
  tell("兑换成功");
  playWAV("Sound/use_buff.wav");
}

// Using

void StorageNetModule::CTS_UseProperty(int item) {
  if (const char* refusal = refusalToUse(item)) return tell(refusal);
  const int capacity = controlModule<TaskDataProvideModule>()->GetStorageCapacity();
  if (std::ranges::count(Item::kGold, item) && !fits(item, cityValue(Property::Gold), capacity, "仓库已满",
                                                     "使用完会超出仓库容量,超出的%d金币会消失,是否继续使用?"))
    return;
  if (std::ranges::count(Item::kMagicka, item) &&
      !fits(item, cityValue(Property::Magicka), capacity, "仓库已满",
            "使用完会超出仓库容量,超出的%d魔能会消失,是否继续使用?"))
    return;
  if (std::ranges::count(Item::kRecruits, item) &&
      !fits(item, cityValue(Property::Recruits), cityValue(Property::RecruitCap), "新兵数量已经达到上限",
            "使用完新兵数量会超过上限,超出的%d新兵会消失,是否继续使用?"))
    return;
  int running;
  if (!playerData<PropertyTimerData>()->PropertyInUse(item, running)) return CTS_Property(item);
  const std::string name = LocalDataManage::SharedIntance()->GetPropertyName(running, "Tools");
  askBeforeUse(item, LocalizedFormat("同种效果的%s正在使用中，确定替换吗？", "", {name}));
}

bool StorageNetModule::fits(int item, double held, double cap, const char* full, const char* question) {
  const double surplus = held + localData<LocalGoodsData>()->GetSingleValue(item, Property::Amount) - cap;
  if (held >= cap) {
    AlertTell(LocalizedString(full));
  } else if (surplus > 0) {
    askBeforeUse(item, LocalizedFormat(question, "", {int(surplus)}));
  }
  return held < cap && surplus <= 0;
}

void StorageNetModule::askBeforeUse(int item, const std::string& question) {
  AlertAsk(question, call(this, [this, item] { CTS_Property(item); }));
}

void StorageNetModule::CTS_Property(int item) {
  constexpr int kSpecialPurpose = 4;
  int itemClass, sub;
  if (!SplitPropertyID(item, itemClass, sub)) return;
  if (item == Item::RandomMove) return netModule<WorldMapNetModule>()->CTS_ReqRandomSetPlayerPos();
  if (item == Item::Move) return showRelocation();
  const bool special = itemClass == kSpecialPurpose;
  const bool waits = !special || GoodsRules::camp(item) || item == Item::TruceEnd;
  if (!waits && !isBetween(item, Item::Conch, Item::FirstCampItem)) return;

  usedItem_ = item;
  waits ? ask(0x1010, 9, i16(item)) : send(0x1010, 9, i16(item));
}

void StorageNetModule::STC_UsePropertyBack(CommandMessage* message) {
  using enum UseKind;
  // A scout has only been checked; what he was sent for has its own answer.
  if (GoodsRules::isScout(usedItem_)) return;
  const int result = message->ReadByte();
  if (result != 1) {
    if (!isBetween(usedItem_, Item::FirstTruce + 1, Item::LastTruce)) return tell("使用道具失败");
    const int war = message->ReadCount();
    return AlertTell(LocalizedString("您当前处于战争状态，不能免战.剩余时间") + ConvertSecondToTime(war));
  }
  const int item = message->ReadShort();
  const auto kind = UseKind(message->ReadByte());
  PropertyTimeStruct effect;
  effect.goodsID = item;
  if (kind == Lasts || kind == ChangesCastle) {
    effect.target = message->ReadByte();
    effect.properties = message->ReadList(message->ReadByte(), [&] { return int(message->ReadShort()); });
    effect.during = message->ReadInt();
    effect.afterwards = message->ReadInt();
    effect.time = message->ReadString();
    effect.seconds = message->ReadCount();
  }
  if (!agreed(message, result)) return tell("使用道具失败");

  auto* bag = playerData<StorageDataManage>();
  switch (kind) {
    case Adds:
      addAmount(item);
      break;
    case Lasts:
    case ChangesCastle:
      startEffect(std::move(effect), kind == ChangesCastle);
      break;
    case FreesPoints:
      for (const int property : GoodsRules::properties(item))
        playerData<LordDataManage>()->ResetPropertyCount(property);
      break;
    case HasSpecialPurpose:
      serveSpecialPurpose(item);
      break;
    case IsGiftPack:
      for (const auto& [goods, count] : GoodsRules::giftPack(item)) bag->AddGood(goods, count);
      break;
    case IsVipCard:
      playerData<VIPManager>()->RefreshVIP();
  }
  if (item != Item::Conch) playWAV("Sound/use_buff.wav");
  bag->UseGood(item, 1);
}

void StorageNetModule::CTS_SpyBattleInfo(int item, int target) {
  if (!GoodsRules::isScout(item)) return tell("使用道具失败");
  CTS_UseProperty(item);
  scout_ = item;
  ask(request(0x1010, 11, target), i32(GeneralDataManage::sharedInstance()->GetPlayID()), i16(item));
}

void StorageNetModule::STC_SpyBattleInfoBack(CommandMessage* message) {
  // Only a refusal has a result.
  if (message->BytesLeft() > 0) return tell("使用道具失败");
  playWAV("Sound/use_buff.wav");
  playerData<StorageDataManage>()->UseGood(scout_, 1);
  tell("侦察结果已通过邮件发送");
}

void StorageNetModule::CTS_OpenChest(int chest) {
  if (!GoodsRules::chestFits(chest, playerData<StorageDataManage>()->GetAllEquip().size()))
    return tell("背包空间不足");
  openedChest_ = chest;
  ask(0x1010, 12, i16(chest));
}

void StorageNetModule::STC_OpenChestBack(CommandMessage* message) {
  struct Content {
    int kind, id, count;
  };
  const int result = message->ReadByte();
  std::vector<Content> contents;
  message->ReadList(message->ReadInt(), [&] {
    const int kind = message->ReadInt();
    if (kind == PrizeKind::Equipment || kind == PrizeKind::Goods) {
      message->ReadList(message->ReadByte(), [&] {
        const int id = message->ReadInt();
        contents.push_back({kind, id, message->ReadByte()});
        return id;
      });
    } else if (kind == Property::Magicka || kind == Property::Gold || kind == Property::Diamonds ||
               kind == Property::Experience) {
      contents.push_back({kind, kind, message->ReadCount()});
    }
    return kind;
  });
  if (!agreed(message, result)) return tell("打开宝箱失败");

  playWAV("Sound/use_buff.wav");
  auto* bag = playerData<StorageDataManage>();
  std::vector<Award_Struct> awards;
  for (const auto& [kind, id, count] : contents) {
    if (id == 0) continue;
    controlModule<TaskDataProvideModule>()->Obtain(id, count);
    if (kind == PrizeKind::Equipment) {
      awards.insert(awards.end(), size_t(std::max(count, 0)), {id, 1});
    } else {
      awards.push_back({id, count});
    }
  }
  bag->UseGood(openedChest_, 1);
  bag->UseGood(localData<LocalGoodsData>()->GetChestKey(openedChest_), 1);
  showChest(awards);
}

// The smith's work

void StorageNetModule::CTS_LevelEquipment(const Equipment& piece, int item) {
  ask(0x1010, 20, fieldsOf(piece), i16(item));
}

void StorageNetModule::STC_LevelEquipmentBack(CommandMessage* message) {
  enum { Failed = 3, HighestLevel = 5 };
  const int result = message->ReadByte(), outcome = message->ReadByte();
  if (result != 1) {
    return AlertTell(outcome == HighestLevel ? LocalizedString("装备已经到达最高等级，无需强化！")
                                             : LocalizedString("装备强化材料不足，请检查你的材料"));
  }
  const Equipment piece = readPiece(message);
  const int item = message->ReadShort();
  if (!agreed(message, result)) return;
  controlModule<StorageControl>()->EquitmentLevelUpdate(piece, item, outcome != Failed);
  AlertTell(outcome == Failed ? LocalizedString("装备强化失败") : LocalizedString("装备强化成功"));
}

void StorageNetModule::CTS_EquipmentSplit(const Equipment& piece) {
  ask(0x1010, 22, fieldsOf(piece));
}

void StorageNetModule::STC_EquipmentSplitBack(CommandMessage* message) {
  const int result = message->ReadByte();
  const Equipment piece = readPiece(message);
  const int stones = message->ReadShort();
  if (!agreed(message, result)) return tell("装备强化材料不足，请检查你的材料");
  controlModule<StorageControl>()->EquitSplit(piece, stones);
  const std::string name = LocalDataManage::SharedIntance()->GetPropertyName(Item::Stone, "Tools");
  AlertTell(LocalizedFormat("分解装备获得:%d %s", "", {stones, name}));
}
