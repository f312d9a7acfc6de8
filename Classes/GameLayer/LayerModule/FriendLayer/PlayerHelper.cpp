#include "GameLayer/LayerModule/FriendLayer/PlayerHelper.h"

#include "GameClass/DefineModule/Answer.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/LocalDataModule/LocalDataManage.h"
#include "GameClass/LocalDataModule/VipData/LocalVipData.h"
#include "GameClass/Rules/ItemIds.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameLayer/GeneralLayer/CustomIndicator.h"
#include "GameLayer/LayerModule/ShopLayer/FastShop.h"
#include "LocalizedString.h"
#include "engine/base/Text.h"

static int ownState() {
  return int(playerData<PlayerSceneData>()->GetModuleProperty(Property::CityState));
}

static void fetchAndWait(const std::vector<int>& players, eng::Callback<> done) {
  CustomIndicator::sharedInstance()->StartRunningWithoutText();
  const auto end = [done = std::move(done)](bool) {
    CustomIndicator::sharedInstance()->StopRunning();
    done();
  };
  auto* module = netModule<PlayerInfoModule>();
  module->CTS_PlayersInfo(players, eng::call(module, end));
}

void FetchPlayers(const std::vector<int>& players, std::set<int>& asked) {
  std::vector<int> known, unknown;
  for (const int id : players)
    if (asked.insert(id).second)
      (playerData<GamePlayerInfoManage>()->IsKnown(id) ? known : unknown).push_back(id);
  if (!unknown.empty()) fetchAndWait(unknown, {});
  if (!known.empty()) netModule<PlayerInfoModule>()->CTS_PlayersInfo(known);
}

void FetchPlayer(int player, eng::Callback<> done) {
  fetchAndWait({player}, std::move(done));
}

std::string ShortName(const std::string& name, size_t letters) {
  if (name.size() <= letters) return name;
  return eng::cutUtf8(name, letters + (name.size() - letters) % 3);
}

std::string AllianceNameOf(int player) {
  auto* alliances = AllianceInfoDataManage::GetIntance();
  AllianceInfo alliance;
  const bool own = player == GeneralDataManage::sharedInstance()->GetPlayID() ||
                   alliances->InOneAllianceWith(unsigned(player));
  if (own ? alliances->GetAInfo(alliance) : alliances->GetABasicInfoOfTDPlayer(unsigned(player), alliance))
    return LocalizedString("正在获取", "联盟名称");
  return alliance.name.empty() ? LocalizedString("无", "联盟名称") : alliance.name;
}

PlayerStanding StandingOf(int player) {
  const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player);
  const bool own = player == GeneralDataManage::sharedInstance()->GetPlayID();
  const auto* relations = playerData<PlayMilitaryRelation>();
  const auto standing = [](const char* text, bool attackable = false) {
    return PlayerStanding{LocalizedString(text, "玩家状态"), attackable};
  };
  switch (own ? ownState() : info ? info->state : 0) {
    case 1:
      return standing("新手保护");
    case 2:
      return standing("免战");
    case 3:
      return standing("流放");
  }
  if (relations->CheckPlayInBeginBattle(player)) return standing("已宣战");
  if (relations->CheckPlayInBattle(player) || relations->CheckPassivityBattle(player))
    return standing("战斗");
  if (!own && AllianceInfoDataManage::GetIntance()->InOneAllianceWith(unsigned(player)))
    return standing("盟友");
  return standing("正常", !own);
}

void ShowVipBadge(eng::Sprite* badge, int player) {
  const PlayerInfo* info = playerData<GamePlayerInfoManage>()->GetPlayInfo(player);
  const int level = info && info->vipFlag == 1 ? localData<LocalVipData>()->GetVIPLevel(info->vipPoints) : 0;
  badge->setVisible(level > 0);
  if (level > 0) badge->setDisplayFrame("vip_v" + std::to_string(level) + ".png");
}

void DeclareWarOn(int player) {
  const auto* relations = playerData<PlayMilitaryRelation>();
  if (ownState() != 0) return tell("你处于免战状态,无法宣战!");
  if (relations->CheckPlayInBeginBattle(player) || relations->CheckPlayInBattle(player))
    return tell("您已对该玩家宣战");
  if (AllianceInfoDataManage::GetIntance()->InOneAllianceWith(unsigned(player)))
    return tell("不能对盟友宣战");
  netModule<BarbackNetModule>()->CTS_DeclareWar(player);
}

void AskAsFriend(int player) {
  auto* friends = playerData<FriendInfoDataManage>();
  if (friends->GetFriendInfo(player)) return tell("已经是好友了");
  friends->RequestAddFriend(player);
}

void BookmarkPlayer(int player) {
  const auto* relations = playerData<PlayMilitaryRelation>();
  if (relations->checkPlayInCollection(player)) return tell("此玩家已经在收藏列表");
  if (relations->GetCollectionPlayerCount() >= PlayMilitaryRelation::kMostBookmarks)
    return tell("收藏玩家个数达到上限!");
  netModule<BarbackNetModule>()->CTS_StoragePlayer(player);
}

void ScoutPlayer(int player) {
  auto* shop = FastShop::createWithGoodIDVec(
      {Item::LastScout, Item::LastScout - 1, Item::FirstScout + 1, Item::FirstScout});
  shop->setSpyID(player);
  shop->open();
}
