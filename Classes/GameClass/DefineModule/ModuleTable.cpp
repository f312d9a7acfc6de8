/*
 * Builds the three sets of feature modules and hands each new module to the calling registry,
 * which owns it from then on. Controls go to ControlModuleManage, data modules to
 * GeneralDataManage and net modules to SocketModule, so an id has to be unique only within its own
 * registry. The callers run initAllManagers after the list is complete; while a module is being
 * constructed, the lines below its own haven't run yet. The result of addManager isn't looked at,
 * so a module with a taken id is dropped without a word here.
 */
#include "GameClass/DefineModule/ModuleTable.h"

#include "GameClass/DefineModule/BaseManagerFactory.h"
#include "GameClass/SubModule/AccountBindModule/AccountBindData.h"
#include "GameClass/SubModule/AccountBindModule/AccountBindNet.h"
#include "GameClass/SubModule/AccountBindModule/AccountBind_Control.h"
#include "GameClass/SubModule/AwardModule/AwardData.h"
#include "GameClass/SubModule/AwardModule/AwardNet.h"
#include "GameClass/SubModule/BuildingDataModule/BuildSceneControl.h"
#include "GameClass/SubModule/BuildingDataModule/CityBuildingNetModule.h"
#include "GameClass/SubModule/BuildingDataModule/PlayerSceneData.h"
#include "GameClass/SubModule/BuildingDataModule/PropertyTimerData.h"
#include "GameClass/SubModule/BusinessModule/BusinessData.h"
#include "GameClass/SubModule/BusinessModule/BusinessNetModule.h"
#include "GameClass/SubModule/CampaignModule/CampaignControl.h"
#include "GameClass/SubModule/ChallengeModule/ChallengeDataModule.h"
#include "GameClass/SubModule/ChallengeModule/ChallengeNetModule.h"
#include "GameClass/SubModule/ChatModule/PlayerChatControl.h"
#include "GameClass/SubModule/ChatModule/PlayerChatDataManager.h"
#include "GameClass/SubModule/ChatModule/PlayerChatNetModule.h"
#include "GameClass/SubModule/FriendModule/FriendInfoDataManage.h"
#include "GameClass/SubModule/FriendModule/FriendNetManage.h"
#include "GameClass/SubModule/GuideModule/GuideModule.h"
#include "GameClass/SubModule/LordModule/LordControl.h"
#include "GameClass/SubModule/LordModule/LordDataManage.h"
#include "GameClass/SubModule/LordModule/LordDataNetModule.h"
#include "GameClass/SubModule/MailModule/MailNetModule.h"
#include "GameClass/SubModule/MailModule/PlayerMailData.h"
#include "GameClass/SubModule/MilitaryModule/BarbackNetModule.h"
#include "GameClass/SubModule/MilitaryModule/BattleDataManage.h"
#include "GameClass/SubModule/MilitaryModule/CPlayerKillDataManage.h"
#include "GameClass/SubModule/MilitaryModule/GeneralNetModule.h"
#include "GameClass/SubModule/MilitaryModule/MilitaryAffairsManager.h"
#include "GameClass/SubModule/MilitaryModule/PlayMilitaryRelation.h"
#include "GameClass/SubModule/MilitaryModule/PlayerPKNetModule.h"
#include "GameClass/SubModule/MoreMoneyModule/MoreMoneyControl.h"
#include "GameClass/SubModule/MoreMoneyModule/MoremoneyNetManage.h"
#include "GameClass/SubModule/PlayerInfoModule/GamePlayerInfoManage.h"
#include "GameClass/SubModule/PlayerInfoModule/PlayerInfoModule.h"
#include "GameClass/SubModule/QuestModule/QuestManager.h"
#include "GameClass/SubModule/QuestModule/QuestNetModule.h"
#include "GameClass/SubModule/QuestModule/TaskDataProvideModule.h"
#include "GameClass/SubModule/RankModule/RankControl.h"
#include "GameClass/SubModule/StorageModule/StorageControl.h"
#include "GameClass/SubModule/StorageModule/StorageDataManage.h"
#include "GameClass/SubModule/StorageModule/StorageNetModule.h"
#include "GameClass/SubModule/VIPModule/VIPManager.h"
#include "GameClass/SubModule/VIPModule/VIPNetModule.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapControl.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapDataManage.h"
#include "GameClass/SubModule/WorldMapModule/WorldMapNetModule.h"

