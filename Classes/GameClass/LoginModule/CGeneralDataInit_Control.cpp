/*
 * Brings the player into the main city: asks the server for its data, spreads the reply over the
 * modules that keep it and then asks for what is still needed. `waiting_` links the request to its
 * reply, and `login_` records whether a loading screen was up at the start, which decides how a
 * failure is handled. The reply is first read into a MainCityData of its own, so one that can't be
 * read never reaches `fill` and its reset.
 */
#include "GameClass/LoginModule/CGeneralDataInit_Control.h"

#include <utility>

#include "GameClass/CAutoLoginModule.h"
#include "GameClass/CGameManageModule.h"
#include "GameClass/CGamePlayer.h"
#include "GameClass/DefineModule/ControlModuleManage.h"
#include "GameClass/DefineModule/GeneralDataManage.h"
#include "GameClass/DefineModule/Property.h"
#include "GameClass/DefineModule/Request.h"
#include "GameClass/DefineModule/Screens.h"
#include "GameClass/DefineModule/SocketModule.h"
#include "GameClass/DefineModule/ToPlayer.h"
#include "GameClass/LoginModule/LoginControl.h"
#include "GameClass/LoginModule/MainCityData.h"
#include "GameClass/SubModule/AllianceModule/AllianceInfoDataManage.h"
#include "GameClass/SubModule/AwardModule/AwardNet.h"
#include "GameClass/SubModule/BuildingDataModule/BuildSceneControl.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/BusinessModule/BusinessData.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameClass/SubModule/GuideModule/GuideModule.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/MailModule/MailNetModule.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/VIPModule/VIPNetModule.h"
#include "GameResourceModule.h"
#include "LocalizedString.h"
#include "MarketAPI.h"

namespace {

/// What the open city still needs, in the order in which it is asked for.
constexpr void (*kAfterLoad[])() = {
    [] {
      // Only there to be passed: the call is made for its effect, and the value is dropped.
      unsigned alliance;
      AllianceInfoDataManage::GetIntance()->GetAID(alliance);
    },
    [] { netModule<MailNetModule>()->ReqNewMailNumber(); },
    [] { playerData<QuestManager>()->InitEventData(); },
    [] { playerData<QuestManager>()->InitMonarchData(); },
    [] { playerData<QuestManager>()->InitQuestData(); },
    [] { netModule<VIPNetModule>()->GetVIPInfo(); },
    [] { playerData<FriendInfoDataManage>()->InitFriendList(); },
    [] { netModule<AwardNet>()->CTS_RequestContinueLoginDays(); },
    [] { netModule<AwardNet>()->CTS_RequestAwardInfo(); },
};

// Sets each number in place of the old one, so calling it again with the same numbers adds nothing
// up.
void setNumbers(BaseDataProperty* data, const MainCityData::Numbers& numbers) {
  for (const auto& [property, value] : numbers) data->SetModuleProperty(OperateSet, property, value);
}

}  // namespace

void CGeneralDataInit_Control::BeginRequestData(int scene) {
  // Any other scene returns before `waiting_` is touched, so a request under way still gets its
  // reply.
  if (scene != kSceneMainCity) return;
  // Raised before the request goes out, since STC_MainCityBack drops a reply that finds it false.
  waiting_ = true;
  loading_ = loadingScreen();
  // Kept apart from `loading_`, which may be null by the time the reply comes. Only the two
  // together tell a login that was given up from a return to the city without a loading screen.
  login_ = loading_ != nullptr;
  showProgress(90, LocalizedString("加载数据中...", "登录流程--加载数据"));
  send(0x1008, 1);
  netModule<PlayerInfoModule>()->CTS_PlayersInfo({GeneralDataManage::sharedInstance()->GetPlayID()});
}

void CGeneralDataInit_Control::STC_MainCityBack(CommandMessage* message) {
  // Reads and clears the flag in one step, so a second reply to the same request ends here and the
  // city isn't filled twice.
  if (!std::exchange(waiting_, false)) return;
  if (login_ && !loading_) return;  // the login has been given up
  MainCityData data;
  // A failure goes one of three ways. In a login it counts as a failed connection; during an
  // automatic login nothing is shown; otherwise the player was on the way back from the world map
  // and is told to try again later.
  if (!data.read(*message)) {
    if (login_) return CGameManageModule::SharedIntance()->GetLoginControl()->ConnectSocketFailed();
    if (CAutoLoginModule::GetInstance()->isAutoLogin()) return;  // it tries again
    stopWaiting();
    return AlertTell(LocalizedString("回城失败，请稍后再试", "从世界地图返回主城"));
  }
  fill(data);
  CGamePlayer::SharedIntance()->RequestDataBack();
  // Reached only when the reply could be read, so a failed load sends none of these requests.
  for (const auto ask : kAfterLoad) ask();
  GameResourceModule::SharedIntance()->resetLoadProgress();
}

