#include "GameLayer/LayerModule/MainCityLayer/MainCityWays.h"

#include <map>

#include "GameClass/CGameManageModule.h"
#include "GameLayer/CSceneManage.h"
#include "GameLayer/LayerModule/AllianceLayer/AllianceLayer.h"
#include "GameLayer/LayerModule/BagLayer/BagLayer.h"
#include "GameLayer/LayerModule/CampaignLayer/CampaignAndWelfareLayer.h"
#include "GameLayer/LayerModule/CreateBuildLayer/CreateBuildLayer.h"
#include "GameLayer/LayerModule/EmailLayer/EmailLayer.h"
#include "GameLayer/LayerModule/ExpeditionLayer/ExpeditionLayer.h"
#include "GameLayer/LayerModule/FriendLayer/FriendLayer.h"
#include "GameLayer/LayerModule/MainMapLayer/ObliqueMap.h"
#include "GameLayer/LayerModule/RankLayer/RankLayer.h"
#include "GameLayer/LayerModule/RoleLayer/RoleLayer.h"
#include "GameLayer/LayerModule/SettingLayer/SettingLayer.h"
#include "GameLayer/LayerModule/ShopLayer/ShopLayer.h"
#include "GameLayer/LayerModule/VIPLayer/VIPLayer.h"
#include "GameLayer/LayerModule/TaskLayer/TaskLayer.h"

static void openWorldMap() {
  if (const ObliqueMap* city = ObliqueMap::current()) city->saveView();
  CGameManageModule::SharedIntance()->GotoScene(kSceneWorldMap);
}

Way wayOf(int buttonTag) {
  static const std::map<int, Way> ways = {
      {0, CampaignAndWelfareLayer::open},
      {1, [] { RoleLayer::createFromSceneFile()->open(); }},
      {2, [] { RankLayer::create()->open(); }},
      {3, [] { EmailLayer::create()->open(); }},
      {4, [] { TaskLayer::create()->open(); }},
      {5, [] { VIPLayer::create()->open(); }},
      {6, &ShopLayer::openDiamonds},
      {7, [] { FriendLayer::create()->open(); }},
      {8, [] { SettingLayer::create()->open(); }},
      {9, [] { ExpeditionLayer::create()->open(); }},
      {10, openWorldMap},
      {11, [] { readScene<CreateBuildLayer>("CreateBuildLayer")->open(); }},
      {12, &ShopLayer::open},
      {13, [] { BagLayer::create()->open(); }},
      {14, &AllianceLayer::openAlliance},
  };
  const auto way = ways.find(buttonTag);
  return way == ways.end() ? nullptr : way->second;
}