// One line for each module, as in `registry.addManager(new LordControl);`, in the order of the ids.

void addControls(BaseManagerFactory& registry) {
  // ControlModuleManage calls this without emptying itself first, so a control that is still
  // registered stays and its replacement is refused. The replacement is constructed before its id
  // is checked, so the constructors run on every call all the same.
  registry.addManager(new BuildSceneControl);
  registry.addManager(new LordControl);
  registry.addManager(new WorldMapControl);
  registry.addManager(new PlayerChatControl);
  registry.addManager(new StorageControl);
  registry.addManager(new RankControl);
  registry.addManager(new CampaignControl);
  registry.addManager(new AccountBind_Control);
  registry.addManager(new MoreMoneyControl);
  // What makes a module a control is the registry, not its class name: GuideModule and
  // TaskDataProvideModule are found through controlModule, while playerData gives null for them.
  registry.addManager(new GuideModule);
  registry.addManager(new TaskDataProvideModule);
}

void addDataModules(BaseManagerFactory& registry) {
  // GeneralDataManage empties itself before this call, so no old module holds an id and every line
  // here takes effect.
  registry.addManager(new PlayerSceneData);
  registry.addManager(new LordDataManage);
  registry.addManager(new WorldMapDataManage);
  registry.addManager(new GamePlayerInfoManage);
  registry.addManager(new MilitaryAffairsManager);
  registry.addManager(new FriendInfoDataManage);
  registry.addManager(new PlayerMailData);
  registry.addManager(new PlayMilitaryRelation);
  registry.addManager(new BattleDataManage);
  registry.addManager(new CPlayerKillDataManage);
  registry.addManager(new PropertyTimerData);
  registry.addManager(new QuestManager);
  registry.addManager(new ChallengeDataModule);
  registry.addManager(new BusinessData);
  registry.addManager(new PlayerChatDataManager);
  registry.addManager(new StorageDataManage);
  registry.addManager(new AwardData);
  registry.addManager(new AccountBindData);
  // No include above bears the name of this class; it comes with one of the other headers.
  registry.addManager(new MoreMoneyDataManage);
  registry.addManager(new VIPManager);
}

void addNetModules(BaseManagerFactory& registry) {
  // Each class in this list has to derive from CmdHandleDelegate:
  // SocketModule::dispatchCommandMessage casts the modules to it with static_cast, which checks
  // nothing at run time.
  registry.addManager(new CityBuildingNetModule);
  registry.addManager(new LordDataNetModule);
  registry.addManager(new WorldMapNetModule);
  registry.addManager(new PlayerInfoModule);
  registry.addManager(new FriendNetManage);
  registry.addManager(new MailNetModule);
  registry.addManager(new PlayerPKNetModule);
  registry.addManager(new QuestNetModule);
  registry.addManager(new ChallengeNetModule);
  registry.addManager(new BarbackNetModule);
  registry.addManager(new BusinessNetModule);
  registry.addManager(new PlayerChatNetModule);
  registry.addManager(new AwardNet);
  registry.addManager(new AccountBindNet);
  registry.addManager(new StorageNetModule);
  registry.addManager(new MoremoneyNetManage);
  registry.addManager(new VIPNetModule);
  // AllianceNetManage has no line here because SocketModule::ManageNetCmdHandle already gives it
  // each command directly; a line would have it handle most commands twice.
  registry.addManager(new GeneralNetModule);
}