// Rebuilds the player's state from one reply. Goods, equipment, effects and the caravan are added
// to what the modules hold, so the reset has to come before them.
void CGeneralDataInit_Control::fill(const MainCityData& data) {
  GeneralDataManage::sharedInstance()->ResetData();
  CGamePlayer::SharedIntance()->SetCurGameTime(data.gameTime);
  CGamePlayer::SharedIntance()->SetRemoteTime(data.remoteTime);
  InitBuildSceneData(data);
  // Follows InitBuildSceneData, which puts the growing entries into the city.
  controlModule<BuildSceneControl>()->beginGrowth();
  InitLordPropertyData(data);
  for (const auto& [id, count] : data.goods) playerData<StorageDataManage>()->AddGood(id, count);
  // Each piece is copied to the heap and handed over by pointer; nothing here deletes it.
  for (const Equipment& piece : data.equipment)
    playerData<StorageDataManage>()->AddEquipFromNPC(new EquipInfo(piece));
  for (const PropertyTimeStruct& effect : data.effects) playerData<PropertyTimerData>()->AddTimerList(effect);
  InitMilitaryData(data);
  // An empty target list stands for no caravan, so no entry is made for it.
  if (!data.caravan.targets.empty()) playerData<BusinessData>()->AddNewBusinessInfo(data.caravan);
  controlModule<GuideModule>()->setStep(data.guideStep);
}

// Stores buildings and research and applies the effect of each by its level. The server's numbers
// must be set after both loops, or these effects would be counted on top of them.
void CGeneralDataInit_Control::InitBuildSceneData(const MainCityData& data) {
  auto* city = playerData<PlayerSceneData>();
  for (size_t i = 0; i < data.cities.size(); ++i) {
    PlayerSceneData::Buildings buildings;
    for (const BuildStruct& building : data.cities[i]) {
      city->RelatePropertyModify(building.type, building.level, CityRules::RelationLoaded);
      // Keyed by serial and not by type, so several buildings of one type can stand in a city.
      buildings.emplace(building.serial, building);
    }
    // A city's number is its position in the reply, from 0.
    city->InitPlayerCityInfo(int(i), std::move(buildings));
  }
  for (const auto& [technic, info] : data.technics) {
    city->SetTechnicInfoList(technic, info);
    city->RelatePropertyModify(technic.id, info.level, CityRules::RelationLoaded);
  }
  for (const TimeStruct& time : data.times) city->AddBuildTimeList(time);
  setNumbers(city, data.cityNumbers);  // totals: they replace what the buildings added up to
  city->InitSmithTime(data.smithTime);
  for (const GrowStruct& grow : data.grows) city->getAllBuildGrow().emplace(grow.serial, grow);
}

void CGeneralDataInit_Control::InitLordPropertyData(const MainCityData& data) {
  auto* lord = playerData<LordDataManage>();
  setNumbers(lord, data.lordNumbers);
  for (const auto& [property, text] : data.lordTexts) {
    lord->SetModuleStringProperty(property, text);
    // The name also goes to the market platform as that of the role, with the player's id as text.
    // An empty name is stored for the lord but not passed on.
    if (property == Property::Name && !text.empty()) {
      const int playerID = GeneralDataManage::sharedInstance()->GetPlayID();
      MarketAPI::GetSharedInstance()->setRoleId(std::to_string(playerID), text);
    }
  }
}

// The troops carry no soldier ids: position decides. The first pair belongs to FirstSoldier, the
// next to the id after it, so the reply's order must match the ids.
void CGeneralDataInit_Control::InitMilitaryData(const MainCityData& data) {
  auto* army = playerData<MilitaryAffairsManager>();
  int soldier = Property::FirstSoldier;
  for (const auto& [home, garrisoned] : data.troops) {
    army->InitPlayerArms(soldier, home, ArmsAtHome);
    // The increment waits for the second call, so both counts of a pair go to one soldier: the
    // third pair is stored twice under FirstSoldier + 2, at home and on the wall.
    army->InitPlayerArms(soldier++, garrisoned, ArmsOnWall);
  }
  setNumbers(army, data.armyNumbers);
}
